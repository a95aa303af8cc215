#pragma once

#include "player/JsonFileSystem.h"

// For tools that run beside the project: the data set's texts come from its folder, as they stand there at that moment.
class StandaloneJsonFileSystem : public ResourceFileSystem {
 public:
  // The project's folder, and the data set's within its texts.
  explicit StandaloneJsonFileSystem(const std::string& project, const std::string& subPath = {});

  std::string Read(std::string_view name) override;

 private:
  std::string folder_;
};
