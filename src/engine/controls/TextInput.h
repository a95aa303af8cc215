#pragma once

#include <boost/describe/enum.hpp>
#include <string>
#include <vector>

#include "engine/controls/Control.h"

namespace engine {

class Text;

enum class TextKind : std::uint8_t { Any, Integer, Decimal };
BOOST_DESCRIBE_ENUM(TextKind, Any, Integer, Decimal)

// A text that the player writes. A click begins the editing; Return, the back key or a press elsewhere ends it.
class TextInput : public Control {
 public:
  Event<std::string> changed;  // inside each edit, by the player or by code
  Event<std::string> ended;    // once for each editing

  Ref<Text> label;               // shows the text
  Ref<SceneObject> placeholder;  // shown while there is none
  TextKind kind = TextKind::Any;
  int limit = 0;  // in UTF-16 units, 0 for none

  const std::string& GetText() const { return text; }
  // The caret stays where it is, or at the end of a shorter text.
  void SetText(std::string value);

  bool IsEditing() const { return editing_; }
  void BeginEditing();
  void EndEditing();

  void TakeClick() override { BeginEditing(); }

  void Enabled() override;
  void Disabled() override;
  void Tick() override;
  void OnPointerClick(const PointerEvent& event) override;

  // For templates; code uses SetText.
  std::string text;

 private:
  void Listen();
  void Obey(Key key);
  void Insert(const std::string& letters);
  void Erase(int from, int to);
  void Change(std::string value, int caret);
  void Refresh();
  void ShowCaret();
  // Where the caret stands before each letter and behind the last, on the label.
  std::vector<Vec2> CaretPlaces() const;

  std::string composed_;  // letters of a syllable that is not finished
  int caret_ = 0;         // so many characters stand before it
  bool editing_ = false;
  int listening_ = 0;
  float blink_ = 0;
  Ref<SceneObject> bar_;
};
BOOST_DESCRIBE_STRUCT(TextInput, (Control), (changed, ended, label, placeholder, kind, limit, text))

}  // namespace engine
