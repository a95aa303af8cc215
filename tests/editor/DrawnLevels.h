/*
 * Gives tests of the editor a temporary folder with three equal levels, and an editor that opens
 * the last level used. Assets writes the files and points Resources at them, so it has to exist
 * before an Editor is made. CopyLevels is for tests that work on the game's own levels instead.
 */
#pragma once

#include <filesystem>
#include <string>
#include <vector>

#include "editor/Brush.h"
#include "editor/OpenLevel.h"
#include "engine/data/Files.h"
#include "engine/data/Preferences.h"
#include "engine/data/Resources.h"
#include "tests/engine/data/TemporaryFolder.h"

// Three levels of a designer's, and the editor on them, seen by nobody.

inline constexpr const char* wall = R"(// A wall.
{
  "touchLimit": 20,
  "goals": { "BRICK": "all" },
  "rate": [1, 1, 0, 0, 0, 0], "easyRate": [1, 1, 0, 0, 0, 0],
  "legend": { "#": { "kind": "BRICK" }, "a": { "kind": "ACORN", "life": 8 } },
  "board": [
    "....",
    "##aa",
    "..aa"
  ]
}
)";

inline const Brush brick{.kind = Brush::Kind::Block, .block{+BlockType::BLOCKER, +BlockBlocker::BRICK, 0, 0}};

struct Assets : TemporaryFolder {
  Assets() {
    for (int stage = 0; stage < 3; ++stage) Write("levels/" + std::to_string(stage) + ".json", wall);
    engine::Resources::Open(Path());
    engine::Preferences::Open();
  }
  // Points Resources back at the real assets for the tests that follow, before the base class and
  // its folder go.
  ~Assets() { engine::Resources::Open("assets"); }
  std::string Read(const std::string& name) const {
    return engine::Files::Read(*this / ("levels/" + name)).value_or("");
  }
};

// The game's levels, without what somebody is drawing now.
inline void CopyLevels(const std::string& folder) {
  std::filesystem::copy("assets/levels", folder);
  for (const auto& file : std::filesystem::directory_iterator(folder))
    if (file.path().extension() == ".draft") std::filesystem::remove(file);
}

// A program that has just started.
struct Editor {
  Editor() { level.OpenLast(); }
  void Paint(const Brush& brush, std::vector<Point> cells) {
    // The cells belong to one stroke, which ends after the last of them.
    for (const Point cell : cells) level.Stroke([&](Data::LevelGameData& now) { brush.Paint(now, cell); });
    level.EndStroke();
  }

  // Declared first, so that a World exists when OpenLevel::Current() is asked.
  World world;
  OpenLevel& level = OpenLevel::Current();
};
