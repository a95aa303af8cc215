/*
 * Moves the typing from one text field to the next in reading order and scrolls the view to it.
 * The order is worked out anew at each press from where the fields stand.
 */
#include "ui/widgets/TabOrder.h"

#include <algorithm>

#include "engine/controls/ScrollView.h"
#include "engine/controls/TextInput.h"
#include "engine/ui/LayoutBox.h"

using engine::TextInput;

static bool IsBefore(const Ref<TextInput>& a, const Ref<TextInput>& b) {
  // Heights that differ by less than this count as one line, read from left to right; otherwise
  // the higher field comes first.
  constexpr float sameLine = 1e-3f;
  const Vec3 one = a->Object().WorldPosition(), other = b->Object().WorldPosition();
  return std::abs(one.y - other.y) < sameLine ? one.x < other.x : one.y > other.y;
}

void TabOrder::Tick() {
  const Ref<TextInput> left = TextInput::InUse();
  if (!left || !engine::Input::Current().WentDown(engine::Key::Tab)) return;
  // Fields under another TabOrder are left to that one.
  if (left->Object().GetAround<TabOrder>() != Ref<TabOrder>(this)) return;
  left->EndEditing();  // what was typed may bring other fields, or take them away
  // Positions are compared next, so they must be up to date.
  engine::Layout::Run(Object());
  std::vector<Ref<TextInput>> fields = Object().GetBelow<TextInput>();
  std::ranges::sort(fields, IsBefore);
  const auto now = std::ranges::find(fields, left);
  // Ending the edit may have removed the field.
  if (now == fields.end()) return;
  const Ref<TextInput> next = now + 1 == fields.end() ? fields.front() : *(now + 1);
  next->BeginEditing();
  next->SelectAll();

  const Ref<engine::ScrollView> view = Get<engine::ScrollView>();
  const float place = Object().WorldPlacement().Undo(next->Object().WorldPosition()).y;
  const engine::Box seen = Object().GetRect().Area();
  engine::Rect& content = view->content->GetRect();
  const float hidden = std::max(content.Size().y - seen.height, 0.f);
  view->Stop();
  // Moves the content by the distance between the field and the view's middle, but not past either
  // end.
  content.SetAnchoredPosition(
      {content.AnchoredPosition().x,
       std::clamp(content.AnchoredPosition().y + seen.y + seen.height / 2 - place, 0.f, hidden)});
}
