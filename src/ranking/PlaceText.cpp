/*
 * Writes a place as a medal picture, a number or a dash, going back after a medal to the letter
 * size that Created saved.
 */
#include "ranking/PlaceText.h"

#include <fmt/format.h>

#include "engine/draw/Text.h"

void PlaceText::Created() {
  words->hasMarkup = true;
  letters_ = words->style.size;
}

void PlaceText::Show(int place, int last) {
  constexpr int medals = 3, firstMedal = 7;  // among the numbered pictures
  const bool isMedal = place >= 1 && place <= medals;
  words->style.size = isMedal ? Object().GetRect().Size().y : letters_;
  // With `last` 1000, place 2 is picture 8, 1000 stays "1000" and 1001 becomes "1000+".
  if (place < 1)
    words->SetText("-");
  else if (isMedal)
    words->SetText(fmt::format("<sprite={}>", firstMedal + place - 1));
  else
    words->SetText(last > 0 && place > last ? fmt::format("{}+", last) : std::to_string(place));
}
