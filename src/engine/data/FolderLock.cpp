#include "engine/data/FolderLock.h"

#include <fcntl.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

#include <cerrno>
#include <filesystem>
#include <map>
#include <utility>

#include "engine/data/Files.h"

namespace engine {

// The lock is on the folder itself, so that it needs no file there and works where nobody can write.
class FolderLock::Held {
 public:
  explicit Held(std::string_view folder)
      : file_(::open((std::filesystem::path(Files::Folder()) / folder).c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC)) {}
  ~Held() {
    if (file_ >= 0) ::close(file_);
  }
  Held(const Held&) = delete;

  // False while another program has it. What cannot be locked is everybody's.
  bool Lock(int wish) const {
    while (::flock(file_, wish) != 0)
      if (errno != EINTR) return errno != EWOULDBLOCK;
    return true;
  }

  // The same for all names of a folder.
  std::pair<dev_t, ino_t> Place() const {
    struct stat facts{};
    ::fstat(file_, &facts);
    return {facts.st_dev, facts.st_ino};
  }

 private:
  int file_;
};

std::shared_ptr<const FolderLock::Held> FolderLock::Take(std::string_view folder, int wish) {
  static thread_local std::map<std::pair<dev_t, ino_t>, std::weak_ptr<const Held>> all;
  const auto wanted = std::make_shared<const Held>(folder);
  std::weak_ptr<const Held>& known = all[wanted->Place()];
  if (auto held = known.lock()) return held;
  if (!wanted->Lock(wish)) return {};
  known = wanted;
  return wanted;
}

FolderLock::FolderLock(std::string_view folder) : held_(Take(folder, LOCK_EX)) {}

std::optional<FolderLock> FolderLock::Try(std::string_view folder) {
  auto held = Take(folder, LOCK_EX | LOCK_NB);
  return held ? std::optional(FolderLock(std::move(held))) : std::nullopt;
}

}  // namespace engine
