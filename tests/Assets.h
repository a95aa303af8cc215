#pragma once

#include <filesystem>

#include "engine/draw/Sprite.h"

// The game's drawings, for tests that run from the source folder. Once: templates keep what they found.
inline void OpenDrawings() {
  if (!engine::Sprites::All().empty()) return;
  const std::filesystem::path program = std::filesystem::read_symlink("/proc/self/exe").parent_path();
  for (std::filesystem::path folder = program; folder.has_relative_path(); folder = folder.parent_path())
    if (std::filesystem::exists(folder / "art/index")) return engine::Sprites::Open(folder / "art");
}
