/*
 * Reads and writes whole files in binary mode, and reports a failure by throwing.
 */
#include "foundation/SettingsAsset.h"

#include <filesystem>
#include <fstream>
#include <sstream>

namespace settings {

void Write(const std::string& path, const std::string& text) {
  std::filesystem::create_directories(std::filesystem::path(path).parent_path());
  // The text goes into a neighbouring file that is then renamed over the target, so a failed write
  // leaves the old content standing.
  const std::string fresh = path + ".new";
  std::ofstream file(fresh, std::ios::binary);
  file.exceptions(std::ios::failbit | std::ios::badbit);
  file << text;
  file.close();
  std::filesystem::rename(fresh, path);
}

std::string Read(const std::string& path) {
  std::ifstream file(path, std::ios::binary);
  if (!file) throw std::runtime_error(path + " cannot be read");
  return (std::ostringstream() << file.rdbuf()).str();
}

}  // namespace settings
