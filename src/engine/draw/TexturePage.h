#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "engine/core/Math.h"
#include "engine/draw/Texture.h"

namespace engine {

// One texture for many small pictures.
class TexturePage {
 public:
  TexturePage(SDL_Renderer* renderer, int size);

  SDL_Texture* Get() const { return texture_.Get(); }
  // Where the picture stands, as shares from the upper left; nothing when there is no room. With `edges`, its outermost
  // pixels go on round it: one that fills a box up to its edge then does not fade there.
  std::optional<Box> Add(const Pixels& picture, bool edges);
  // Gives all room free.
  void Clear() { shelves_.clear(); }

 private:
  // Pictures of about one height stand side by side.
  struct Shelf {
    int y, height, end;
  };
  Shelf* FindShelf(int width, int height);

  Texture texture_;
  int size_;
  std::vector<Shelf> shelves_;
  std::vector<std::uint32_t> framed_;
};

}  // namespace engine
