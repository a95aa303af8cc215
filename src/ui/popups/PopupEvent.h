#pragma once

#include "foundation/Host.h"

// Tells whoever is curious of the steps of popups; PopupManager says which popup it is.
struct PopupEvent {
  static inline Event<> OnWillEnter, OnDidEnter, OnWillLeave, OnDidLeave;
};

// The same of pages.
struct GameSceneEvent {
  static inline Event<> OnWillEnter, OnDidEnter, OnWillLeave, OnDidLeave;
};
