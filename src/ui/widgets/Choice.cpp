/*
 * Shows the selected name in a label and lets a tap pick another from a ChoiceList. Select changes
 * the number and the label silently; a pick from the list also raises changed.
 */
#include "ui/widgets/Choice.h"

#include "ui/widgets/ChoiceList.h"

void Choice::Select(int index) {
  selected = index;
  // A number outside the options, such as -1, is kept but shown as empty text, so a later
  // SetOptions can give it a name.
  const bool isNamed = index >= 0 && static_cast<std::size_t>(index) < options.size();
  label->SetText(isNamed ? options[static_cast<std::size_t>(index)] : "");
}

void Choice::SetOptions(std::vector<std::string> names) {
  options = std::move(names);
  Select(selected);
}

bool Choice::IsOpen() const { return bool(list_); }

void Choice::TakeClick() {
  list_ = ChoiceList::Open(Object(), options, selected, [self = Ref(this)](int index) {
    if (!self || index == self->selected) return;
    self->Select(index);
    self->changed(index);
  });
}

void Choice::Enabled() {
  Control::Enabled();
  Select(selected);
}

void Choice::Disabled() {
  // The list hangs under the outermost canvas, not under this field, so it must be closed by hand.
  if (list_) list_->Close();
  Control::Disabled();
}
