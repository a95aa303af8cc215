#pragma once

#include <memory>
#include <optional>
#include <string_view>

namespace engine {

// A folder that one program at a time works on, of all that ask for it. It is free again once the last of these is
// gone, or the program, however that ended; programs that it starts do not hold it. Whoever has it gets it again: he
// would wait for himself. Another thread is another program.
class FolderLock {
 public:
  // Waits for another program. A folder that is missing is nobody's.
  explicit FolderLock(std::string_view folder);
  // Nothing while another program has it.
  static std::optional<FolderLock> Try(std::string_view folder);

 private:
  class Held;
  static std::shared_ptr<const Held> Take(std::string_view folder, int wish);
  explicit FolderLock(std::shared_ptr<const Held> held) : held_(std::move(held)) {}

  std::shared_ptr<const Held> held_;
};

}  // namespace engine
