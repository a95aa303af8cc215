#pragma once

#include <memory>

#include "foundation/Singleton.h"
#include "spare/pages/ByName.h"
#include "spare/popups/Handler.h"

class PageHandler : public SceneHandler {
 public:
  void Left() override;

 private:
  BOOST_DESCRIBE_CLASS(PageHandler, (), (), (), ())
};

// What is seen between two pages. Each half ends when its motion has.
class IPageTransition {
 public:
  using LivesLong = void;
  virtual ~IPageTransition() = default;
  // Over the page that leaves, then over the one that enters.
  virtual Task<> TransitionOut(Ref<PageHandler> page) = 0;
  virtual Task<> TransitionIn(Ref<PageHandler> page) = 0;
};

// Shows one page of a scene at a time. While one takes the place of another, the player can press nothing, and no
// further change begins.
class PageManager : public Singleton<PageManager>, public ByName<PageHandler> {
 public:
  using LivesLong = void;

  // Without a transition the new page is there when the call returns.
  void Change(const std::string& name, UIParameter param = {}) { ChangeAsync(name, std::move(param), true).Forget(); }
  void ChangeImmediate(const std::string& name, UIParameter param = {}) {
    ChangeAsync(name, std::move(param), false).Forget();
  }
  // False if there is no such page or another change runs: nothing happens then.
  Task<bool> ChangeAsync(std::string name, UIParameter param, bool enableTransition);
  // The page leaves without another in its place, for a scene that ends. A change that runs goes no further.
  void Clear();

  Ref<PageHandler> CurrentPage() const { return current_; }
  bool IsChanging() const { return !change_.expired(); }

  std::shared_ptr<IPageTransition> Transition;

 private:
  void BeginToLeave();
  void Leave();

  Ref<PageHandler> current_;
  bool isLeaving_ = false;
  std::weak_ptr<ChangeLocks> change_;
};

using PageParent = HandlerParent<PageHandler, PageManager>;
