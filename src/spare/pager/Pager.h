#pragma once

#include <boost/describe.hpp>
#include <functional>
#include <vector>

#include "engine/controls/ScrollView.h"
#include "foundation/Host.h"

// When letting go turns the page.
enum class PageTurn : int {
  Firm,     // after a quarter of it
  Nearest,  // after half of it, or after a flick
  Light     // after a fifth, or after a gentle flick
};
BOOST_DESCRIBE_ENUM(PageTurn, Firm, Nearest, Light)

// Shows pages side by side, one of them in the middle. The pages are what lies in its content; of any other number
// there are copies of the first, but only as many as are seen at once.
class Pager : public engine::ScrollView {
 public:
  PageTurn turn = PageTurn::Light;
  float gap = 0;  // between pages
  // A row whose first child stands for the page in the middle and its second for any other.
  Ref<SceneObject> dots;

  // Another page is the one in the middle, or is on its way there.
  Event<int> changed;
  // It has come to rest there.
  Event<int> arrived;

  // `fill` gets an object whenever it is to show another page than before.
  void ShowPages(int count, std::function<void(const Ref<SceneObject>& page, int index)> fill);
  // Beyond the ends there is no page: the last one comes.
  void ChangePage(int page, float seconds = 0);
  int PageIndex() const { return index_; }
  int PageCount() const { return count_; }

  void Created() override;
  void OnPossibleDrag(const engine::PointerEvent& event) override;
  void OnBeginDrag(const engine::PointerEvent& event) override;
  void OnEndDrag(const engine::PointerEvent& event) override;

 private:
  struct Page {
    Ref<SceneObject> object;
    int number;
  };
  float Pitch() const;
  // How far the content is from its first page, in pages.
  float Place() const;
  void OnMoved(Vec2);
  void LayOut();
  void Follow();
  void Show(int number);
  void Put(const Page& page) const;
  void ShowDots();

  std::vector<Page> pages_;
  std::function<void(const Ref<SceneObject>&, int)> fill_;
  int count_ = 0, index_ = 0;
  Vec2 view_;  // for which the pages are laid out
  Ref<SceneObject> currentDot_;
  Tween glide_;
  float pressPlace_ = 0;
  double pressTime_ = 0;
  BOOST_DESCRIBE_CLASS(Pager, (engine::ScrollView), (turn, gap, dots, changed, arrived), (), ())
};

// Lets so many children be seen. Those that are missing are copies of one.
void ShowChildren(SceneObject& parent, int count, const SceneObject& pattern);
