#pragma once

#include "foundation/Host.h"

namespace engine {
class Control;
}

// While a press waits for its answer, the button pales, and a spinner turns in place of its words:
//   const BusyButton busy(btnJoin);
//   const auto joined = co_await race.Join();
class BusyButton {
 public:
  explicit BusyButton(const Ref<SceneObject>& button);
  ~BusyButton();
  BusyButton(const BusyButton&) = delete;

 private:
  Ref<engine::Control> button_;
  Ref<SceneObject> spinner_;
};
