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

// What a scene brings for a manager to show, known by the name of its object.
class SceneHandler : public Component, public IHandler, public IEscapeListener {
 public:
  virtual void Show() { Object().SetActive(true); }
  virtual void Hide() { Object().SetActive(false); }
  const std::string& GetName() const { return Object().name; }
  // The back key, while nothing stands above it.
  void OnEscape() override {}
  std::string EscapeListenerName() const override { return GetName(); }
};

// Brings those below it to their manager, hidden.
template <class Handler, class Manager>
class HandlerParent : public Component {
 public:
  void Created() override {
    for (const Ref<Handler>& handler : Object().template GetBelow<Handler>(true)) {
      handler->Hide();
      Manager::Instance().Add(handler->GetName(), handler);
    }
  }
  BOOST_DESCRIBE_CLASS(HandlerParent, (), (), (), ())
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
