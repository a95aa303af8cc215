#pragma once

#include "foundation/Host.h"
#include "platform/ApplicationEventHelper.h"

namespace promotion {

// Ends a show whose end is never told: two seconds after the player is back it counts as an ordinary one.
class CloseGuard : public IApplicationEventListener {
 public:
  // Watches one show at a time.
  void Watch(std::function<void()> close);
  // The end was told.
  void SetResolved();

  void OnApplicationPause(bool paused) override;

 private:
  std::function<void()> close_;
  int show_ = 0;  // their number
};

}  // namespace promotion
