// What the play screen shows of a running level.

#include <algorithm>

#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/ui/Animator.h"
#include "foundation/Guard.h"
#include "foundation/ZDSoundHelper.h"
#include "play/IngameMain.h"
#include "puzzle/level/Root.h"
#include "session/Director.h"
#include "ui/widgets/MessageSystem.h"

// Feeds the play screen's widgets from level data and from what callers pass in: sprites of a hard
// level, the move counter, the tap-to-skip sign and the winning streak's animation. Data runs one
// way, into the widgets, except for the streak: its animation event goes on to puzzleCtrl with the
// place where the animated object stands. A level is dressed as hard only outside the Champions
// League, and one flag picks every sprite, so normal and hard art never mix.
int IngameMain::SetHardLevelUI() try {
  const bool isHard = Root::Data().currentLevel.isHardLevel && !Director::IsChampionsLeague;
  bg->SetSprite(isHard ? "bg_play_hard" : "bg_play");
  moveBG->SetSprite(isHard ? "bg_info_hard" : "bg_info");
  goalBG->SetSprite(isHard ? "bg_info_hard" : "bg_info");
  topUIBG->SetSprite(isHard ? "bg_ingame_top_hard" : "bg_ingame_top");
  bottomUIBG->SetSprite(isHard ? "bg_ingame_bottom_hard" : "bg_ingame_bottom");
  progressBG->SetSprite(isHard ? "bg_prgress_star_hard" : "bg_prgress_star");
  hardGoal->SetActive(isHard);
  return Success;
}
FAILS_WITH(Fail)

int IngameMain::GetAndroidTouchLimit(int levelIndex) {
  struct Limit {
    int index, moves;
  };
  // Rows must stay in ascending order of index, since the search below halves the table.
  static constexpr Limit limits[]{
      {66, 35},  {67, 38},  {76, 38},  {82, 30},  {84, 25},  {86, 37},  {91, 28},  {92, 35},  {94, 22},  {99, 28},
      {104, 25}, {111, 45}, {113, 47}, {114, 28}, {123, 40}, {124, 28}, {125, 40}, {127, 47}, {128, 39}, {130, 31},
      {133, 37}, {134, 35}, {135, 41}, {136, 34}, {139, 27}, {143, 25}, {145, 30}, {146, 43}, {149, 27}, {151, 27},
      {152, 30}, {153, 36}, {154, 37}, {155, 36}, {157, 46}, {162, 33}, {165, 43}, {166, 46}, {167, 40}, {168, 37},
      {169, 37}, {170, 28}, {176, 43}, {178, 40}, {182, 40}, {183, 46}, {185, 26}, {186, 36}, {187, 40}, {189, 32},
      {191, 42}, {193, 40}, {194, 35}, {196, 34}, {197, 48}, {198, 33}, {199, 31}};
  // Finds the first row whose index is not below levelIndex, which may be a later level: 76 gives
  // 38 moves, while 77 lands on the row of 82 and so gives -1. Past 199 the search ends behind the
  // table, which is why the end is tested before the row is read.
  const auto limit = std::ranges::lower_bound(limits, levelIndex, {}, &Limit::index);
  return limit != std::end(limits) && limit->index == levelIndex ? limit->moves : -1;
}

void IngameMain::OnRemainCount(int count, bool isContinue) {
  // This is the number of the message, not a count of moves.
  constexpr int fiveMovesLeft = 4;
  // Only a count of exactly 5 speaks; the number on the screen changes in any case.
  if (count == 5 && !isClearTime_ && !isContinue) MessageSystem::Instance()->ShowMessage(fiveMovesLeft);
  remainCount->SetText(std::to_string(count));
}

void IngameMain::ActivateTapToSkip(bool isOn) { tapToSkip->SetActive(isOn); }

// ---- the winning streak ----

void IngameMain::OnPlayWinningStreak(const std::string& animationName) {
  // The object is switched on first, so that the animation plays on an active one.
  winningStreakAnimation->Object().SetActive(true);
  winningStreakAnimation->Play(animationName);
}

void IngameMain::OnWinningStreakAnimationEventCallback(int evData) {
  ZDSoundHelper::Play("find_marshmallow");
  puzzleCtrl->OnWinningStreakAnimationEventCallback(winningStreakAnimation->Object().WorldPosition(), evData);
}
