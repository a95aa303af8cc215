/*
 * Shows one tab of the rankings and turns its place over when the player has climbed. SetPlace
 * ends any turn still running before it shows the new number.
 */
#include "ranking/LeaderboardTab.h"

#include "engine/draw/Image.h"
#include "ranking/PlaceText.h"

void LeaderboardTab::SetChosen(bool isChosen) {
  background->SetSprite(isChosen ? "bg_info_member_me" : "bg_info_member");
}

void LeaderboardTab::SetPlace(int number, int last, bool isNews) {
  // A lower number is better and 0 means none: 5 to 3 turns over, 0 to 3 does not.
  const bool isBetter = isNews && number > 0 && number < shown_;
  shown_ = number;
  turning_.Stop();
  half_.Kill();
  // A turn that was cut short may have left the text squeezed flat.
  place->Object().SetScale(1);
  if (isBetter)
    turning_ = CoTurnOver(number, last);
  else
    place->Show(number, last);
}

Routine LeaderboardTab::CoTurnOver(int number, int last) {
  constexpr float seconds = 0.18f;
  SceneObject& side = place->Object();
  co_await Seconds(0.4f);  // an answer may come before the board stands still
  co_await (half_ = ScaleTo(&side, Vec3{1, 0, 1}, seconds).Eased(Ease::InSine)).Ended();
  // The text changes while its height is 0, so the swap is not seen.
  place->Show(number, last);
  half_ = ScaleTo(&side, 1, seconds).Eased(Ease::OutBack);
}
