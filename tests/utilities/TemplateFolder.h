/*
 * Writes small board templates into a folder of its own, opens it for the template system and
 * deletes it at the end.
 */
#pragma once

#include <filesystem>
#include <fstream>
#include <string>

#include "engine/data/Codecs.h"
#include "engine/ui/Templates.h"

// Bare templates for a test, in place of the game's own.
class TemplateFolder {
 public:
  explicit TemplateFolder(std::initializer_list<const char*> names) {
    std::filesystem::create_directories(path_ + "/board");
    for (const char* name : names) std::ofstream(path_ + "/board/" + name + ".json") << R"({ "world": true })";
    engine::Templates::Open(path_);
  }
  ~TemplateFolder() { std::filesystem::remove_all(path_); }

 private:
  // Set before the constructor's body, which builds on it.
  const std::string path_ = std::filesystem::temp_directory_path() / engine::NewGuid();
};
