#pragma once

#include "foundation/Host.h"

// Tells whoever is curious of the steps of popups; PopupManager says which popup it is.
struct PopupEvent {
  static inline Event<> OnWillEnter, OnDidEnter, OnWillLeave, OnDidLeave;
};
