#pragma once

#include <boost/describe.hpp>
#include <string>
#include <vector>

#include "engine/controls/Button.h"
#include "foundation/Singleton.h"
#include "ui/screens/ButtonGraphics.h"

// Somebody who may refuse taps on the game's own controls, by the name of the control's object.
class ISelectableBlocker {
 public:
  virtual bool IsAllowSelectable(const std::string& selectableName) = 0;
  virtual void OnClicked(const std::string& selectableName) = 0;
  // The lowest is asked first.
  virtual int GetPriority() const = 0;

 protected:
  virtual ~ISelectableBlocker() = default;
};

class SelectableBlockerManager : public Singleton<SelectableBlockerManager> {
 public:
  // It stays until it is removed or destroyed.
  void AddBlocker(Ref<ISelectableBlocker> blocker);
  void RemoveBlocker(Ref<ISelectableBlocker> blocker);
  // False as soon as one refuses, or fails to answer.
  bool IsAllowSelectable(const std::string& selectableName);
  void OnClicked(const std::string& selectableName);

 private:
  std::vector<Ref<ISelectableBlocker>> blockers_;
};

// The button of every screen: it asks the blockers before it acts, and is heard.
class TSNButton : public engine::Button {
 public:
  void TakeClick() override;

 protected:
  void Show(engine::ControlState state, bool atOnce) override { graphics_.Show(*this, state, atOnce); }

 private:
  ButtonGraphics graphics_;
  BOOST_DESCRIBE_CLASS(TSNButton, (engine::Button), (), (), ())
};
