#pragma once

#include <any>
#include <string>

#include "ui/screens/TSNAnimatableBehaviour.h"

// What a screen gets when it opens and gives when it closes; empty for nothing.
using UIParameter = std::any;

// Every screen of the game: a page, a popup, an overlay. The screen stack calls the hooks in the order in which they
// stand here. A closed screen is kept and opened again, so it sets itself up in OnPreEnter; most derive from
// Screen<Question> instead, which gives them an OnOpen with the question that they answer.
class UIBase : public TSNAnimatableBehaviour {
 public:
  // Under which it stands on the stack: its name, unless its caller gave another.
  std::string Key;
  // What is heard when it opens and closes; nothing when empty.
  std::string openSound, closeSound;

  // Called by the stack: the hook, and the sound.
  void Enter(const UIParameter& parameter);
  void Leave();

  virtual void OnPreEnter(const UIParameter&) {}
  // Both must report their end, once.
  virtual void StartEnterAnimation(std::function<void()> endCallback) { RunInAnimation(0, std::move(endCallback)); }
  virtual void OnPostEnter() {}

  virtual void OnPreExit() {}
  virtual void StartExitAnimation(std::function<void()> endCallback) { RunOutAnimation(0, std::move(endCallback)); }
  virtual void OnPostExit() {}

  // Closes the screen. One that sets `offPrevUI` lets the key go on to the screen below.
  virtual void OnBackButton(bool& offPrevUI);
  // The cross does the same, unless a screen has its own.
  void OnClickClose();

 protected:
  // Starts the exit. Whoever opened the screen gets the value when it has ended.
  void CloseWith(UIParameter value = {});

  // The parameter as the type that this screen expects; another type is its opener's mistake.
  template <class T>
  const T& Expect(const UIParameter& parameter) const {
    if (const T* value = std::any_cast<T>(&parameter)) return *value;
    throw std::invalid_argument(Key + " was opened with a parameter of another type");
  }

 private:
  BOOST_DESCRIBE_CLASS(UIBase, (TSNAnimatableBehaviour), (openSound, closeSound, OnClickClose), (), ())
};
