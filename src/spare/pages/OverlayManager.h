#pragma once

#include "foundation/Singleton.h"
#include "spare/pages/ByName.h"
#include "spare/popups/Handler.h"

// Lies over the screen for as long as its object is active.
class OverlayHandler : public Component, public IHandler {
  BOOST_DESCRIBE_CLASS(OverlayHandler, (), (), (), ())
};

// Switches a scene's overlays on and off by name, any number at the same time.
class OverlayManager : public Singleton<OverlayManager> {
 public:
  // Nothing happens to one that is seen already, or has gone already.
  void Show(const std::string& name, const UIParameter& param = {});
  void Close(const std::string& name);
  bool IsActive(const std::string& name) const;

  // False when the name is taken: the first one stays.
  bool Add(const std::string& name, Ref<OverlayHandler> overlay) { return overlays_.Add(name, overlay); }
  void Remove(const std::string& name) { overlays_.Remove(name); }

 private:
  ByName<OverlayHandler> overlays_;
};

// Brings the overlays below it to the manager, hidden. The popups of the scene before are swept away.
class OverlayParent : public Component {
 public:
  void Created() override;

 private:
  BOOST_DESCRIBE_CLASS(OverlayParent, (), (), (), ())
};
