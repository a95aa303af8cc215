#pragma once

#include <string>
#include <vector>

#include "foundation/Singleton.h"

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
