#pragma once

#include <cstdint>
#include <unordered_map>
#include <vector>

#include "engine/core/Math.h"

struct SDL_Renderer;
struct SDL_Texture;

namespace engine {

// A page for the letters on the screen, each drawn once for each size and outline in which it stands there.
class LetterPage {
 public:
  static constexpr int size = 2048;

  explicit LetterPage(SDL_Renderer* renderer);
  ~LetterPage();
  LetterPage(const LetterPage&) = delete;

  struct Entry {
    int x = 0, y = 0, width = 0, height = 0;  // on the page; nothing for a blank
    Vec2 place;                               // of its lower left corner from the pen, in pixels, y upwards
  };
  // One that finds no room is blank.
  const Entry& Find(char32_t letter, int font, int pixels, float stroke);

  // Once a frame, when all letters are known: empties a page on which one found no room, and says so. What was drawn
  // with it must then be drawn again.
  bool StartsAnew();
  SDL_Texture* Texture() const { return texture_; }
  // Brings the new letters to the texture. Before the frame that shows them.
  void Upload();

 private:
  // Letters of about one height stand side by side.
  struct Shelf {
    int y, height, end;
  };
  bool FindRoom(Entry& entry);

  SDL_Texture* texture_;
  std::vector<std::uint8_t> coverage_;
  std::vector<std::uint32_t> upload_;
  std::unordered_map<std::uint64_t, Entry> entries_;
  std::vector<Shelf> shelves_;
  int left_ = size, top_ = size, right_ = 0, bottom_ = 0;  // what the texture does not show yet
  bool isFull_ = false;
};

}  // namespace engine
