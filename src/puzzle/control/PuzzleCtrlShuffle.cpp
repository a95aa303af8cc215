// The board check: a board at rest holds a move, or is shuffled until it does.

#include <optional>

#include "foundation/ZDSoundHelper.h"
#include "puzzle/control/PuzzleCtrl.h"
#include "puzzle/level/ZadiVarerConstant.h"

// At the start the player sees no shuffle; the booster shuffles in any case. Both let taps wait.
Routine PuzzleCtrl::CoChangeBlock(bool isStart, bool isItem) {
  if (checks_ > 0) co_return;
  if (!grid->IsGameOverMap()) {
    const Hold check(checks_);
    std::optional<Hold> taps;
    if (isStart || isItem) taps.emplace(tapHolds_);

    const bool isOver = isWon_ || goals.AreMet();
    if (isItem || !(isOver || grid->CheckValid())) {
      if (!isStart) co_await CoShowShuffle(isItem);
      ShuffleUntilValid(isItem);
      if (isItem) currentRate_ = EasyRate();
    }
    co_await EndOfFrame();
    grid->SetBlockState(level_->stage, isWon_);
  }
  if (IsDeadBoard()) CoDecideFail();
}

Routine PuzzleCtrl::CoShowShuffle(bool isItem) {
  CoShufflingMessage();
  for (int i = 0; i < 15; ++i) {
    grid->ResetBlock(isItem, EasyRate());
    co_await Seconds(ZadiVarerConstant::Instance().timing.shuffleGap);
  }
}

// When chance does not help, two neighbours get one colour. A board without any such two is beyond help.
void PuzzleCtrl::ShuffleUntilValid(bool isItem) {
  for (int i = 0; i < 100 && !grid->CheckValid(); ++i) grid->ResetBlock(isItem, EasyRate());
  if (!grid->CheckValid()) grid->MakeMove();
}

Routine PuzzleCtrl::CoShufflingMessage() {
  ZDSoundHelper::Play("booster_cube");
  shuffling->SetActive(true);
  co_await Seconds(2);
  shuffling->SetActive(false);
}
