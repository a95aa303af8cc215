#pragma once

#include <memory>
#include <string>

#include "engine/core/Event.h"

namespace engine {

// A scene on its way in. Copies mean the same load.
class SceneLoad {
 public:
  struct State {
    std::string name;
    float progress = 0;
    bool held = false, done = false;
    int begun = 0;
    Event<> onDone;
  };
  explicit SceneLoad(std::shared_ptr<State> state) : state_(std::move(state)) {}

  // While it is held, the old scene runs on and the progress stops at 0.9.
  void Hold() const { state_->held = true; }
  void Release() const { state_->held = false; }
  float Progress() const { return state_->progress; }
  bool IsDone() const { return state_->done; }
  // Once, when the new scene's objects stand.
  Event<>& OnDone() const { return state_->onDone; }

 private:
  std::shared_ptr<State> state_;
};

}  // namespace engine
