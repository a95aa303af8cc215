#pragma once

#include <cstddef>
#include <vector>

struct SDL_Renderer;
struct SDL_Texture;

namespace engine {

// The atlas pages as textures. A page comes from the disk when it is first shown, and leaves again when much has come
// since. On a small screen it comes in half or a quarter of its size: shown much smaller than it is, it would flicker.
class PageTextures {
 public:
  explicit PageTextures(SDL_Renderer* renderer) : renderer_(renderer) {}
  ~PageTextures() { Forget(); }
  PageTextures(const PageTextures&) = delete;

  // Begins a frame in which the screen has so many pixels for a unit of the interface.
  void BeginFrame(float unitPixels);
  SDL_Texture* Find(int page);

 private:
  struct Entry {
    SDL_Texture* texture = nullptr;
    std::size_t bytes = 0;
    int shown = 0;  // the last frame
  };
  SDL_Texture* Load(int page, std::size_t& bytes);
  void Forget();
  void MakeRoom();

  SDL_Renderer* renderer_;
  std::vector<Entry> entries_;
  std::size_t bytes_ = 0;
  int halvings_ = 0;
  int frame_ = 0;
};

}  // namespace engine
