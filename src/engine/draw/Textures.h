#pragma once

#include <cstddef>
#include <cstdint>
#include <memory>
#include <unordered_map>
#include <vector>

#include "engine/draw/Sprite.h"
#include "engine/draw/TexturePage.h"

namespace engine {

// All that a frame's triangles show. Drawings and letters come onto a few pages when they are first seen: most of a
// frame is then some calls, and the start loads nothing that it does not show. Large drawings are textures of their
// own. What is shown much smaller than it was drawn comes in half, a quarter or an eighth of its size, or it would
// flicker.
class Textures {
 public:
  explicit Textures(SDL_Renderer* renderer);
  Textures(const Textures&) = delete;

  // A picture on its texture. Without a texture there is nothing to see.
  struct Spot {
    SDL_Texture* texture = nullptr;
    Box part;  // shares, from the upper left
    bool isOpaque = false;
  };
  struct LetterSpot : Spot {
    Vec2 place, size;  // pixels: the lower left corner from the pen, y upwards
  };

  void BeginFrame();
  // `density`: how many of the drawing's pixels come to one of the screen's.
  const Spot& Find(const Sprite& sprite, float density);
  // Makes a large drawing's texture, if it has none, in the size in which it was drawn. Tells whether it did.
  bool Prepare(const Sprite& sprite);
  const LetterSpot& Find(char32_t letter, int font, int pixels, float stroke);
  // Plain white, for what has only colours.
  const Spot& White();

  // How many pictures were written so far.
  std::size_t PicturesMade() const { return picturesMade_; }

  // Whether the pages ran full. They are then empty again, and what was found in this frame must be found anew.
  bool StartAnew();

 private:
  struct Known : LetterSpot {
    std::size_t pixels = 0;
    int shown = 0;  // the last frame
    std::unique_ptr<Texture> own;
  };
  const Known& Show(Known& known);
  void Clear();
  void PutOnPage(Known& known, const Pixels& picture, bool edges);
  void PutAlone(Known& known, const Pixels& picture);
  Pixels Halve(const Pixels& whole, int times);

  SDL_Renderer* renderer_;
  std::vector<std::unique_ptr<TexturePage>> pages_;
  std::unordered_map<std::uint64_t, Known> drawings_, letters_;  // on the page
  std::unordered_map<std::uint64_t, Known> alone_;
  std::size_t alonePixels_ = 0, picturesMade_ = 0;
  Known white_;
  PixelRoom room_;
  std::vector<std::uint32_t> colors_, halved_;
  int frame_ = 0;
  std::size_t shownPixels_ = 0;  // of the pages, in this frame
  bool isFirstPage_ = true, isFull_ = false, isAnew_ = false;
};

}  // namespace engine
