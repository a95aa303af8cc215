/*
 * Fills the card's three texts from one game's record, with the coins formatted by CountText.
 */
#include "cloudcopy/GameCard.h"

#include "engine/draw/Text.h"
#include "wallet/AmountText.h"

void GameCard::Show(const UserGameData& game) {
  level->SetText("Level " + std::to_string(game.levelClearCount));
  stars->SetText(std::to_string(game.starCount));
  coins->SetText(CountText(game.coinCount));
}
