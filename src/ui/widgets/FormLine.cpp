/*
 * Joins one value to whichever controls the line's template holds. Show stores the value and
 * passes it to the controls unless one is in use. What the player does ends in Edit, which drops
 * what changes nothing and otherwise raises `edited`. The stored value is not touched there: the
 * listener is expected to bring the new one back through Show.
 */
#include "ui/widgets/FormLine.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>

#include "engine/controls/TextInput.h"
#include "engine/controls/Toggle.h"
#include "engine/data/Text.h"

using engine::Json;

namespace {

template <class T>
Ref<T> Below(const SceneObject& object) {
  // An empty Ref tells that the template lacks this control, which the other methods test.
  const std::vector<Ref<T>> all = object.GetBelow<T>(true);
  return all.empty() ? Ref<T>() : all.front();
}

// What could have a fraction shows one. A text stands on one line, with a sign for each line break; whoever types one
// can write it as in a file.
constexpr std::string_view lineBreak = "↵", typedBreak = "\\n";
std::string TextOf(const Json& value) {
  if (value.IsText()) return engine::Replaced(value.AsText(), "\n", lineBreak);
  std::string text = value.IsNull() ? "" : value.AsText();
  // A whole number of a fractional kind reads "3.0", not "3".
  if (value.IsNumber() && !value.IsInteger() && text.find('.') == std::string::npos) text += ".0";
  return text;
}

}  // namespace

void FormLine::Created() {
  field_ = Below<engine::TextInput>(Object());
  toggle_ = Below<engine::Toggle>(Object());
  slider_ = Below<Slider>(Object());
  choice_ = Below<Choice>(Object());
  if (field_) field_->ended.Add(Ref(this), &FormLine::OnTyped);
  if (toggle_) toggle_->changed.Add(Ref(this), std::function<void(bool)>([this](bool isOn) { Edit(isOn); }));
  if (slider_) {
    const auto whole = [](float value) { return static_cast<int>(value); };
    // Dragging only rewrites the field; the edit waits for the release. A line with a slider
    // therefore needs a field as well.
    slider_->changed.Add(Ref(this), std::function<void(float)>(
                                        [=, this](float value) { field_->SetText(std::to_string(whole(value))); }));
    slider_->ended.Add(Ref(this), std::function<void(float)>([=, this](float value) { Edit(whole(value)); }));
  }
  if (choice_)
    choice_->changed.Add(Ref(this), std::function<void(int)>([this](int index) {
                           // The choice reports a position, the record wants the number: with
                           // {"Up", 5} and {"Down", 7}, index 1 sends 7.
                           Edit(names_.at(static_cast<std::size_t>(index)).second);
                         }));
}

void FormLine::Show(const Json& value) {
  value_ = value;
  if (!IsInUse()) ShowValue();
}

void FormLine::ShowValue() {
  if (toggle_) toggle_->SetOn(value_.AsBool());
  if (slider_) slider_->SetValue(static_cast<float>(value_.AsNumber()));
  if (choice_) {
    const auto named = std::ranges::find(names_, value_.AsInteger(), &FormNames::value_type::second);
    // A number without a name gives the count of names, one past the last option.
    choice_->Select(static_cast<int>(named - names_.begin()));
  }
  if (!field_) return;
  if (value_.IsNumber()) field_->kind = value_.IsInteger() ? engine::TextKind::Integer : engine::TextKind::Decimal;
  shown_ = slider_ ? std::to_string(static_cast<int>(value_.AsNumber())) : TextOf(value_);
  field_->SetText(shown_);
}

void FormLine::SetBounds(FormBounds bounds) {
  bounds_ = bounds;
  if (slider_) slider_->SetBounds(static_cast<float>(bounds.least), static_cast<float>(bounds.most));
}

void FormLine::SetNames(const FormNames& names) {
  names_ = names;
  std::vector<std::string> words;
  for (const auto& [word, number] : names) words.push_back(word);
  choice_->SetOptions(std::move(words));
}

void FormLine::SetFolded(bool isFolded) { Object().Find("Arrow")->SetAngle(isFolded ? 90 : 0); }

bool FormLine::IsInUse() const { return (field_ && field_->IsEditing()) || (slider_ && slider_->IsHeld()); }

void FormLine::Edit(Json value) {
  // Numbers are compared by amount, so 3 and 3.0 are no edit.
  const bool isSame = value.IsNumber() ? value.AsNumber() == value_.AsNumber() : value == value_;
  if (isSame) return ShowValue();
  edited(value);
  if (!IsInUse()) ShowValue();  // also when it was refused
}

// An emptied text comes back, and so does the number where none was written.
void FormLine::OnTyped(std::string text) {
  // Text left as shown is no edit either: a slider's 3.7 stands in the field as "3" and must not
  // be cut to that.
  if (text.empty() || text == shown_) return ShowValue();
  if (value_.IsText()) return Edit(engine::Replaced(engine::Replaced(text, lineBreak, "\n"), typedBreak, "\n"));
  char* end = nullptr;
  const double number = std::strtod(text.c_str(), &end);
  // Nothing at the start was a number. "12abc" passes as 12.
  if (end == text.c_str()) return ShowValue();
  // Limited before the cast, so a huge entry is brought into bounds first: with 0 to 10, 25
  // becomes 10. The bounds must be in order.
  const double near = std::clamp(number, bounds_.least, bounds_.most);
  Edit(value_.IsInteger() ? Json(static_cast<std::int64_t>(near)) : Json(static_cast<float>(near)));
}
