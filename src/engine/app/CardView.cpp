/*
 * Shows what Cards holds: a lasting strip, a passing notice and a card with buttons. BeginFrame
 * compares that state with what is on screen and makes or destroys paper to match. A choice goes
 * back through Cards::Close, with the button's index or with nothing for the cross and the Back
 * key.
 */
#include "engine/app/CardView.h"

#include <cmath>
#include <utility>

#include "engine/app/PaperCard.h"
#include "engine/controls/Input.h"
#include "engine/core/World.h"
#include "engine/draw/Text.h"

namespace engine {

CardView::CardView() {
  Cards::Current().chooser = nullptr;
  World::Current().touches.Add([this] { BeginFrame(); });
}

void CardView::BeginFrame() {
  Cards& cards = Cards::Current();
  // Strip and notice are handled before the early return below, because they can show without a
  // card.
  ShowStrip();
  ShowNotice();
  if (cards.Showing() != shown_) {
    if (root_) World::Current().Destroy(*root_);
    shown_ = cards.Showing();
    if (shown_) Build(*shown_);
  }
  if (!shown_) return;
  if (countdown_) {
    // Rounding up keeps "1" on screen until the time is really over: 2.1 seconds show as 3, and 0
    // or less as "The end".
    const auto left = static_cast<int>(std::ceil(cards.SecondsLeft()));
    countdown_->SetText(left > 0 ? std::to_string(left) : "The end");
  }
  if (Input::Current().WentUp(Key::Back)) cards.Close();
}

void CardView::ShowStrip() {
  const std::optional<Card>& strip = Cards::Current().strip;
  // Acts when the strip comes or goes; its words are put together once, as it appears.
  if (strip.has_value() == bool(strip_)) return;
  if (!strip) return World::Current().Destroy(*strip_);
  std::string words = strip->headline;
  for (const std::string& line : strip->lines) words += " · " + line;
  strip_ = &PaperCard::MakeStrip("Strip", 2, words);
}

void CardView::ShowNotice() {
  constexpr double length = 3;
  const double now = World::Current().clock.Real();
  // The exchange empties the notice, so it is shown once. A new one replaces the old and starts
  // the time afresh: taken at second 10, it stays until 13.
  if (std::string words = std::exchange(Cards::Current().notice, {}); !words.empty()) {
    if (notice_) World::Current().Destroy(*notice_);
    notice_ = &PaperCard::MakeStrip("Notice", 2, words, 100, true);
    noticeEnd_ = now + length;
  }
  if (notice_ && now >= noticeEnd_) World::Current().Destroy(*notice_);
}

void CardView::Build(const Card& card) {
  PaperCard paper("Card", 1, 0.8f);
  root_ = &paper.Root();
  paper.Add("Headline", card.headline, 48);
  for (const std::string& line : card.lines) paper.Add("Line", line, 30);
  // The "0" is overwritten in the same frame, as BeginFrame goes on to the countdown after Build.
  // Without seconds the reference is cleared, which switches the countdown off.
  countdown_ = card.seconds > 0 ? &paper.Add("Countdown", "0", 84, PaperCard::pale) : nullptr;
  // Buttons are added from last to first but keep their own index for Close; the first gets the
  // flag true. The counter is signed so that an empty list starts at -1 and adds none.
  for (int i = static_cast<int>(card.buttons.size()) - 1; i >= 0; --i)
    paper.AddButton(card.buttons[i].c_str(), card.buttons[i], i == 0, [i] { Cards::Current().Close(i); });
  paper.AddCross([] { Cards::Current().Close(); });
  paper.Finish();
}

}  // namespace engine
