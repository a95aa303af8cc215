/*
 * Rebuilds level records from a mere count of won levels and a text of star digits.
 */
#include "player/RestoredProgress.h"

#include <algorithm>

#include "player/Root.h"

static constexpr int allStars = 3;

// "-" stands for no digits; what is no number of stars counts as all of them.
static int StarsAt(std::string_view stars, std::size_t place) {
  // A character below '0', such as '-', gives a negative number and one above '3' a number that is
  // too high. Both end as three stars, like a place behind the end of the text.
  const int digit = place < stars.size() ? stars[place] - '0' : allStars;
  return digit >= 0 && digit <= allStars ? digit : allStars;
}

void ProcessOfferPack(int count, std::string_view stars) {
  auto& levels = Root::Data().levelData;
  // For a count of 5 it begins at stage 5, which is only unlocked, and goes down to 0. If the
  // count reaches the number of levels, there is no such extra stage; a negative count or an empty
  // list changes nothing.
  for (int stage = std::min(count, static_cast<int>(levels.size()) - 1); stage >= 0; --stage) {
    const auto record = levels[static_cast<std::size_t>(stage)].Change();
    record->locked = false;
    if (stage < count) {
      record->isClear = true;
      record->starCount = StarsAt(stars, static_cast<std::size_t>(count - 1 - stage));
    }
  }
}
