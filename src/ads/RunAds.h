#pragma once

#include "foundation/Host.h"

// Lets the ads begin that come by themselves, once a run: interstitials for whoever has won enough levels and never
// paid.
Task<> RunAds();
