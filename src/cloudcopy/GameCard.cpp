#include "cloudcopy/GameCard.h"

#include "engine/data/Text.h"
#include "engine/draw/Text.h"

void GameCard::Show(const UserGameData& game) {
  level->SetText("Level " + std::to_string(game.levelClearCount));
  stars->SetText(std::to_string(game.starCount));
  coins->SetText(engine::NumberText(std::int64_t{game.coinCount}, "#,##0"));
}
