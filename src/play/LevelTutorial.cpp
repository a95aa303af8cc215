/*
 * Runs a level's tutorial from move counts. Begin sets two flags for the level, isShowTutorial_
 * and isSkip_, and OnTouchCount obeys both whenever the board reports a count. It starts
 * CoTutorial when the level has steps for that count, or else perhaps CoMeetBear; both wait in
 * CoSettle for a quiet board. CoShow then puts up the overlay and hands the tapped cell to
 * Perform, which plays it on the board or in the booster bar. A skip in the overlay silences the
 * rest of the level.
 */
#include "play/LevelTutorial.h"

#include <optional>

#include "engine/data/Preferences.h"
#include "play/BoosterBar.h"
#include "play/popups/TutorialInfo.h"
#include "player/Root.h"
#include "puzzle/control/BoardWindow.h"
#include "puzzle/control/PuzzleCtrl.h"
#include "puzzle/level/Coordinate.h"
#include "session/Course.h"
#include "ui/screens/SceneUIManager.h"

using engine::Preferences;
using DetailType = Data::TutorialModel::TutorialDetailType;

// Under this key the preferences remember that the bear was introduced. With another text, players
// would meet it again.
static constexpr const char* metBear = "reziduderuv_teddybear_ingame_tutorial";
static const BlockInfo bear(+BlockType::BLOCKER, +BlockBlocker::TEDDYBEAR, 0, 0);

void LevelTutorial::Created() {
  PuzzleCtrlEventHandler::Current().onTouchCount.Add(Ref(this), &LevelTutorial::OnTouchCount);
}

// Levels teach until they are won; those that begin with a booster do so once, for it is free only then.
void LevelTutorial::Begin() {
  isSkip_ = !Course::Current().teaches;
  if (isSkip_) return;
  Data::LevelData& level = Root::Data().currentLevel;
  // The steps due before any move; the first of them tells whether the level begins with a
  // booster.
  const auto first = TutorialInfo::GetTutorials(level, 0);
  TutorialInfo::TutorialInit(level);
  const bool beginsWithBooster = !first.empty() && first.front().tutorialType == DetailType::ITEM;
  isShowTutorial_ = true;
  // Outside an attempt the tutorial shows each time, and the record is neither asked nor changed.
  if (!Course::Current().isAttempt) return;
  Data::LevelRecordData& entry = Root::Data().CurrentEntry();
  // Has to be read before the next line clears the stored flag. A won level shows nothing; an
  // unwon one shows its steps on each attempt, unless it begins with a booster and the flag was
  // cleared by an earlier attempt.
  isShowTutorial_ = !entry.record().isClear && (entry.record().isShowTutorial || !beginsWithBooster);
  entry.Change()->isShowTutorial = false;
}

void LevelTutorial::Stop() {
  // The routines end before their overlay goes, so none of them moves on to another step.
  StopRoutines();
  SceneUIManager::Instance()->RequestPopUI(TutorialQuestion{}.screen);
}

void LevelTutorial::OnTouchCount(int count) {
  if (!isShowTutorial_ || isSkip_) return;
  if (auto steps = TutorialInfo::GetTutorials(Root::Data().currentLevel, count); !steps.empty())
    CoTutorial(std::move(steps));
  else if (Course::Current().isAttempt && Preferences::GetInt(metBear) == 0 &&
           !puzzleCtrl->GetBlockTypePoints(bear).empty())
    CoMeetBear();
}

// The goals' marks land first, as a rule: they are only seen, and may not hold the board for good.
Routine LevelTutorial::CoSettle() {
  constexpr float longestFlight = 3;
  // Lasts until the routine ends, so the player cannot tap while it waits.
  const Hold taps = puzzleCtrl->HoldTaps();
  co_await NextFrame();
  // This wait has no time limit; only the one for the goals' marks gives up, after three seconds.
  co_await Until([this] { return puzzleCtrl->IsStable() && !puzzleCtrl->grid->IsMovingBlock(); });
  co_await UntilOrTimeout([this] { return puzzleCtrl->goals.AreAllShown(); }, longestFlight);
}

Routine LevelTutorial::CoTutorial(std::vector<Step> steps) {
  co_await CoSettle();
  for (const Step& step : steps) {
    // The tap performed for the step before may still keep the board busy.
    if (puzzleCtrl->IsTouchBlocker()) co_await Until([this] { return !puzzleCtrl->IsTouchBlocker(); });
    const TutorialQuestion question = QuestionOf(step);
    if (question.cells.empty() && !question.object) continue;  // nobody could tap it
    co_await CoShow(step, question);
    if (isSkip_) break;
  }
  // Reached after a skip too, and when every step was passed over.
  boosterBar->EndTutorial();
}

