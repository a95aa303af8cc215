#pragma once

#include "spare/pages/ByName.h"
#include "spare/popups/PopupManager.h"

// Lies over the screen for as long as its object is active.
class OverlayHandler : public SceneHandler {
  BOOST_DESCRIBE_CLASS(OverlayHandler, (), (), (), ())
};

// Switches a scene's overlays on and off by name, any number at the same time.
class OverlayManager : public Singleton<OverlayManager>, public ByName<OverlayHandler> {
 public:
  // Nothing happens to one that is seen already, or has gone already.
  void Show(const std::string& name, const UIParameter& param = {});
  void Close(const std::string& name);
  bool IsActive(const std::string& name) const;
};

// The popups of the scene before are swept away.
class OverlayParent : public HandlerParent<OverlayHandler, OverlayManager> {
 public:
  void Created() override {
    PopupManager::Instance().Clear();
    HandlerParent::Created();
  }

 private:
  BOOST_DESCRIBE_CLASS(OverlayParent, (), (), (), ())
};
