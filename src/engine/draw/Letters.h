#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Math.h"

namespace engine {

// The fonts that the asset "fonts" lists: a first one, and others behind it for letters that it lacks. Texts may name
// another such row by its number. Measures are shares of the letters' size, so that a text takes the same room on every
// screen.
class Letters {
 public:
  // Another row beside the game's own; gives its number. Fonts of the game need no folder before their names.
  static int Add(std::vector<std::string> names);

  static bool Has(char32_t letter, int font = 0);
  static float Advance(char32_t letter, int font = 0);
  static float Kerning(char32_t left, char32_t right, int font = 0);
  // From a line's top to its baseline, and from line to line.
  static float Ascent(int font = 0);
  static float LineHeight(int font = 0);

  // A letter's picture: coverage from 0 to 255, row by row from above. `place` is its lower left corner from the pen,
  // in pixels, y upwards.
  struct Picture {
    int width = 0, height = 0;
    Vec2 place;
    std::vector<std::uint8_t> coverage;
  };
  // With a stroke it is the letter together with its outline, which is that wide.
  static Picture Draw(char32_t letter, int pixels, float stroke, int font = 0);
};

// A text's characters. What is not UTF-8 comes out as the replacement character.
std::u32string Decode(std::string_view text);

}  // namespace engine
