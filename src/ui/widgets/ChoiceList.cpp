/*
 * Builds the list that a field opens and reports the name picked. The order in Open matters: the
 * list is made, Fill copies a line for each name, and StandBeside then measures the filled list
 * and places it. A pick calls chosen_ with its index and closes the list. While the list is there,
 * Listen keeps the keys from the game, and Back closes it.
 */
#include "ui/widgets/ChoiceList.h"

#include <algorithm>

#include "engine/controls/Button.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/Text.h"
#include "engine/ui/LayoutBox.h"
#include "engine/ui/Templates.h"

Ref<ChoiceList> ChoiceList::Open(const SceneObject& field, const std::vector<std::string>& names, int selected,
                                 std::function<void(int)> chosen) {
  Ref<SceneObject> outermost;
  // The walk does not stop at the first canvas: the last one found is the outermost, so the list
  // is not confined to a panel around the field.
  for (Ref<SceneObject> around = field.Parent(); around; around = around->Parent())
    if (around->Get<engine::Canvas>()) outermost = around;
  const Ref<ChoiceList> list = engine::Templates::Make("ChoiceList", outermost)->Get<ChoiceList>();
  list->chosen_ = std::move(chosen);
  list->Fill(names, selected);
  list->StandBeside(field, selected);
  return list;
}

void ChoiceList::Fill(const std::vector<std::string>& words, int selected) {
  for (std::size_t i = 0; i < words.size(); ++i) {
    const Ref<SceneObject> line = engine::Templates::Copy(*row, row->Parent());
    line->Find("Label")->Get<engine::Text>()->SetText(words[i]);
    const int index = static_cast<int>(i);
    line->Find("Chosen")->SetActive(index == selected);
    line->Get<engine::Button>()->click.Add(Ref(this), std::function<void()>([this, index] {
                                             // Close comes last, since it gives up the object that
                                             // holds chosen_.
                                             chosen_(index);
                                             Close();
                                           }));
  }
}

// Below the field, or above it where only that has room for all. The selected name is in view.
void ChoiceList::StandBeside(const SceneObject& field, int selected) {
  constexpr float margin = 16;
  // The new lines need a layout before the content's height is read below.
  engine::Layout::Run(Object());
  const engine::Box screen = Object().GetRect().Area();
  const engine::Placement toWorld = Object().WorldPlacement();
  const auto corners = field.GetRect().WorldCorners();
  // Undo brings the field's lower left and upper right corners into this object's own space, where
  // the screen's box is given too.
  const Vec2 low = toWorld.Undo(corners[0]).XY(), high = toWorld.Undo(corners[2]).XY();
  const float below = low.y - screen.y - margin, above = screen.y + screen.height - high.y - margin;

  engine::Rect& rect = panel->GetRect();
  // The frame is what the panel adds around the names: a panel 300 high with names 260 high gives
  // 40.
  const float length = names->content->GetRect().Size().y, frame = rect.Size().y - names->Object().GetRect().Size().y;
  // Down wins when all fits there, or when there is no less room than above: 400 needed, with 250
  // below and 200 above, opens down and is cut to 250.
  const bool opensDown = below >= std::min(length + frame, above);
  rect.SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
  // The pivot lies on the edge that touches the field, so the panel extends away from it.
  rect.SetPivot({0, opensDown ? 1.f : 0.f});
  rect.SetSize({high.x - low.x, std::min(length + frame, opensDown ? below : above)});
  rect.SetAnchoredPosition({low.x, opensDown ? low.y : high.y});
  // Run again because the height of the names, read next, may follow the panel's new size.
  engine::Layout::Run(Object());

  const float hidden = length - names->Object().GetRect().Size().y, line = row->GetRect().Size().y;
  // Scrolls only if something is hidden, leaving two lines above the selected one: index 6 with
  // lines of 50 gives 200, or hidden if that is less. An index of -1 gives 0.
  if (hidden > 0)
    names->content->GetRect().SetAnchoredPosition(
        {0, std::clamp((static_cast<float>(selected) - 2) * line, 0.f, hidden)});
}

void ChoiceList::Close() { World::Current().Destroy(Object()); }

void ChoiceList::Created() { World::Current().arrives.Add(Ref(this), &ChoiceList::Listen); }

// Before the game's frame, which is not meant.
void ChoiceList::Listen() {
  engine::Input& input = engine::Input::Current();
  // Back is read before the loop, which takes every key, Back included.
  if (input.WentUp(engine::Key::Back)) Close();
  for (std::size_t key = 0; key < engine::keyCount; ++key) input.Take(static_cast<engine::Key>(key));
}
