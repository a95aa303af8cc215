#pragma once

#include <functional>
#include <map>
#include <memory>
#include <vector>

#include "foundation/Singleton.h"
#include "spare/popups/PopupHandler.h"
#include "spare/popups/PopupMemoryPolicy.h"

// May take the place of the popups' own motions.
class IGlobalPopupAnimation : public IAnimationHandler {
 public:
  virtual bool CanAnimateIn(const std::string& popupName) = 0;
  virtual bool CanAnimateOut(const std::string& popupName) = 0;
};

// Shows popups by name, one above the other, beside the stack of screens. Others may queue behind an open one: each
// appears when the one before has closed. While one comes or goes, the screen and the back key are locked: then no
// other is shown, and none is closed.
class PopupManager : public Singleton<PopupManager> {
 public:
  using LivesLong = void;
  using CloseCallback = std::function<void(const UIParameter&)>;

  // ---- popups that a scene brings ----

  // False when the name is taken: the first one stays.
  bool Add(const std::string& popupName, Ref<PopupHandler> popup);
  void Remove(const std::string& popupName) { popups_.erase(popupName); }
  bool Contains(const std::string& popupName) const { return popups_.contains(popupName); }

  // ---- opening ----

  // The callback hears the value with which the popup is closed. Never, if it was refused.
  void Show(const std::string& popupName, UIParameter param = {}, CloseCallback closeCallback = {});
  // Behind those that are queued behind the top popup.
  void Queue(const std::string& popupName, UIParameter param = {}, CloseCallback closeCallback = {});
  // Give that value, or nothing if the popup was refused or dropped.
  Task<UIParameter> ShowAsync(std::string popupName, UIParameter param = {});
  Task<UIParameter> QueueAsync(std::string popupName, UIParameter param = {});

  // ---- closing, with a value for whoever opened it ----

  // A popup that came from the memory policy is destroyed unless told otherwise.
  void Close(UIParameter value = {}, bool destroy = true);
  // With all that are queued.
  void CloseAll(UIParameter value = {}, bool destroy = true);
  void CloseByName(const std::string& popupName, UIParameter value = {}, bool destroy = true);
  // Without motion; what is queued behind it is dropped.
  void CloseImmediate(UIParameter value = {});
  void CloseAllImmediate(UIParameter value = {}, bool destroy = true);
  // Sweeps all away, whatever happens at the moment. Their callbacks hear nothing as value.
  void Clear();

  // ---- questions ----

  Ref<PopupHandler> CurrentPopup() const { return stack_.empty() ? Ref<PopupHandler>() : stack_.back().popup; }
  int GetPopupStackCount() const { return static_cast<int>(stack_.size()); }
  std::vector<Ref<PopupHandler>> GetOpenedPopups() const;  // bottom first
  bool IsChanging() const { return bool(locks_); }

  std::unique_ptr<IPopupMemoryPolicy> MemoryPolicy = std::make_unique<PopupInstantiatePolicy>();
  IGlobalPopupAnimation* GlobalAnimation = nullptr;

  // Some popup was destroyed, open or not.
  void ForgetDestroyed();

 private:
  struct Item {
    Ref<PopupHandler> popup;
    UIParameter param;
    CloseCallback closeCallback;
    std::vector<Item> waiting;  // behind it, in their order
  };
  class Change;

  Ref<PopupHandler> Find(const std::string& popupName);
  Task<> ShowItem(Item item);
  void QueueItem(Item item);
  Item TakeTop();
  enum class Way { Animated, Immediate };
  Task<> CloseItem(Item item, UIParameter value, bool destroy, Way way);
  Task<> CloseOneByOne(UIParameter value, bool destroy);
  void Leave(Ref<PopupHandler> popup);
  void Destroy(const std::string& popupName);
  static bool Holds(const std::vector<Item>& items, const std::string& popupName);
  static void DropDestroyed(std::vector<Item>& items);
  // The screens below hear no back key as long as any popup is open.
  void HoldBackKey();
  Task<> ReleaseBackKey();

  std::map<std::string, Ref<PopupHandler>> popups_;
  std::vector<Item> stack_;
  Ref<PopupHandler> leaving_;           // no longer on the stack, but still seen
  std::shared_ptr<ChangeLocks> locks_;  // while a popup comes or goes
  bool holdsBackKey_ = false;
};

// Awaits a popup's answer of a certain type; anything else gives that type's default.
template <class T>
Task<T> ShowPopup(std::string popupName, UIParameter param = {}) {
  const UIParameter value = co_await PopupManager::Instance().ShowAsync(std::move(popupName), std::move(param));
  const T* answer = std::any_cast<T>(&value);
  co_return answer ? *answer : T{};
}

using PopupParent = HandlerParent<PopupHandler, PopupManager>;
