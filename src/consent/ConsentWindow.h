#pragma once

#include "ui/screens/UIBase.h"

// A window that asks while the screen is locked, and before there are other screens: it stands above the lock, on a
// canvas of its own, and comes and goes as every popup does.
class ConsentWindow : public UIBase {
 public:
  // Shows the window of a template. Throws when there is none.
  template <class Window>
  static Window& Open(const char* name) {
    return *Make(name)->template Get<Window>();
  }

  // The lock keeps the back key from everybody else. A question stands until it is answered.
  void OnBackButton(bool&) override {}
  // Beside the window.
  virtual void OnClickDim() {}

  void UpdateTick() override;

 protected:
  // Once it is gone, `then` runs. A second call is a double tap.
  void Close(std::function<void()> then);

 private:
  static Ref<SceneObject> Make(const char* name);

  bool isClosing_ = false;
  BOOST_DESCRIBE_CLASS(ConsentWindow, (UIBase), (), (), ())
};
