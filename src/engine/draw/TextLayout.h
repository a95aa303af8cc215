#pragma once

#include <string_view>
#include <vector>

#include "engine/draw/Sprite.h"
#include "engine/draw/Text.h"

namespace engine {

// A letter or a small picture within a text, and where its pen stands: units from the text box's lower left corner.
struct PlacedLetter {
  char32_t letter = 0;
  const Sprite* sprite = nullptr;
  const Color* color = nullptr;  // set by markup
  Vec2 pen;
};

struct TextLayout {
  std::vector<PlacedLetter> letters;
  float size = 0;  // of the letters, after shrinking
  int lines = 0;
  Vec2 room;  // that the lines take

  // Wraps and shrinks a text until it fits. A width or height of 0 sets no bound.
  static TextLayout Of(std::string_view text, const Text& how, float width, float height);

 private:
  std::vector<Color> colors_;
};

}  // namespace engine
