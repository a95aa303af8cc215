#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/core/Math.h"
#include "engine/core/Scene.h"

namespace engine {

class Text;

// A card in front of everything that the game draws: words from top to bottom, then a row of buttons. It needs neither
// a scene nor the game's drawings.
class PaperCard {
 public:
  // Of all cards; a game may give them its own.
  struct Look {
    Color paper = Color::Hex(0xFFFFFF), accent = Color::Hex(0x2E7D4F), quiet = Color::Hex(0xECE8EE), close = quiet;
    Color rim{}, side{};   // of a thick card
    bool isThick = false;  // card and buttons have outlines and stand out
  };
  static Look& CurrentLook();
  static constexpr Color ink = Color::Hex(0x3B1F4A), pale = Color::Hex(0x7A4E6E);

  // Touches reach nothing behind it. `order` is its place among such cards.
  PaperCard(const char* name, int order, float darkness);

  Text& Add(const char* name, const std::string& words, float size, Color color = ink);
  // From left to right; one of them is meant.
  void AddButton(const char* name, const std::string& words, bool isMeant, std::function<void()> onClick);
  // In the upper right corner.
  void AddCross(std::function<void()> onClick);
  // Gives everything its place and the card its height.
  void Finish();

  SceneObject& Root() { return root_; }

  // One line of words on a sheet at the bottom of the screen.
  static SceneObject& MakeStrip(const char* name, int order, const std::string& words, float height = 100,
                                bool isAtTop = false);
  // A box with its middle at a place of its parent, which takes touches.
  static SceneObject& AddBox(SceneObject& parent, const char* name, Vec2 middle, Vec2 size, Color color, float radius);

 private:
  SceneObject& root_;
  SceneObject& card_;
  std::vector<Text*> words_;
  std::vector<SceneObject*> buttons_;
};

}  // namespace engine
