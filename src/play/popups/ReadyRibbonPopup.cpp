/*
 * Fills the ribbon from the current level and then runs it by time alone: it drops in, rests,
 * folds flat and closes. OnOpen starts the routine last, when the content is in place.
 */
#include "play/popups/ReadyRibbonPopup.h"

#include <fmt/format.h>

#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "foundation/ZDSoundHelper.h"
#include "player/Root.h"

void ReadyRibbonPopup::OnOpen(const ReadyRibbonQuestion&) {
  const Data::LevelData& level = Root::Data().currentLevel;
  const bool isHard = IsHardLevel();
  if (ribbonBackground)  // the league has one of its own
    ribbonBackground->SetSprite(isHard ? "ribbon_hardLevel" : "ribbon_normal");
  goalHardLevel->SetActive(isHard);
  levelNumber->SetText(fmt::format("Level {}", Course::NumberOf(level.stage)));
  ShowGoals(missions, level);
  CoReadyRibbonPopupAnimation();
}

Routine ReadyRibbonPopup::CoReadyRibbonPopupAnimation() {
  constexpr float ownHeight = 202;
  ZDSoundHelper::Play("start");
  root->SetScale(1);
  // Starts above the popup by the ribbon's own height: with a height of 1280, y is 1482.
  root->SetPosition({0, Object().GetRect().Size().y + ownHeight, 0});
  MoveTo(root, {}, 0.5f).Eased(Ease::OutBack);
  // The drop is not awaited, so its 0.5 seconds are part of these 2.
  co_await Seconds(2);
  ScaleTo(root, {1, 0, 1}, 0.2f).Eased(Ease::InBack);
  // Leaves 0.1 seconds after the fold before closing.
  co_await Seconds(0.3f);
  Close();
}
