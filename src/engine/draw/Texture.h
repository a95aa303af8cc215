#pragma once

#include <cstdint>

struct SDL_Renderer;
struct SDL_Texture;

namespace engine {

// Blue, green, red and opacity of a byte each, row by row from above.
struct Pixels {
  int width = 0, height = 0;
  const std::uint32_t* colors = nullptr;
};

// Pictures where the machine draws from.
class Texture {
 public:
  Texture(SDL_Renderer* renderer, int width, int height);
  ~Texture();
  Texture(const Texture&) = delete;

  SDL_Texture* Get() const { return texture_; }
  void Write(int x, int y, const Pixels& pixels);

 private:
  SDL_Texture* texture_;
  bool isOpenGl_;
};

// How many pixels an area may be long and high that the machine draws into, as far as it tells.
int LongestArea(SDL_Renderer* renderer);
// Whether it is no graphics card that draws.
bool IsProcessor(SDL_Renderer* renderer);

}  // namespace engine
