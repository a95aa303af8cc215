#pragma once

#include "foundation/Host.h"

enum class DefaultReceiveItemsResult : int { Success, Empty, LoadItemFail, ReceiveItemFail, UserCancelled };
template <>
struct engine::FailureOf<DefaultReceiveItemsResult> {
  static DefaultReceiveItemsResult Value() { return DefaultReceiveItemsResult::ReceiveItemFail; }
};

// The studio's presents for a game without letters: one alert lists all that waits, and "OK" takes it.
Task<DefaultReceiveItemsResult> ShowDefaultReceiveItemsPopup();
// The same for whoever may ask before the platform has started: it waits for that, but no longer than 15 seconds.
Task<> HandleFrosteleRewards();
