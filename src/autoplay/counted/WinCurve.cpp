#include "autoplay/counted/WinCurve.h"

#include <fmt/format.h>

#include <algorithm>

void WinCurve::Add(const IBaseSheetData& play) {
  level_ = play.LevelIndex();
  moves_ = play.InitialMoveCount();
  ++plays_;
  const int used = play.UsedMoveCount();
  if (play.EndResult() == "CLEAR") wins_.insert(std::ranges::upper_bound(wins_, used), used);
}

std::string WinCurve::Line() const {
  const auto inTime = std::ranges::upper_bound(wins_, moves_) - wins_.begin();
  const int share = static_cast<int>(inTime * 100 / plays_);
  const std::string bar = std::string(static_cast<std::size_t>(share / 5), '#') + std::string(20, '.');
  const std::string needed =
      wins_.empty() ? "never won" : fmt::format("{} {} {}", MovesOf(10), MovesOf(50), MovesOf(90));
  return fmt::format("level {:3}  {:.20} {:3} %   of {} moves: {}", level_, bar, share, moves_, needed);
}

int WinCurve::MovesOf(int percent) const {
  const std::size_t enough = (wins_.size() * static_cast<std::size_t>(percent) + 99) / 100;
  return wins_[enough - 1];
}
