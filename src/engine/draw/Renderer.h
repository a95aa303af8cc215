#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/core/Math.h"

struct SDL_Window;

namespace engine {

class Painter;

// A picture in memory. Blue, green, red and opacity of a byte each, row by row from above.
struct Picture {
  int width = 0, height = 0;
  std::vector<std::uint32_t> colors;

  // As a PNG. Throws when it cannot be written.
  void Save(const std::string& file) const;
};

// Puts the scene on the screen. Until it is opened, nothing is drawn and nothing costs time.
class Renderer {
 public:
  static Renderer& Current();

  void Open(SDL_Window* window);
  // Draws where nobody sees it, for pictures and measurements. Makes the screen so large.
  void OpenUnseen(Vec2 pixels);
  void Close();
  bool IsOpen() const { return state_ != nullptr; }

  // One frame. Shows it unless told otherwise.
  void Draw(bool present = true);
  // From now on the window shows what it shows, whatever becomes of the scene.
  void KeepPicture() { keepsPicture_ = true; }
  // Waits until the machine has drawn all that it was given.
  void Finish();
  // Draws a frame that is not shown. Throws when nothing can be drawn.
  Picture Take();
  void Save(const std::string& file) { Take().Save(file); }

  struct Figures {
    int calls = 0, triangles = 0;
  };
  Figures LastFrame() const;

 private:
  class State;
  std::unique_ptr<State> state_;
  SDL_Window* unseen_ = nullptr;
  bool keepsPicture_ = false;
  Renderer();
  ~Renderer();
};

}  // namespace engine
