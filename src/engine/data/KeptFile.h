#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "engine/data/Files.h"

namespace engine {

// A key or another short text of known length, whose loss would cost the player dearly. It lies in two files, each with
// a check: a wrong byte in one, or the loss of it, does no harm.
class KeptFile {
 public:
  KeptFile(std::string_view path, std::size_t size, FileReaders readers = FileReaders::Anybody);

  bool Exists() const;
  // Mends the other file, too. Nothing when both are missing or damaged; throws when neither can be read.
  std::optional<std::string> Read() const;
  void Write(std::string_view text) const;

 private:
  const std::string paths_[2];
  const std::size_t size_;
  const FileReaders readers_;
};

}  // namespace engine
