#include "editor/EditDesk.h"

#include <algorithm>

#include "engine/device/Device.h"
#include "engine/draw/Canvas.h"
#include "engine/ui/LayoutBox.h"

void EditDesk::TakeRoom(Side side, float width) {
  (side == Side::Left ? left_ : right_) = width;
  Arrange();
}

void EditDesk::Arrange() {
  size_ = Object().GetRect().Size();
  const bool isNarrow = size_.x - left_ - right_ < leastRoom;
  const float left = isNarrow ? 0 : left_, right = isNarrow ? 0 : right_;
  engine::LayoutRules& rules = middle->Get<engine::LayoutBox>()->rules;
  rules.left = left;
  rules.right = right;
  // The buttons that open pages stand beside the board, or above it where it may be as wide as this.
  constexpr float widestBoard = 1500;
  doors->SetActive((left == 0 || right == 0) && size_.x - left - right < widestBoard);
  tools->SetActive(!isHidden_ && !isTrying_);
  // A level in play stands in the window's middle. Pages, or the buttons that open them, do not lie over it.
  constexpr float played = 700, button = 90;
  pages->SetActive(!isTrying_ || size_.x - 2 * std::max({left_, right_, button}) > played);
  engine::Rect::NoteChange();
}

engine::Box EditDesk::BoardRoom() const {
  const auto corners = room->GetRect().WorldCorners();
  return {corners[0].x, corners[0].y, corners[2].x - corners[0].x, corners[2].y - corners[0].y};
}

void EditDesk::ToggleTools() {
  isHidden_ = !isHidden_;
  Arrange();
}

void EditDesk::SetTrying(bool isTrying) {
  isTrying_ = isTrying;
  Arrange();
}

// A larger window has room for more lines, not for larger ones. A phone measures everything as in play.
void EditDesk::FitLetters() {
  constexpr float pixelsOfUnit = 0.8f, usualDensity = 160;
  const engine::DeviceFacts& facts = engine::Device::Current().facts;
  if (facts.androidLevel > 0) return;
  const float pixels = pixelsOfUnit * std::max(facts.density / usualDensity, 1.f);
  const Vec2 usual = engine::Canvas::usualReference, room = facts.screenSize / pixels;
  Object().Get<engine::Canvas>()->reference = {std::max(usual.x, room.x), std::max(usual.y, room.y)};
}

void EditDesk::LateTick() {
  FitLetters();
  if (!(Object().GetRect().Size() == size_)) Arrange();
}
