/*
 * Works through a list of levels, playing each the set number of times, and passes every result
 * on. StartSolver reads the settings into a list, then StartNextLevel hands one play to the
 * handler, which answers through OnLevelFinished. That counts the play, sends its row and asks for
 * the next play one frame later, until the list is used up and StopSolver ends the run. Rows go to
 * the log handler if there is one, otherwise to the sheet, singly or in blocks.
 */
#include "autoplay/SolverManager.h"

#include <fmt/format.h>

#include <algorithm>
#include <utility>

#include "engine/data/Text.h"
#include "foundation/TSNLogger.h"
#include "platform/NativeInterface.h"
#include "platform/TaskManager.h"
#include "utilities/Collections.h"

// ---- a run ----

void SolverManager::StartSolver(const SolverSetting& setting) {
  if (!solverHandler_) return NativeInterface::ShowAlert("Error", "Require ISolverHandler", "OK", {});
  if (InitializeSolver(setting)) StartNextLevel();
}

bool SolverManager::InitializeSolver(const SolverSetting& setting) {
  std::optional<std::vector<int>> levels = ReadLevels(setting.levels);
  if (!levels) return false;
  if (setting.randomMode) {
    levels = utility::Shuffle(*levels);
    // A negative count becomes 0 and leaves an empty list; one beyond the list's size keeps it
    // whole.
    levels->resize(std::min(levels->size(), static_cast<std::size_t>(std::max(setting.randomModeCount, 0))));
  }
  setting_ = setting;
  levels_ = *std::move(levels);
  levelOrder_ = playCount_ = 0;
  logRow_ = 2;
  waitingRows_.clear();
  ++runNumber_;
  isActive_ = true;
  CreateSheet();
  onChanged();
  return true;
}

// Nothing when a range ends before it begins, or is longer than any game.
std::optional<std::vector<int>> SolverManager::ReadLevels(const std::string& expression) const {
  constexpr std::int64_t longest = 9999;
  std::vector<int> levels;
  for (const std::string& piece : utility::Split(expression, ',')) {
    const std::vector<std::string> ends = utility::Split(piece, '-');
    if (ends.size() < 2) {
      if (const auto level = engine::ParseInt(piece)) levels.push_back(*level);
      continue;
    }
    const std::int64_t first = engine::ParseInt(ends[0]).value_or(1),
                       last = engine::ParseInt(ends[1]).value_or(GetLastLevelIndex());
    // The range 5-4 is merely empty, which lets "5-" pass in a game of four levels, while 5-3 is
    // refused. 1-9999 is still accepted, 1-10000 is not.
    if (last < first - 1 || last - first >= longest) return {};
    for (std::int64_t level = first; level <= last; ++level) levels.push_back(static_cast<int>(level));
  }
  return levels;
}

void SolverManager::CreateSheet() {
  solverSheet_ = nullptr;
  if (solverLogHandler_) return;
  if (engine::Trimmed(setting_.sheetName).empty())
    return TSNLogger::Log("시트 이름을 적지 않으면 로그를 보내지 않습니다.");
  if (makeSheet) solverSheet_ = makeSheet(solverHandler_ ? solverHandler_->GetGoogleSheetId() : "");
  if (solverSheet_) solverSheet_->Create(setting_.sheetName, sheetHeader);
}

void SolverManager::StartNextLevel() {
  // Levels that the handler refuses are passed over and count as finished. One play is started per
  // call.
  for (; levelOrder_ < TotalLevelCount(); ++levelOrder_, onChanged())
    if (solverHandler_->StartLevel(CurrentLevelIndex())) return solverHandler_->StartSolver();
  StopSolver();
}

void SolverManager::StopSolver() {
  if (!std::exchange(isActive_, false)) return;
  SendWaitingRows();
  if (solverHandler_) solverHandler_->StopSolver();
  onChanged();
}

int SolverManager::CurrentLevelIndex() const {
  return levels_.empty() ? 0 : levels_[static_cast<std::size_t>(std::min(levelOrder_, TotalLevelCount() - 1))];
}

int SolverManager::CurrentPlayNumber() const {
  // For the list 7,3,7 with two plays each, the second play of the last entry has number 1 * 2 + 1
  // + 1 = 4.
  const auto earlier = std::count(levels_.begin(), levels_.begin() + levelOrder_, CurrentLevelIndex());
  return static_cast<int>(earlier) * std::max(setting_.playCount, 1) + playCount_ + 1;
}

// ---- a play ----

void SolverManager::OnLevelFinished(bool isCleared, Row result) {
  if (!isActive_) return;
  JustFinishLevel(isCleared, std::move(result));
  // A handler may report the end from within StartSolver, so starting the next play here would
  // nest the calls deeper with each play. The captured run number makes the callback do nothing if
  // another run has begun meanwhile.
  TaskManager::DoNextFrame([this, run = runNumber_] {
    if (isActive_ && run == runNumber_) StartNextLevel();
  });
}

void SolverManager::JustFinishLevel(bool isCleared, Row result) {
  if (!isActive_) return;
  TSNLogger::Log(fmt::format("OnLevelFinished: {}", isCleared ? "True" : "False"));
  ++playCount_;
  const bool endsLevel = playCount_ >= setting_.playCount || (isCleared && setting_.advanceAfterWinning);
  // Whether this is the last row has to be settled before levelOrder_ moves on below.
  SendResult(std::move(result), endsLevel && levelOrder_ + 1 == TotalLevelCount());
  if (endsLevel) {
    playCount_ = 0;
    ++levelOrder_;
  }
  onChanged();
}

void SolverManager::SendResult(Row result, bool isLast) {
  if (solverLogHandler_) return solverLogHandler_->OnEndGame(*result);
  if (!solverSheet_) return;
  if (sendLogLevelCount < 2) return solverSheet_->SetRow(logRow_++, 1, std::move(result));
  waitingRows_.push_back(std::move(result));
  if (isLast || static_cast<int>(waitingRows_.size()) >= sendLogLevelCount * setting_.playCount) SendWaitingRows();
}

void SolverManager::SendWaitingRows() {
  if (waitingRows_.empty()) return;
  // Ten waiting rows with logRow_ at 2 fill rows 2 to 11, and the next block begins at 12.
  const int row = std::exchange(logRow_, logRow_ + static_cast<int>(waitingRows_.size()));
  solverSheet_->SetRange(row, 1, std::exchange(waitingRows_, {}));
}
