#pragma once

#include <functional>
#include <string>

namespace engine {

struct UpdateAnswer {
  int error = 0;  // 0 for success
  int versionCode = 0;
  std::string text;
};

// The store's word on newer versions of this program.
class UpdateService {
 public:
  virtual ~UpdateService() = default;
  virtual void Ask(std::function<void(const UpdateAnswer&)> onAnswer) = 0;
  // An immediate update covers the screen, a flexible one runs beside the game.
  virtual void Begin(bool isImmediate, std::function<void(const UpdateAnswer&)> onEnd) = 0;
};

}  // namespace engine
