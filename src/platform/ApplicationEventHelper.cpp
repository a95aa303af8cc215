/*
 * Passes focus, pause and quit from the engine's life cycle to the listeners, lowest callbackOrder
 * first. The Hub belongs to the current World and subscribes in its constructor, while AddListener
 * and RemoveListener maintain its sorted list. That list holds weak references, so it keeps no
 * listener alive.
 */
#include "platform/ApplicationEventHelper.h"

#include <algorithm>
#include <vector>

#include "engine/device/LifeCycle.h"
#include "foundation/Host.h"

using engine::LifeCycle;

namespace platform {

struct ApplicationEventHelper::Hub {
  std::vector<std::weak_ptr<IApplicationEventListener>> listeners;  // in the order in which they hear

  Hub() {
    LifeCycle& life = LifeCycle::Current();
    life.focusChanged.Add([this](bool focused) { Tell(&IApplicationEventListener::OnApplicationFocus, focused); });
    life.pauseChanged.Add([this](bool paused) { Tell(&IApplicationEventListener::OnApplicationPause, paused); });
    life.quitting.Add([this] { Tell(&IApplicationEventListener::OnApplicationQuit); });
  }

  // Who joins or leaves meanwhile counts from the next event.
  template <class... Flag>
  void Tell(void (IApplicationEventListener::*operation)(Flag...), Flag... flag) {
    // Walks a copy, since a listener may change the list while it is being told. Each is locked
    // only at its turn, so one that died earlier in the same event is passed over.
    for (const auto& listener : std::vector(listeners))
      if (const auto living = listener.lock()) ((*living).*operation)(flag...);
  }

  void Remove(const IApplicationEventListener& listener) {
    // Takes the dead entries out as well, whoever is leaving.
    std::erase_if(listeners, [&](const auto& other) { return other.expired() || other.lock().get() == &listener; });
  }
};

void ApplicationEventHelper::AddListener(IApplicationEventListener& listener) {
  auto& listeners = World::Current().Own<Hub>().listeners;
  const auto isSame = [&](const auto& other) { return other.lock().get() == &listener; };
  // A second joining changes nothing, not even the place in the order.
  if (std::ranges::any_of(listeners, isSame)) return;
  const auto hearsLater = [&](const auto& other) {
    const auto living = other.lock();
    return living && living->callbackOrder() > listener.callbackOrder();
  };
  // Goes in before the first living one with a higher order, or at the end. Among orders 0, 0, 5 a
  // new 0 becomes the third.
  listeners.insert(std::ranges::find_if(listeners, hearsLater), listener.self_);
}

void ApplicationEventHelper::RemoveListener(IApplicationEventListener& listener) {
  World::Current().Own<Hub>().Remove(listener);
}

}  // namespace platform
