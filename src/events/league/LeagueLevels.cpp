/*
 * Works out which stage comes next in a league season. StageAfter splits the season into stages
 * behind the path's end and stages of the path, and Shuffled orders each part with a SeasonDice
 * seeded by the season number. The order is rebuilt on every call and not stored, so a change to
 * the arithmetic or to the number of draws would reorder a season that is already being played.
 */
#include "events/league/LeagueLevels.h"

#include <array>
#include <cstdint>
#include <cstdlib>
#include <limits>
#include <numeric>
#include <vector>

#include "foundation/Host.h"
#include "player/PlannerBuild.h"
#include "player/Root.h"

// Knuth's subtractive generator. Every device must draw the same numbers, so it is written out here.
class SeasonDice {
 public:
  explicit SeasonDice(int seed) {
    std::uint32_t last = 161803398 - static_cast<std::uint32_t>(std::abs(seed)), next = 1;
    numbers_[55] = last;
    for (std::size_t i = 1; i < 55; ++i) {
      numbers_[21 * i % 55] = next;
      last = std::exchange(next, Wrapped(last - next));
    }
    for (int pass = 0; pass < 4; ++pass)
      for (std::size_t i = 1; i < 56; ++i) numbers_[i] = Wrapped(numbers_[i] - numbers_[1 + (i + 30) % 55]);
  }

  int Next() {
    first_ = first_ % 55 + 1;
    second_ = second_ % 55 + 1;
    std::uint32_t number = numbers_[first_] - numbers_[second_];
    if (number == biggest) --number;
    return static_cast<int>(numbers_[first_] = Wrapped(number));
  }

 private:
  // In unsigned arithmetic a negative difference shows as more than this, and Wrapped then adds
  // it: 3 - 5 ends as 2147483645.
  static constexpr std::uint32_t biggest = std::numeric_limits<std::int32_t>::max();
  // What would be negative begins anew from the top.
  static std::uint32_t Wrapped(std::uint32_t number) { return number > biggest ? number + biggest : number; }

  std::array<std::uint32_t, 56> numbers_{};  // from 1 on
  std::size_t first_ = 0, second_ = 21;
};

static std::vector<int> Shuffled(int first, int count, int season) {
  std::vector<int> stages(static_cast<std::size_t>(count));
  std::iota(stages.begin(), stages.end(), first);
  SeasonDice dice(season);
  // Checking count keeps the remainder below from dividing by zero.
  for (int i = count / 2; i >= 0 && count > 0; --i)
    std::swap(stages[static_cast<std::size_t>(i)], stages[static_cast<std::size_t>(dice.Next() % count)]);
  return stages;
}

int LeagueLevels::StageAfter(int won, int season) {
  constexpr int most = 905;
  const int pathEnd = PlannerBuild::LastLevelNumber();
  const int behind = std::min(static_cast<int>(Root::Data().levelData.size()) - pathEnd, most);
  // With a path of 2600 and 3000 stages in all, behind is 400 and ofPath 505; won 399 gives the
  // last one behind, won 400 the first drawn from stages 0 to 504.
  const int ofPath = std::min(pathEnd, most - behind);
  if (won >= behind + ofPath) return World::Current().random.Range(0, behind + ofPath);
  return won < behind ? Shuffled(pathEnd, behind, season).at(static_cast<std::size_t>(won))
                      : Shuffled(0, ofPath, season).at(static_cast<std::size_t>(won - behind));
}
