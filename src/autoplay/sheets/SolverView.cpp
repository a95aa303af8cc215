/*
 * Lets a developer set up, start and stop a run of SolverManager and see how far it is.
 * OnClickSolve hands the inputs over as one setting; UpdateUI brings the run's state, the speed
 * and any problem back into the controls. That happens after clicks, when the manager reports a
 * change, and when Tick finds a speed or problem other than the one last shown.
 */
#include "autoplay/sheets/SolverView.h"

#include <fmt/format.h>

#include <algorithm>

#include "autoplay/SolverManager.h"
#include "autoplay/sheets/SheetNameHandler.h"
#include "debug/TweakboardElements.h"
#include "engine/data/Text.h"
#include "engine/draw/Text.h"
#include "ui/widgets/Slider.h"

void SolverView::Created() { SolverManager::Instance().onChanged.Add(Ref(this), &SolverView::UpdateUI); }

void SolverView::Enabled() {
  // Only an empty field gets the whole range of levels, so a choice made before is kept.
  if (levels->Text().empty()) levels->SetText(fmt::format("1-{}", SolverManager::Instance().GetLastLevelIndex()));
  UpdateUI();
}

// Rows may fail to arrive at any time, and there are keys for the speed, too.
void SolverView::Tick() {
  if (SolverManager::Instance().SheetProblem() != problem_ || World::Current().clock.timeScale != timeScale_)
    UpdateUI();
}

// These are locked during a run and saved when one starts; a new input of the setting must join
// the list to get both.
std::vector<TweakboardElement*> SolverView::Elements() const {
  return {&*customLabel,     &*operatorName,        &*levels,        &*randomMode,
          &*randomModeCount, &*advanceAfterWinning, &*playCountText, &*allowedMoveMultiplier};
}

// ---- what is seen ----

static std::string StatusOf(const SolverManager& run) {
  if (!run.IsActive()) return {};
  // The count is of plays before the current one, so 4 shows as play 5. A playCount below 1 shows
  // as 1.
  return fmt::format("Level {}, play {} of {}, {} of {} levels\n", run.CurrentLevelIndex(), run.CurrentPlayCount() + 1,
                     std::max(run.Setting().playCount, 1), run.FinishedLevelCount(), run.TotalLevelCount());
}

void SolverView::UpdateUI() {
  const SolverManager& run = SolverManager::Instance();
  for (TweakboardElement* element : Elements()) element->SetInteractable(!run.IsActive());
  solveButton->SetInteractable(!run.IsActive());
  stopButton->SetInteractable(run.IsActive());
  // The end of a run slows the game down again.
  timeScale_ = World::Current().clock.timeScale;
  speed->SetValue(timeScale_);
  speedText->SetText("x" + engine::NumberText(timeScale_));
  problem_ = run.SheetProblem();
  status->SetText(StatusOf(run) + problem_);
}

// ---- what is pressed ----

void SolverView::OnChangedTimeScale(float timeScale) {
  World::Current().clock.timeScale = timeScale;
  UpdateUI();
}

void SolverView::OnClickSolve() {
  for (TweakboardElement* element : Elements()) element->Save();
  // A play count that is no number becomes 1.
  SolverManager::Instance().StartSolver({.sheetName = sheetNameHandler->GetSheetName(),
                                         .levels = levels->Text(),
                                         .randomMode = randomMode->IsOn(),
                                         .randomModeCount = static_cast<int>(randomModeCount->Value()),
                                         .advanceAfterWinning = advanceAfterWinning->IsOn(),
                                         .playCount = engine::ParseInt(playCountText->Text()).value_or(1),
                                         .allowedMoveMultiplier = allowedMoveMultiplier->Value()});
  // The stored number goes up even if no run began; the field shows it once SheetNameHandler is
  // enabled again.
  SheetNameHandler::SetJobNumber(SheetNameHandler::JobNumber() + 1);
  UpdateUI();
  // Must come after UpdateUI, which sets the status itself and would wipe this message.
  if (!SolverManager::Instance().IsActive()) status->SetText("No level can be played of: " + levels->Text());
}

void SolverView::OnClickStop() {
  SolverManager::Instance().StopSolver();
  UpdateUI();
}
