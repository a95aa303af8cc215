#include "editor/EditDesk.h"

#include "engine/draw/Canvas.h"
#include "engine/ui/LayoutBox.h"

// Where the board takes the whole width, the buttons that open pages stand above it.
static constexpr float widestPhone = 1000;

void EditDesk::TakeRoom(Side side, float width) {
  (side == Side::Left ? left_ : right_) = width;
  Arrange();
}

void EditDesk::Arrange() {
  size_ = Object().GetRect().Size();
  const bool isNarrow = size_.x - left_ - right_ < leastRoom;
  engine::LayoutRules& rules = middle->Get<engine::LayoutBox>()->rules;
  rules.left = isNarrow ? 0 : left_;
  rules.right = isNarrow ? 0 : right_;
  doors->SetActive(size_.x < widestPhone);
  tools->SetActive(!isHidden_ && !isTrying_);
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

void EditDesk::LateTick() {
  if (!(Object().GetRect().Size() == size_)) Arrange();
}