Routine LevelTutorial::CoShow(Step step, TutorialQuestion question) {
  // Held in an optional so that it can be let go before the function ends.
  std::optional taps(puzzleCtrl->HoldTaps());  // no hint draws the eye elsewhere
  const TutorialAnswer answer = co_await Asked(question, Turn::Queued);
  // Perform taps the board itself, so the hold must be gone by then.
  taps.reset();
  isSkip_ = answer.skips;
  if (!isSkip_) Perform(step, answer.cell);
}

// The first bear that comes for the event shop, once blocks beside it can free it.
Routine LevelTutorial::CoMeetBear() {
  co_await CoSettle();
  const PointList cells = CellsBesideBears();
  // Without a group beside a bear nothing is stored, and a later move tries again.
  if (cells.empty()) co_return;
  // The words stand in the other half of the board.
  const BlockGrid& grid = *puzzleCtrl->grid;
  // The first cell belongs to the group, as the bear is put in last. If it lies above the board
  // object's position, the text goes to -4, otherwise to 4.
  const Vec3 place = grid.Object().WorldPlacement().Apply(Coordinate::PuzzleToWorld(cells.front()));
  const bool isAbove = place.y > puzzleCtrl->Object().WorldPosition().y;
  const Step step{
      .message = "Pop blocks beside a bear\nto free it!", .isFinger = true, .position = isAbove ? -4.0f : 4.0f};
  const TutorialQuestion question{.step = step, .grid = puzzleCtrl->grid, .cells = cells};
  // Stored before the overlay opens, so a meeting that is broken off is not repeated.
  Preferences::SetInt(metBear, 1);
  co_await CoShow(step, question);
}

// A group that touches one, and then the bear itself.
PointList LevelTutorial::CellsBesideBears() const {
  BlockGrid& grid = *puzzleCtrl->grid;
  for (const Point cell : puzzleCtrl->GetBlockTypePoints(bear))
    for (const Point beside : grid.GetNeighborPoints(cell)) {
      // The map is asked first, because a neighbour of an edge cell may lie outside the grid that
      // is indexed below.
      if (!grid.IsValidMap(beside.x, beside.y) || !puzzleCtrl->IsValidMLPoint(beside)) continue;
      PointList cells;
      for (const Ref<BlockHandler>& block : grid.GetNormalMatchBlock(grid.Blocks()[beside]))
        cells.push_back(block->point);
      cells.push_back(cell);
      // The first bear with a usable neighbour decides; the others are not looked at.
      return cells;
    }
  return {};
}

TutorialQuestion LevelTutorial::QuestionOf(const Step& step) const {
  TutorialQuestion question{.step = step, .grid = puzzleCtrl->grid, .friendOnRail = window->Seat()};
  const auto add = [&](const PointList& cells) {
    question.cells.insert(question.cells.end(), cells.begin(), cells.end());
  };
  // Cells and objects are two ways to say what may be tapped: board steps collect cells, while
  // boosters and goals name a single object. CoTutorial passes over a step that yields neither.
  switch (step.tutorialType) {
    case DetailType::POINT:
      for (const auto& [x, y] : step.pointArray) question.cells.push_back({x, y});
      break;
    case DetailType::BLOCKTYPE:
      for (const BlockInfo& kind : step.blockInfoArray)
        for (const Point cell : puzzleCtrl->GetBlockTypePoints(kind)) add(puzzleCtrl->grid->GetPiece(cell));
      // Only the first kind is asked whether it is a sinker; then the holes are handed over as
      // well, apart from the cells to tap.
      if (!step.blockInfoArray.empty() && step.blockInfoArray.front().Is(BlockType::SINKER))
        question.gates = puzzleCtrl->GetLayerType2Points({0, 0, +LayerType2::SINKERHOLE});
      break;
    case DetailType::LAYERTYPE:
      for (const LayerInfo& kind : step.layerInfoArray) add(puzzleCtrl->GetLayerTypePoints(kind));
      break;
    case DetailType::LAYERTYPE2:
      for (const LayerInfo& kind : step.layerInfoArray) add(puzzleCtrl->GetLayerType2Points(kind));
      break;
    // An empty list throws here instead of being read past its end.
    case DetailType::ITEM: question.object = boosterBar->ButtonOf(step.itemIndexArray.at(0)); break;
    case DetailType::MISSION: question.object = goals; break;
  }
  return question;
}

// A step about the goals needs no action: the answer alone leads on.
void LevelTutorial::Perform(const Step& step, Point cell) {
  if (step.tutorialType == DetailType::ITEM)
    boosterBar->ArmForTutorial(step.itemIndexArray.at(0));
  else if (step.tutorialType != DetailType::MISSION)
    puzzleCtrl->TutorialTouch(cell);
}
