#pragma once

#include <gtest/gtest.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>
#include <string>

#include "engine/data/Resources.h"
#include "engine/ui/Classes.h"
#include "engine/ui/Templates.h"

// Templates that a test writes for itself, in the place of the game's.
class TemplateFolder {
 public:
  TemplateFolder() { std::filesystem::remove_all(path_); }
  ~TemplateFolder() {
    std::filesystem::remove_all(path_);
    engine::Templates::Open(engine::Resources::Folder());
  }

  // "Panel" is a template as others are, "kit/look" has its place.
  void Write(std::string name, const std::string& text) {
    if (name.find('/') == std::string::npos) name = "screens/" + name;
    const std::filesystem::path file = path_ + "/" + name + ".json";
    std::filesystem::create_directories(file.parent_path());
    std::ofstream(file) << text;
    engine::Templates::Open(path_);
  }

 private:
  std::string path_ = testing::TempDir() + testing::UnitTest::GetInstance()->current_test_info()->test_suite_name() +
                      "Templates" + std::to_string(getpid());  // tests of several work trees may run at the same time
};
