#include "ads/CloseGuard.h"

#include <utility>

#include "platform/TaskManager.h"

namespace promotion {

static constexpr float patience = 2;

void CloseGuard::Watch(std::function<void()> close) {
  close_ = std::move(close);
  ++show_;
  ApplicationEventHelper::AddListener(*this);
}

void CloseGuard::SetResolved() {
  close_ = nullptr;
  ApplicationEventHelper::RemoveListener(*this);
}

// The callback is taken out before it runs: it may begin the next show.
void CloseGuard::OnApplicationPause(bool paused) {
  if (paused) return;
  ApplicationEventHelper::RemoveListener(*this);
  TaskManager::DoSecondsAfter(
      [this, show = show_] {
        if (show != show_) return;
        if (const auto close = std::exchange(close_, nullptr)) close();
      },
      patience);
}

}  // namespace promotion
