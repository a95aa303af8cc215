/*
 * Gathers finished plays and sums them up in one line of text. Add sorts each play into the lists
 * of wins and scores, and Line orders copies of them, so plays may still be added afterwards.
 */
#include "autoplay/counted/WinCurve.h"

#include <fmt/format.h>

#include <algorithm>
#include <functional>

// What is enough for so many percent of them. They are in order, the easiest to have first.
static int EnoughFor(int percent, const std::vector<int>& values) {
  // Rounds up: 7 values at 50 % give 449 / 100 = 4, thus index 3. The list must not be empty.
  const std::size_t enough = (values.size() * static_cast<std::size_t>(percent) + 99) / 100;
  return values[enough - 1];
}

void WinCurve::Add(const IBaseSheetData& play) {
  level_ = play.LevelIndex();
  moves_ = play.InitialMoveCount();
  ++plays_;
  if (play.EndResult() != "CLEAR") return;
  wins_.push_back(play.UsedMoveCount());
  if (play.UsedMoveCount() <= moves_) scores_.push_back(play.Score());
}

std::string WinCurve::Line() const {
  std::vector<int> wins = wins_, scores = scores_;
  std::ranges::sort(wins);
  std::ranges::sort(scores, std::greater());
  // Needs at least one play, being divided by their number.
  const int share = static_cast<int>(scores.size()) * 100 / plays_;
  const std::string bar = std::string(static_cast<std::size_t>(share / 5), '#') + std::string(20, '.');
  std::string line = fmt::format("level {:3}  {:.20} {:3} %   of {} moves:", level_, bar, share, moves_);
  if (wins.empty()) return line + " never won";
  for (const int percent : {10, 50, 90}) line += fmt::format(" {}", EnoughFor(percent, wins));
  if (scores.empty()) return line;
  line += "   stars:";
  // Half a step added first rounds to the nearest: 5740 gives 5990 / 500 * 500 = 5500.
  constexpr int step = 500;
  for (const int percent : {98, 75, 37})
    line += fmt::format(" {}", (EnoughFor(percent, scores) + step / 2) / step * step);
  return line;
}
