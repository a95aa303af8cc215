#pragma once

#include <string>
#include <vector>

#include "engine/draw/Graphic.h"

namespace engine {

// How letters look. Sizes are in the text's own units.
struct TextStyle {
  float size = 32;
  Color color{0, 0, 0, 1};
  Color outline{0, 0, 0, 1};
  float stroke = 0;  // the outline's width
  float drop = 0;    // how far the outline falls below the letters
  int font = 0;      // a row of fonts: the game's own, or one that Letters::Add gave
};

enum class TextAlign : std::uint8_t { Left, Middle, Right };
enum class TextPlace : std::uint8_t { Top, Middle, Bottom };

// Words. On an object with a rectangle they wrap at its width and shrink until they fit into it and into their number
// of lines; elsewhere they stand on one line for each line break, round the object's place, 100 units to one of the
// world.
class Text : public Graphic {
 public:
  TextStyle style;
  TextAlign align = TextAlign::Middle;
  TextPlace place = TextPlace::Middle;
  int lines = 0;  // the most lines; 0 for any number
  bool wraps = true;
  bool hasMarkup = false;  // <color=#RRGGBB>, </color> and <sprite=name>; off where other people's words are shown

  const std::string& GetText() const { return text_; }
  void SetText(std::string text);

  // The size that the whole text takes when it may be so wide, in its own units; 0 for any width. Current at once.
  Vec2 PreferredSize(float width = 0) const;
  int LineCount() const;
  // Whether the font has letters for all of a text.
  static bool CanShow(std::string_view text);

  void Paint(Painter& painter, const Color& tint) override;

 private:
  std::string text_;
};

}  // namespace engine
