#pragma once

#include <boost/describe.hpp>

#include "foundation/TSNBehaviour.h"

// A menu that folds out over a main screen. Its object's clips move it: "folded", and "open" and "close", which end
// with OnMenuOpened and OnMenuClosed.
class FoldingMenu : public TSNBehaviour {
 public:
  bool IsOpen() const { return isOpen_; }
  // Also while it moves.
  bool IsInSight() const;

  virtual void OnClickMenu();
  void OnCloseFloatingButtons();
  // Also one that only begins to open.
  void Fold();

 private:
  void OnMenuOpened() { isOpen_ = true; }
  void OnMenuClosed();

  bool isOpen_ = false;  // from the end of one motion to the end of the other
  BOOST_DESCRIBE_CLASS(FoldingMenu, (), (OnClickMenu, OnCloseFloatingButtons), (), (OnMenuOpened, OnMenuClosed))
};
