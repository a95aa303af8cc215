#pragma once

#include <boost/describe.hpp>
#include <string>
#include <utility>
#include <vector>

#include "engine/data/Json.h"
#include "engine/draw/Text.h"
#include "foundation/Host.h"
#include "ui/widgets/Choice.h"
#include "ui/widgets/Slider.h"

namespace engine {
class TextInput;
class Toggle;
}  // namespace engine

// The numbers that a value may have.
struct FormBounds {
  double least = INT32_MIN, most = INT32_MAX;
};
// What numbers are called.
using FormNames = std::vector<std::pair<std::string, int>>;

// A line of a form: what the value is called, and the controls that it needs. It follows the value, except while the
// player uses one of them, and an edit counts when the player is done with it.
class FormLine : public Component {
 public:
  Event<const engine::Json&> edited;
  Event<> folded, added, removed;  // the buttons of headings

  void Say(const std::string& words) { label->SetText(words); }
  void Show(const engine::Json& value);
  void SetBounds(FormBounds bounds);
  void SetNames(const FormNames& names);
  void SetFolded(bool isFolded);
  bool IsInUse() const;

  void Created() override;

 private:
  void ShowValue();
  void Edit(engine::Json value);
  void OnTyped(std::string text);
  void OnFold() { folded(); }
  void OnAdd() { added(); }
  void OnRemove() { removed(); }

  engine::Json value_;
  std::string shown_;  // by the field
  FormBounds bounds_;
  FormNames names_;
  Ref<engine::TextInput> field_;
  Ref<engine::Toggle> toggle_;
  Ref<Slider> slider_;
  Ref<Choice> choice_;
  Ref<engine::Text> label;
  BOOST_DESCRIBE_CLASS(FormLine, (), (), (), (label, OnFold, OnAdd, OnRemove))
};
