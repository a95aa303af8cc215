#pragma once

// Says what the offers' products do beyond their goods. Before the store starts.
void StartOffers();
