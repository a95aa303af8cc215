#pragma once

#include "foundation/ScreenLock.h"
#include "spare/popups/EscapeButtonHandler.h"
#include "ui/screens/UIBase.h"
#include "utilities/UniversalUtility.h"

// What popups, pages and overlays hear of their lives, in this order.
class IHandler {
 public:
  virtual void OnWillEnter(const UIParameter&) {}
  virtual void OnDidEnter(const UIParameter&) {}
  virtual void OnWillLeave() {}
  virtual void OnDidLeave() {}

 protected:
  virtual ~IHandler() = default;
};

// A hook, then whoever is curious. One that fails keeps no other step from its work.
template <class Hook>
void Tell(Hook hook, Event<>& event) {
  UniversalUtility::InvokeSafely([&] {
    hook();
    event();
  });
}

// While something comes or goes, the player can press nothing.
struct ChangeLocks {
  EscapeLock backKey;
  ScreenMultiLock screen;
};
