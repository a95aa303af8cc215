#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/draw/Graphic.h"

namespace engine {

struct TextLayout;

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

// How a letter stands where its line did not put it: moved, in the text's own units, and turned round the beginning of
// its base line, in degrees.
struct LetterPose {
  Vec2 shift = {};
  float turn = 0;
};

// Words. On an object with a rectangle they wrap at its width and shrink until they fit into it and into their number
// of lines, unless told otherwise; elsewhere they stand on one line for each line break, round the object's place, 100
// units to one of the world.
class Text : public Graphic {
 public:
  Text();
  ~Text() override;

  TextStyle style;
  TextAlign align = TextAlign::Middle;
  TextPlace place = TextPlace::Middle;
  int lines = 0;  // the most lines; 0 for any number
  bool wraps = true;
  bool shrinks = true;
  // Obeys <color=#RRGGBB> or a colour's name, </color>, and <sprite=> with a name or number. Off where other people's
  // words are shown.
  bool hasMarkup = false;
  std::vector<LetterPose> poses;  // by the letters of the layout; those without one stand straight

  const std::string& GetText() const { return text_; }
  void SetText(std::string text);

  // The size that the whole text takes when it may be so wide, in its own units; 0 for any width. Current at once.
  Vec2 PreferredSize(float width = 0) const;
  int LineCount() const;
  // The pictures that <sprite=0>, <sprite=1> and so on mean.
  static void NumberPictures(std::vector<std::string> names);
  // Whether the font has letters for all of a text.
  static bool CanShow(std::string_view text);

  // Where the letters stand in such a box; 0 sets no bound. Worked out anew only when something of it changed.
  const TextLayout& LayoutFor(float width, float height) const;

  void Paint(Painter& painter, const Color& tint) override;

 private:
  const TextLayout& Measure(float width) const;

  std::string text_;
  mutable std::unique_ptr<TextLayout> layout_, measured_;
};

}  // namespace engine
