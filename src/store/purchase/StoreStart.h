#pragma once

// Where no money is taken, the store sells what the catalogue names, at its prices.
void FillTestStore();

// Opens the store. Before that, everybody must be there who answers for a product or hears of the wallet.
void StartStore();
