/*
 * Fills one row of a ranked list with a place, a name and figures, and passes clicks on to whoever
 * set chosen.
 */
#include "outgame/RankedRow.h"

#include <fmt/format.h>

#include "engine/draw/Image.h"
#include "engine/draw/Text.h"

std::string RankedRow::PlaceText(int place, int last) {
  constexpr int medals = 3, firstMedal = 7;  // among the numbered pictures
  if (place < 1) return "-";
  // Place 2 gives picture 7 + 2 - 1 = 8.
  if (place <= medals) return fmt::format("<sprite={}>", firstMedal + place - 1);
  // With last at 1000, place 1000 is written out and 1001 becomes "1000+"; a last of 0 sets no
  // limit.
  return last > 0 && place > last ? fmt::format("{}+", last) : std::to_string(place);
}

void RankedRow::Created() { place->hasMarkup = true; }

void RankedRow::Show(int number, int last, bool isMine, const std::optional<RankedEntry>& entry) {
  static const RankedEntry nobody;
  const RankedEntry& shown = entry ? *entry : nobody;
  background->SetSprite(isMine ? "bg_info_member_me" : "bg_info_member");
  place->SetText(PlaceText(number, last));
  userName->SetText(shown.name);
  if (remark) remark->SetText(shown.remark);
  if (badge) badge->SetSprite(shown.badge > 0 ? fmt::format("img_teamBadge_{:02}", shown.badge) : "");
  // Surplus texts are emptied, or a reused row would keep the figures of its former entry.
  for (std::size_t i = 0; i < figures.size(); ++i)
    figures[i]->SetText(i < shown.figures.size() ? shown.figures[i] : "");
}

void RankedRow::OnClick() {
  if (chosen) chosen();
}
