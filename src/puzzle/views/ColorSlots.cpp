/*
 * SetData sets how many colours have a place and clears what was done. SetColor then marks one
 * place at a time, IsFullColor tests them and GetRandomColor draws from those left. A colour's
 * index in order is also its index in isDone_ and in Things(), so the lists in the template must
 * follow the same order.
 */
#include "puzzle/views/ColorSlots.h"

#include <algorithm>

#include "foundation/Guard.h"

namespace {

constexpr std::array order{BlockColor::RED,  BlockColor::YELLOW, BlockColor::GREEN,
                           BlockColor::BLUE, BlockColor::PINK,   BlockColor::ORANGE};

}  // namespace

void ColorSlots::SetData(const BlockInfo& info, bool) try {
  // A negative life counts as 0. Life 3 gives four places and the small set, life 4 gives five and
  // the large one.
  places_ = std::min(static_cast<std::size_t>(std::max(info.blockLife, 0)) + 1, five.size());
  isDone_.fill(false);
  for (const auto& thing : four) thing->SetActive(false);
  for (const auto& thing : five) thing->SetActive(false);
  // A house starts with its bottles in view, a brooch with empty places.
  if (!showsDone_)
    for (std::size_t place = 0; place < places_; ++place) Things().at(place)->SetActive(true);
}
FAILS_WITH()

bool ColorSlots::SetColor(BlockColor color) {
  const auto place = PlaceOf(color);
  if (!place || isDone_[*place]) return false;
  isDone_[*place] = true;
  Things().at(*place)->SetActive(showsDone_);
  return true;
}

bool ColorSlots::IsFullColor() const {
  // Places beyond places_ are left out, as they stay false. Before SetData there are none, and the
  // answer is true.
  return std::all_of(isDone_.begin(), isDone_.begin() + places_, std::identity());
}

Ref<SceneObject> ColorSlots::GetCrushObject(BlockColor color) const {
  const auto place = PlaceOf(color);
  return place ? Things().at(*place) : Ref<SceneObject>();
}

BlockColor ColorSlots::GetRandomColor() const {
  std::vector<BlockColor> left;
  for (std::size_t place = 0; place < places_; ++place)
    if (!isDone_[place]) left.push_back(order[place]);
  return left.empty() ? BlockColor::RED
                      : left[static_cast<std::size_t>(World::Current().random.Range(0, static_cast<int>(left.size())))];
}

std::optional<std::size_t> ColorSlots::PlaceOf(BlockColor color) const {
  // A colour that is not in order gets index 6, which counts as no place while places_ is at most
  // 6.
  const auto place = static_cast<std::size_t>(std::ranges::find(order, color) - order.begin());
  return place < places_ ? std::optional(place) : std::nullopt;
}
