/*
 * Starts a solver run from command line arguments and records it. Activate reads the settings,
 * opens the log, then registers itself with SolverManager as log handler and wraps the given
 * handler to hear of the end. Each finished play arrives in OnEndGame, which writes a row, sends
 * it to the log host and adds it to the curve of its level. OnStopSolver sends the total time and
 * closes the files.
 */
#include "autoplay/counted/OrvikSolverEnvironmentArgumentHandler.h"

#include <fmt/format.h>

#include <cstdio>
#include <filesystem>
#include <stdexcept>

#include "autoplay/SolverManager.h"
#include "autoplay/counted/OrvikSolverHandler.h"
#include "autoplay/sheets/SolverWebRequest.h"
#include "engine/data/Codecs.h"
#include "engine/data/Date.h"
#include "engine/data/Files.h"
#include "engine/data/Text.h"
#include "utilities/Collections.h"

OrvikSolverEnvironmentArgumentHandler::OrvikSolverEnvironmentArgumentHandler(
    std::string folder, std::shared_ptr<const IBaseSheetData> sheetHeader,
    std::shared_ptr<ISolverHandler> solverHandler)
    : folder_(std::move(folder)), sheetHeader_(std::move(sheetHeader)), solverHandler_(std::move(solverHandler)) {}

bool OrvikSolverEnvironmentArgumentHandler::IsValidArgument(const EnvironmentArguments& arguments) const {
  return arguments.Has("RunGroup") && arguments.Has("Levels");
}

void OrvikSolverEnvironmentArgumentHandler::Activate(const EnvironmentArguments& arguments) {
  runGroup_ = engine::Files::PathPart(arguments.Get("RunGroup"));
  playCount_ = static_cast<int>(arguments.Number("PlayCount", 1));
  const SolverSetting setting{.sheetName = runGroup_,
                              .levels = arguments.Get("Levels"),
                              .playCount = playCount_,
                              .allowedMoveMultiplier = static_cast<float>(arguments.Number("MoveMultiplier", 3))};
  // Has to come before StartSolver, which may already play the first level and call OnEndGame, and
  // that writes to the log.
  InitializeAutoStartSolver(arguments);

  SolverManager& run = SolverManager::Instance();
  run.sheetHeader = sheetHeader_;
  run.SetSolverHandler(std::make_shared<OrvikSolverHandler>(solverHandler_, [this] { OnStopSolver(); }));
  // Needs this object to be owned by a shared_ptr already; otherwise shared_from_this throws.
  run.SetSolverLogHandler(shared_from_this());
  run.StartSolver(setting);
  // If every level is refused, the run is over at once with all of them counted as finished; a
  // list that cannot be read on a first run leaves 0 of 0. A started play keeps the run active
  // until a later frame, and a run broken off by an error at its first play has a lower count, so
  // neither throws here.
  if (!run.IsActive() && run.FinishedLevelCount() == run.TotalLevelCount())
    throw std::runtime_error("Levels=" + setting.levels + " names no levels that can be played");
}

void OrvikSolverEnvironmentArgumentHandler::InitializeAutoStartSolver(const EnvironmentArguments& arguments) {
  begin_ = World::Current().clock.Real();
  const std::string folder = folder_ + "/" + runGroup_, name = folder + "/" + engine::NewGuid();
  rowsFile_ = name + ".csv";
  std::filesystem::create_directories(folder);
  // Set before the files are opened, so that a failed open throws just like a failed write.
  log_.exceptions(std::ios::failbit | std::ios::badbit);
  rows_.exceptions(std::ios::failbit | std::ios::badbit);
  log_.open(name + ".txt");

  Log("StartApplication: " + engine::Date::Now().Text("yyyy-MM-dd HH:mm:ss"));
  for (const auto& [argument, value] : arguments.All()) Log("Parameter: " + argument + ": " + value);
}

void OrvikSolverEnvironmentArgumentHandler::Log(const std::string& line) { log_ << line << '\n'; }

void OrvikSolverEnvironmentArgumentHandler::OnEndGame(const IBaseSheetData& result) {
  const std::vector<std::string> values = result.GetValue();
  // Opened with the first result; a run without plays leaves no empty file.
  if (!rows_.is_open()) {
    rows_.open(rowsFile_);
    rows_ << utility::Join(sheetHeader_->GetValue(), ",") << '\n';
  }
  rows_ << utility::Join(values, ",") << '\n';
  SolverWebRequest::SendLog({.runGroup = runGroup_,
                             .levelIndex = result.LevelIndex(),
                             .executionTime = result.Seconds(),
                             .endResult = result.EndResult(),
                             .initialMoveCount = result.InitialMoveCount(),
                             .usedMoveCount = result.UsedMoveCount(),
                             .values = values});
  Log(fmt::format("OnEndGame: {}", result.Seconds()));

  curve_.Add(result);
  // Every level gets exactly playCount_ plays, since the setting above leaves advanceAfterWinning
  // off. With 50 plays, the 50th prints the line and the exchange begins an empty curve for the
  // next level.
  if (curve_.PlayCount() < playCount_) return;
  fmt::print("{}\n", std::exchange(curve_, {}).Line());
  std::fflush(stdout);
}

void OrvikSolverEnvironmentArgumentHandler::OnStopSolver() {
  const double seconds = World::Current().clock.Real() - begin_;
  SolverWebRequest::SendLog({.runGroup = runGroup_, .executionTime = seconds, .endResult = "TOTAL"});
  Log(fmt::format("OnEndSolver: {}", seconds));
  log_.close();
  if (!rows_.is_open()) return;  // nothing was played
  rows_.close();
  fmt::print("{}\n", rowsFile_);
}
