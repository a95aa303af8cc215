#pragma once

#include "gamelog/LogHelperDataSource.h"

// What the counters of the top menu ask the store. The store's popups answer.

enum class HEARTSTORE_OPENTYPE : int { AUTO, MANUAL };

// Sells lives, and answers how many there were.
struct HeartStoreQuestion {
  using Answer = int;
  const char* screen = "HeartStorePopup";
  LogHelperDataSource::ChanceZone zone = LogHelperDataSource::ChanceZone::Life;
  LogHelperDataSource::ChanceType type = LogHelperDataSource::ChanceType::Icon_Touch;
  HEARTSTORE_OPENTYPE openType = HEARTSTORE_OPENTYPE::MANUAL;
};

// The store over another screen.
struct StoreQuestion {
  const char* screen = "StorePopup";
};
