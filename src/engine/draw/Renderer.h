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
struct Sprite;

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

  // A hidden window is shown with its first picture: until then it would be empty.
  void Open(SDL_Window* window);
  // Draws where nobody sees it, for pictures and measurements. Makes the screen so large.
  void OpenUnseen(Vec2 pixels);
  void Close();
  bool IsOpen() const { return state_ != nullptr; }

  // One frame. Shows it unless told otherwise, or unless the window shows the same already.
  void Draw(bool present = true);
  // The window has lost its picture.
  void DrawAnew();
  // From now on the window shows what it shows, whatever becomes of the scene.
  void KeepPicture() { keepsPicture_ = true; }
  // Unpacks a large drawing before it is shown: the frame that shows it is then no longer than others. Small ones need
  // none of this. Tells whether it took any time.
  bool Prepare(const Sprite& sprite);
  // Waits until the machine has drawn all that it was given.
  void Finish();
  // Draws a frame that is not shown. Throws when nothing can be drawn.
  Picture Take();
  void Save(const std::string& file) { Take().Save(file); }

  struct Figures {
    int calls = 0, triangles = 0;
  };
  Figures LastFrame() const;
  // How many pictures the window has got so far.
  int PicturesShown() const { return picturesShown_; }

 private:
  class State;
  std::unique_ptr<State> state_;
  SDL_Window* unseen_ = nullptr;
  bool keepsPicture_ = false;
  int picturesShown_ = 0;
  Renderer();
  ~Renderer();
};

}  // namespace engine
