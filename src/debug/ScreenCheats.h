#pragma once

// What the game's own screens offer to developers. The tables stand here, as players get none of it.
void OfferScreenCheats();
