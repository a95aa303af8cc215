/*
 * Shows short messages on one toast, which is made at the first message and used again after that.
 * A Message is turned into words by its position in the table, then takes the same path as free
 * text. Each showing resets the toast and replaces the running sequence.
 */
#include "ui/widgets/MessageSystem.h"

#include <fmt/format.h>

#include <array>

#include "engine/draw/Canvas.h"
#include "engine/draw/Text.h"
#include "engine/ui/Templates.h"
#include "foundation/Guard.h"

static constexpr std::array words{
    "Complete {0} first.",
    "Clear previous level",
    "Your lives are full",
    "It will open at level {0}",
    "Five Moves Left!",
    "Clear more levels and collect coins!",
    "You have to reach level {0}\nto increase required level limit.",
    "Team name should be at least\nthree characters!",
    "Your level is not enough for this team!",
    "This team is full",
    "Your request is pending for arrival",
    "You must leave your team\nbefore joining a new one!",
    "This user already\njoined another team.",
    "You don't have a name yet!",
    "Name changed successfully!",
    "Your message is inappropriate!",
    "Invalid name.\nPlease type another one.",
    "Invalid description.\nPlease type another one.",
    "At least three characters needed!",
    "No Results!",
    "You have to wait until\nyou can request lives.",
    "Your inbox is full!\nYou already have\nmore than 10 lives!",
};
// This compares the counts, not the order, and relies on InboxIsFull being the last value.
static_assert(words.size() == static_cast<std::size_t>(Message::InboxIsFull) + 1);

void MessageSystem::Init() {
  engine::Canvas& canvas = Object().Add<engine::Canvas>();
  canvas.kind = engine::CanvasKind::Overlay;
  canvas.sortingOrder = 300;
  canvas.takesHits = false;
}

void MessageSystem::ShowMessage(const std::string& message, float seconds) try {
  if (!toast_) toast_ = engine::Templates::Make("Toast", &Object());
  toast_->GetBelow<engine::Text>(true).at(0)->SetText(message);
  toast_->SetActive(true);
  // The last showing may have been cut off midway, so all that the sequence moves is set back.
  toast_->alpha = 0;
  toast_->SetScale(0.5f);
  toast_->GetRect().SetAnchoredPosition({});
  // Otherwise the old sequence would go on and hide the new message at its end.
  sequence_.Kill();
  sequence_ = Sequence::Begin();
  // With 1.3 seconds it appears until 0.5, rises until 1.3 and has faded at 1.8, when it is
  // switched off.
  sequence_.Insert(0, AnchorTo(toast_, {0, 200}, 1.3f))
      .Insert(0, FadeTo(toast_, 1, 0.5f))
      .Insert(0, ScaleTo(toast_, 1, 0.5f))
      .Insert(seconds, FadeTo(toast_, 0, 0.5f))
      .AppendCall([toast = toast_] { toast->SetActive(false); });
}
FAILS_WITH()

void MessageSystem::ShowMessage(Message message, const std::string& subMessage) try {
  const fmt::string_view text = words.at(static_cast<std::size_t>(message));
  // Words with {0} need a subMessage, as vformat throws without the argument. OpensAtLevel with
  // "12" gives "It will open at level 12".
  ShowMessage(subMessage.empty() ? fmt::vformat(text, {}) : fmt::vformat(text, fmt::make_format_args(subMessage)));
}
FAILS_WITH()
