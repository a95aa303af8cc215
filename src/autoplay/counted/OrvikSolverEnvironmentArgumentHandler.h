#pragma once

#include <fstream>

#include "autoplay/ISolverHandler.h"
#include "autoplay/counted/EnvironmentArgumentHelper.h"
#include "autoplay/counted/WinCurve.h"

// A run that the command line asks for: RunGroup=wave Levels=1-200 PlayCount=50 MoveMultiplier=3. Its rows go into a
// file in a folder named after the run group, beside a log; the log host hears of each play; and a line for each level
// is printed as soon as it is known.
class OrvikSolverEnvironmentArgumentHandler final
    : public IEnvironmentArgumentHandler,
      public ISolverLogHandler,
      public std::enable_shared_from_this<OrvikSolverEnvironmentArgumentHandler> {
 public:
  // The folder holds those of all run groups.
  OrvikSolverEnvironmentArgumentHandler(std::string folder, std::shared_ptr<const IBaseSheetData> sheetHeader,
                                        std::shared_ptr<ISolverHandler> solverHandler);

  bool IsValidArgument(const EnvironmentArguments& arguments) const override;
  // Begins the run. Throws when an argument makes no sense.
  void Activate(const EnvironmentArguments& arguments) override;

  void OnEndGame(const IBaseSheetData& result) override;

 private:
  void InitializeAutoStartSolver(const EnvironmentArguments& arguments);
  void OnStopSolver();
  void Log(const std::string& line);

  const std::string folder_;
  const std::shared_ptr<const IBaseSheetData> sheetHeader_;
  const std::shared_ptr<ISolverHandler> solverHandler_;
  std::string runGroup_;
  int playCount_ = 1;
  double begin_ = 0;
  std::string rowsFile_;
  std::ofstream log_, rows_;
  WinCurve curve_;
};
