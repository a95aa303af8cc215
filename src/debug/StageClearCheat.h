#pragma once

// The jumps along the path that developers are always offered. Each opens the levels up to its stage as won.
void OfferStageClearCheats();
