#pragma once

#include "foundation/Host.h"

enum class DefaultReceiveItemsResult : int { Success, Empty, LoadItemFail, ReceiveItemFail, UserCancelled };

// Looks for presents from the studio whenever the player's account has logged in.
void WatchForServerGifts();

// Shows what waits for the player: each notice by itself, all goods together. Accepted goods are reported to the server
// and then credited.
Task<DefaultReceiveItemsResult> ShowCustomReceiveItemsPopup();
