#pragma once

#include <filesystem>
#include <fstream>

#include "engine/data/Files.h"
#include "engine/data/ScratchFolder.h"

// A folder for a test's files.
class TemporaryFolder : public engine::ScratchFolder {
 public:
  // Where files went into this one, the next test would make it anew.
  ~TemporaryFolder() {
    if (engine::Files::Folder().starts_with(Path())) engine::Files::SetFolder({});
  }

  std::string operator/(const std::string& name) const { return Path() + "/" + name; }
  void Write(const std::string& name, const std::string& content) const {
    std::filesystem::create_directories(std::filesystem::path(*this / name).parent_path());
    std::ofstream(*this / name) << content;
  }
};
