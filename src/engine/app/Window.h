#pragma once

#include <cstdint>
#include <future>
#include <optional>
#include <string>
#include <vector>

#include "engine/controls/Input.h"

struct SDL_Window;
union SDL_Event;

namespace engine {

// The window on the desktop: it tells the engine what the player and the system do with it.
class Window {
 public:
  // Throws when there is no display.
  Window(const std::string& title, std::optional<Vec2> pixels);
  ~Window();
  Window(const Window&) = delete;

  // For whoever draws. Waits for the graphics driver, which loads beside the game from the start on: before the first
  // picture nothing else takes as long.
  SDL_Window* Handle();
  // As the desktop lists the window. Once there are drawings.
  void ShowIcon();

  // Hands on all that has happened; `wait` sleeps until something does.
  void Listen(bool wait = false);
  // Follows the game's wishes, and sleeps until the next frame is due.
  void EndFrame();

  // As if the player did it, through the system's own events. Pixels from the upper left corner.
  void PressMouse(Vec2 place);
  void MoveMouse(Vec2 place);
  void ReleaseMouse(Vec2 place);
  void PressKey(Key key, bool down);
  void TurnWheel(Vec2 steps);
  void Type(const std::string& text);

 private:
  void PushMouse(std::uint32_t type, Vec2 place);
  void Hear(const SDL_Event& event);
  void ServeTyping(const Input& input);
  void Measure();
  Vec2 FromWindow(int x, int y) const;
  int FingerOf(std::int64_t id, bool isNew);

  SDL_Window* window_;
  std::future<void> driver_;
  Vec2 pixels_;
  float pixelsPerPoint_ = 1;
  bool fullScreen_ = false;
  int typing_ = 0;
  Box caret_;
  std::vector<std::int64_t> fingers_;  // the system's number of each touch from 1 on, or none
  double due_ = 0;
};

}  // namespace engine
