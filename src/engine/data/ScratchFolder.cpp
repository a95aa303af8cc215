/*
 * Makes a folder of a unique name in the system's temporary directory, and deletes it with all its
 * content when the object goes.
 */
#include "engine/data/ScratchFolder.h"

#include <unistd.h>

#include <filesystem>
#include <stdexcept>
#include <system_error>

namespace fs = std::filesystem;

namespace engine {

ScratchFolder::ScratchFolder() : path_((fs::temp_directory_path() / "scratch-XXXXXX").string()) {
  // mkdtemp writes the final name over the X's, so path_ is right afterwards.
  if (!::mkdtemp(path_.data())) throw std::runtime_error("there is no place for files in " + path_);
}

ScratchFolder::~ScratchFolder() {
  // Takes the error, since a destructor must not throw.
  std::error_code none;
  fs::remove_all(path_, none);
}

}  // namespace engine
