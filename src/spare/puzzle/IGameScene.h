#pragma once

#include <any>
#include <vector>

// A scene that the game enters with a parameter and leaves again.
class IGameScene {
 public:
  virtual void OnEnterScene(const std::vector<std::any>& param) = 0;
  virtual void OnLeaveScene() = 0;

 protected:
  ~IGameScene() = default;
};
