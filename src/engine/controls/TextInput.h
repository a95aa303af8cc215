#pragma once

#include <boost/describe/enum.hpp>
#include <string>
#include <utility>
#include <vector>

#include "engine/controls/Control.h"
#include "engine/core/Clock.h"

namespace engine {

class MeshView;
class Text;

enum class TextKind : std::uint8_t { Any, Integer, Decimal };
BOOST_DESCRIBE_ENUM(TextKind, Any, Integer, Decimal)

// A text that the player writes. A click begins the editing; the back key or a press elsewhere ends it, and Return, if
// nobody listens to `entered`. Letters keep their size: what has no room runs along with the caret, under the edge of
// the label's parent.
class TextInput : public Control, public IDrag {
 public:
  Event<std::string> changed;  // inside each edit, by the player or by code
  Event<std::string> ended;    // once for each editing
  Event<std::string> entered;  // Return; the field stays in use
  Event<std::string> refused;  // letters that the fonts lack, that do not suit, or that have no room

  Ref<Text> label;               // shows the text
  Ref<SceneObject> placeholder;  // shown while there is none
  Ref<SceneObject> sender;       // a button that sends the text: a press on it leaves the field in use
  TextKind kind = TextKind::Any;
  int limit = 0;  // in UTF-16 units, 0 for none

  const std::string& GetText() const { return text; }
  // Nor is a syllable being composed.
  bool IsEmpty() const { return text.empty() && composed_.empty(); }
  // The caret stays where it is, or at the end of a shorter text. In an empty field it comes to stand behind the text.
  void SetText(std::string value);
  // The same with the syllable that is still being composed.
  const std::string& FinishedText();
  // That, and the field is empty. It stays in use.
  std::string TakeText();

  // The field that is in use, or nothing.
  static Ref<TextInput> InUse();
  bool IsEditing() const { return editing_; }
  void BeginEditing();
  void EndEditing();
  void SelectAll();

  void TakeClick() override { BeginEditing(); }

  void Enabled() override;
  void Disabled() override;
  void Tick() override;
  void OnPointerClick(const PointerEvent& event) override;
  // Selects in the field that is in use. Otherwise the drag belongs to the views around it.
  void OnPossibleDrag(const PointerEvent& event) override;
  void OnBeginDrag(const PointerEvent& event) override;
  void OnDrag(const PointerEvent& event) override;
  void OnEndDrag(const PointerEvent& event) override;

  // For templates; code uses SetText.
  std::string text;

 private:
  // A place between two characters: so many bytes stand before it.
  struct Stop {
    std::size_t byte;
    Vec2 place;  // on the label, on the letters' line
  };

  void Listen();
  void Obey(const Input::Stroke& stroke);
  void MoveTo(std::size_t place, bool selects);
  void Insert(std::string_view letters);
  void Paste(std::string letters);
  void Erase(std::size_t from, std::size_t to);
  void EndComposing();
  void Change(std::string value, std::size_t caret);
  std::pair<std::size_t, std::size_t> Selected() const;
  bool IsFull(const std::string& value) const;

  void Refresh();
  void FindStops();
  const Stop& StopAt(std::size_t byte) const;
  std::size_t PlaceNear(Vec2 pixel) const;
  std::size_t LineEnd(bool atItsEnd) const;
  std::size_t OtherLine(float lines) const;
  void KeepCaretInView();
  void ShowCaret();
  void ShowMarks();
  MeshView& MakeMark(const char* name, SceneObject& parent);

  std::string composed_;                // letters of a syllable that is not finished; they stand at the caret
  std::size_t caret_ = 0, anchor_ = 0;  // what lies between them is selected
  bool editing_ = false, selecting_ = false;
  int listening_ = 0;
  float blink_ = 0;
  int clicks_ = 0;  // in quick succession
  Microseconds lastClick_ = 0;
  std::vector<Stop> stops_;  // of what is shown
  Box shownArea_;            // the label's, when they were found
  Ref<MeshView> bar_, marks_;
};
BOOST_DESCRIBE_STRUCT(TextInput, (Control),
                      (changed, ended, entered, refused, label, placeholder, sender, kind, limit, text))

}  // namespace engine
