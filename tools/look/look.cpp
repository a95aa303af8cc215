// Shows a template of the board at several moments, side by side, and so what moves and how.
//
//   look OUT.png SECONDS,SECONDS,... TEMPLATE[:CLIP]...
//
// Each template is a row. With a clip's name it begins by playing that, as an effect does.
#include <SDL.h>

#include <cstdio>
#include <sstream>
#include <string>
#include <vector>

#include "engine/core/World.h"
#include "engine/device/Device.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/Sprite.h"
#include "engine/ui/Templates.h"
#include "puzzle/views/BoardEffect.h"
#include "puzzle/views/Views.h"

static std::vector<std::string> Split(const std::string& text, char by) {
  std::vector<std::string> parts;
  std::istringstream stream(text);
  for (std::string part; std::getline(stream, part, by);) parts.push_back(part);
  return parts;
}

int main(int count, char** words) {
  if (count < 4) return std::fputs("look OUT.png SECONDS,... TEMPLATE[:CLIP]...\n", stderr), 2;
  const std::vector<std::string> times = Split(words[2], ',');
  const int rows = count - 3, columns = static_cast<int>(times.size());
  constexpr int cell = 260;          // pixels
  constexpr float cellUnits = 3.2f;  // and cells of the board in it
  const int width = columns * cell, height = rows * cell;

  SDL_setenv("SDL_VIDEODRIVER", "offscreen", 0);
  SDL_Init(SDL_INIT_VIDEO);
  SDL_Window* window = SDL_CreateWindow("look", 0, 0, width, height, SDL_WINDOW_HIDDEN | SDL_WINDOW_OPENGL);
  engine::World world;
  engine::Device::Current().facts.screenSize = {static_cast<float>(width), static_cast<float>(height)};
  engine::Sprites::Open(PAGES);
  engine::Renderer::Current().Open(window);
  engine::Templates::Open(ASSETS);
  RegisterViews();

  auto& camera = world.Make("camera").Add<engine::Camera>();
  camera.size = cellUnits * static_cast<float>(rows) / 2;
  camera.background = engine::Color::Hex(0x3A2F6B);

  // One copy for each moment; it begins so much earlier.
  constexpr float frame = 1.0f / 60;
  float longest = 0;
  for (const std::string& time : times) longest = std::max(longest, std::stof(time));
  struct Start {
    int row, column;
    float at;
  };
  std::vector<Start> starts;
  for (int row = 0; row < rows; ++row)
    for (int column = 0; column < columns; ++column)
      starts.push_back({row, column, longest - std::stof(times[static_cast<std::size_t>(column)])});
  for (float now = 0; now <= longest + frame / 2; now += frame) {
    for (Start& start : starts) {
      if (start.at > now + frame / 2 || start.at < 0) continue;
      start.at = -1;
      const std::vector<std::string> parts = Split(words[3 + start.row], ':');
      const auto object = engine::Templates::Make(parts[0]);
      if (!object) return 1;
      object->SetPosition({(static_cast<float>(start.column) - static_cast<float>(columns - 1) / 2) * cellUnits,
                           (static_cast<float>(rows - 1) / 2 - static_cast<float>(start.row)) * cellUnits, 0});
      if (const auto effect = object->Get<BoardEffect>(); effect && parts.size() > 1) effect->Begin(parts[1]);
    }
    world.Step(frame);
  }
  engine::Renderer::Current().Save(words[1]);
}
