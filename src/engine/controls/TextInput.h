#pragma once

#include <string>

#include "engine/controls/Control.h"

namespace engine {

class Text;

enum class TextKind : std::uint8_t { Any, Integer, Decimal };

// A line of text that the player writes. A click begins the editing; Return, the back key or a press elsewhere ends it.
class TextInput : public Control {
 public:
  Event<std::string> changed;  // at each edit, by the player or by code
  Event<std::string> ended;    // once for each editing

  Ref<Text> label;        // shows the text
  Ref<Text> placeholder;  // shown while there is none
  TextKind kind = TextKind::Any;
  int limit = 0;  // in UTF-16 units, 0 for none

  const std::string& GetText() const { return text; }
  // The caret stays where it is, or at the end of a shorter text.
  void SetText(std::string value);

  bool IsEditing() const { return editing_; }
  void BeginEditing();
  void EndEditing();

  void TakeClick() override { BeginEditing(); }

  void Disabled() override;
  void Tick() override;

  // For templates; code uses SetText.
  std::string text;

 private:
  void Insert(const std::string& letters);
  void Erase(std::size_t from, std::size_t to);
  void Change(std::string value, std::size_t caret);
  void Refresh();

  std::string composed_;   // letters of a syllable that is not finished
  std::size_t caret_ = 0;  // a byte of the text
  bool editing_ = false;
};

}  // namespace engine
