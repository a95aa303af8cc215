#pragma once

#include "foundation/Host.h"

// Offers a newer version of the game, if the studio names one. An update that must be comes back after each visit to
// the store, and this never ends.
Task<> ShowStoreUpdateAlert();
