#pragma once

#include <map>
#include <string>

#include "foundation/Host.h"

class PopupHandler;

// Where popups come from that no scene holds, and where they go. There is one of each name.
class IPopupMemoryPolicy {
 public:
  virtual ~IPopupMemoryPolicy() = default;
  // Not active yet; nothing if there is none of that name.
  virtual Ref<PopupHandler> LoadPopup(const std::string& popupName) = 0;
  // False for one that did not come from here.
  virtual bool DestroyPopup(const std::string& popupName) = 0;
};

// Makes them of their templates, below an object that stays through all scenes. What destroyed ones held is freed after
// every fifth: some come again soon.
class PopupInstantiatePolicy : public IPopupMemoryPolicy {
 public:
  Ref<PopupHandler> LoadPopup(const std::string& popupName) override;
  bool DestroyPopup(const std::string& popupName) override;

 private:
  Ref<SceneObject> popupParent_;
  std::map<std::string, Ref<SceneObject>> popupInstances_;
  int destroyedCount_ = 0;
};

// Takes them from the pools of their names.
class PopupPoolPolicy : public IPopupMemoryPolicy {
 public:
  Ref<PopupHandler> LoadPopup(const std::string& popupName) override;
  bool DestroyPopup(const std::string& popupName) override;

 private:
  std::map<std::string, Ref<SceneObject>> popupInstances_;
};
