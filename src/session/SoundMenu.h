#pragma once

#include <boost/describe.hpp>

#include "foundation/TSNBehaviour.h"

// The menu that folds out over a main screen, with the switches for music and sound. Its object's clips move it:
// "folded", and "open" and "close", which end with OnMenuOpened and OnMenuClosed.
class SoundMenu : public TSNBehaviour {
 public:
  bool IsOpen() const { return isOpen_; }

  virtual void OnClickMenu();
  void OnCloseFloatingButtons();
  // Also one that only begins to open.
  void Fold();
  void OnClickBgm();
  void OnClickSfx();

 private:
  void OnMenuOpened() { isOpen_ = true; }
  void OnMenuClosed();

  bool isOpen_ = false;                 // from the end of one motion to the end of the other
  Ref<SceneObject> bgmCheck, sfxCheck;  // switched off
  BOOST_DESCRIBE_CLASS(SoundMenu, (), (OnClickMenu, OnCloseFloatingButtons, OnClickBgm, OnClickSfx), (),
                       (bgmCheck, sfxCheck, OnMenuOpened, OnMenuClosed))
};
