#pragma once

#include "foundation/ScreenLock.h"
#include "foundation/Singleton.h"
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

// Tells whoever is curious of these steps; the managers say whose they are.
struct HandlerEvents {
  Event<> OnWillEnter, OnDidEnter, OnWillLeave, OnDidLeave;
};
struct PopupEvent : HandlerEvents, Singleton<PopupEvent> {};
struct GameSceneEvent : HandlerEvents, Singleton<GameSceneEvent> {};  // of pages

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
