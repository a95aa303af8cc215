/*
 * SetData keeps the life and shows the cups up to that index, and GetLast returns the highest one
 * shown.
 */
#include "puzzle/views/CupsHandler.h"

#include "engine/draw/Image.h"
#include "puzzle/views/BlockSpriteName.h"

void CupsHandler::SetData(const BlockInfo& info, bool) {
  life_ = info.blockLife;
  // One more than the life: life 2 shows cups 0, 1 and 2.
  for (std::size_t i = 0; i < cups.size(); ++i) cups[i]->Object().SetActive(static_cast<int>(i) <= life_);
}

Ref<SceneObject> CupsHandler::GetLast() const {
  // A negative life becomes huge here and, like one past the list, falls back to cup 0.
  const auto last = static_cast<std::size_t>(life_);
  return &cups.at(last < cups.size() ? last : 0)->Object();
}

void ColorSilvercupHandler::SetData(const BlockInfo& info, bool isFirst) {
  CupsHandler::SetData(info, isFirst);
  const std::string name = BlockSpriteName::GetColorSilverCupName(static_cast<BlockColor>(info.blockColor));
  for (const auto& cup : cups) cup->SetSprite(name);
}
