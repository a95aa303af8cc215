#include "editor/pages/EditPage.h"

#include <algorithm>
#include <cmath>

#include "editor/EditDesk.h"
#include "editor/LogConsole.h"
#include "engine/controls/Input.h"
#include "engine/ui/LayoutBox.h"

void EditPage::Started() {
  engine::Layout::Run();  // the window's width decides whether it is open
  width_ = panel->GetRect().Size().x;
  FitWindow();
  if (!EditDesk::HasInstance()) return;  // a picture shows the page alone
  if (atLeft) Close();
  LogConsole::Current()->opened.Add(Ref(this), std::function<void()>([this] {
                                      if (isNarrow_) Close();
                                    }));
}

// Where there is room for one page only, it is the one at the right.
void EditPage::FitWindow() {
  window_ = Object().GetRect().Size();
  const float pages = atLeft ? 2 : 1;
  const bool isNarrow = window_.x - pages * width_ < EditDesk::leastRoom;
  if (std::exchange(isNarrow_, isNarrow) != isNarrow) isNarrow || atLeft ? Close() : Open();
  TakeRoom();
}

void EditPage::TakeRoom() {
  const float width = std::min(width_, window_.x);
  panel->GetRect().SetWidth(width);
  if (EditDesk::HasInstance())  // a picture shows the page alone
    EditDesk::Instance()->TakeRoom(atLeft ? EditDesk::Side::Left : EditDesk::Side::Right, isOpen_ ? width : 0);
}

void EditPage::Open() {
  if (std::exchange(isOpen_, true)) return;
  Object().SetAsLastSibling();  // in a narrow window they cover each other
  panel->SetActive(true);
  opener->SetActive(false);
  AnchorXTo(panel, 0, 0.2f);
  TakeRoom();
}

void EditPage::Close() {
  if (!std::exchange(isOpen_, false)) return;
  opener->SetActive(true);
  const float width = panel->GetRect().Size().x;
  AnchorXTo(panel, atLeft ? -width : width, 0.2f).OnComplete([self = Ref(this)] {
    if (self && !self->isOpen_) self->panel->SetActive(false);
  });
  TakeRoom();
}

// Held long enough that no other use of the key is meant.
bool EditPage::IsCalled() {
  constexpr int frames = 6;
  constexpr std::size_t fingers = 3;
  const engine::Input& input = engine::Input::Current();
  const bool isHeld = input.IsHeld(atLeft ? engine::Key::LeftAlt : engine::Key::RightAlt) ||
                      (!atLeft && input.Touches().size() >= fingers);
  heldFrames_ = isHeld ? heldFrames_ + 1 : 0;
  return heldFrames_ == frames && !LogConsole::Current()->IsOpen();
}

void EditPage::Tick() {
  if (!(Object().GetRect().Size() == window_)) FitWindow();
  if (IsCalled()) Open();
}
