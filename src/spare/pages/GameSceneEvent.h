#pragma once

#include "foundation/Host.h"

// Tells whoever is curious of the steps of pages; PageManager says which page it is.
struct GameSceneEvent {
  static inline Event<> OnWillEnter, OnDidEnter, OnWillLeave, OnDidLeave;
};
