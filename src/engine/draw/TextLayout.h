#pragma once

#include <optional>
#include <string_view>
#include <vector>

#include "engine/draw/Sprite.h"
#include "engine/draw/Text.h"

namespace engine {

// A letter or a small picture within a text, and where its pen stands: units from the text box's lower left corner.
struct PlacedLetter {
  char32_t letter = 0;
  const Sprite* sprite = nullptr;
  std::optional<Color> color;  // set by markup
  Vec2 pen;
};

// What decides where a text's letters stand.
struct TextRules {
  float width = 0, height = 0;
  float size = 0, stroke = 0;
  int font = 0, lines = 0;
  TextAlign align = TextAlign::Middle;
  TextPlace place = TextPlace::Middle;
  bool wraps = true, shrinks = true, hasMarkup = false;

  static TextRules Of(const Text& how, float width, float height);
  friend bool operator==(const TextRules&, const TextRules&) = default;
};

struct TextLayout {
  TextRules rules;
  std::vector<PlacedLetter> letters;
  float size = 0;  // of the letters, after shrinking
  int lines = 0;
  Vec2 room;  // that the lines take

  // Wraps and shrinks a text until it fits. A width or height of 0 sets no bound.
  static TextLayout Of(std::string_view text, const Text& how, float width, float height);
};

}  // namespace engine
