/*
 * Shows a long row of pages with few objects, by giving an object that went out of view a new
 * number. The position of the content decides everything: Place reads it in pages, Follow switches
 * off what is out of reach and has Show fill the gaps, and Put sets an object where its number
 * belongs. A drag ends in ChangePage, which glides the content, and each `moved` leads through
 * OnMoved back to Follow.
 */
#include "spare/pager/Pager.h"

#include <algorithm>
#include <cmath>

#include "engine/ui/Templates.h"

namespace {

struct TurnRule {
  float share;       // of a page
  float flickTime;   // seconds that a touch may last to be a flick
  float flickSpeed;  // pages a second
};
// Looked up by the value of PageTurn, so the rows must keep the order of that enum.
constexpr TurnRule turnRules[]{{0.25f, 0, 0}, {0.5f, 0.2f, 0.3f}, {0.2f, 0.3f, 0.1f}};

}  // namespace

// Children beyond `count` are switched off and kept for later; a negative count is taken as 0.
void ShowChildren(SceneObject& parent, int count, const SceneObject& pattern) {
  const auto wanted = static_cast<std::size_t>(std::max(count, 0));
  while (parent.Children().size() < wanted) engine::Templates::Copy(pattern, &parent);
  for (std::size_t i = 0; i < parent.Children().size(); ++i) parent.Children()[i]->SetActive(i < wanted);
}

void Pager::Created() {
  horizontal = true;
  vertical = inertia = false;
  // Children that are switched off do not become pages. At least one must be active, since Pitch
  // measures the first page.
  for (SceneObject* child : content->Children())
    if (child->IsActiveItself()) pages_.push_back({child, count_++});
  if (dots) currentDot_ = dots->Children().at(0);
  moved.Add(Ref(this), &Pager::OnMoved);
  LayOut();
}

void Pager::ShowPages(int count, std::function<void(const Ref<SceneObject>&, int)> fill) {
  glide_.Kill();
  count_ = std::max(count, 0);
  index_ = 0;
  fill_ = std::move(fill);
  // No page has the number -1, so Follow switches every object off and Show fills it afresh, even
  // for a number it had before.
  for (Page& page : pages_) page.number = -1;
  LayOut();
}

void Pager::OnMoved(Vec2) {
  if (View().GetRect().Size() == view_)
    Follow();
  else
    LayOut();
}

float Pager::Pitch() const { return pages_.at(0).object->GetRect().Size().x + gap; }
float Pager::Place() const { return -content->GetRect().AnchoredPosition().x / Pitch(); }

void Pager::LayOut() {
  // A glide still running would pull the content away from the place set below.
  glide_.Complete();
  view_ = View().GetRect().Size();
  engine::Rect& rect = content->GetRect();
  rect.SetAnchors({0, 0.5f}, {0, 0.5f});
  rect.SetPivot({0, 0.5f});
  // Wide enough for the last page to reach the middle: a view of 800, a pitch of 620 and 3 pages
  // give 800 + 2 * 620 = 2040.
  rect.SetSize({view_.x + static_cast<float>(std::max(count_ - 1, 0)) * Pitch(), view_.y});
  rect.SetAnchoredPosition({-static_cast<float>(index_) * Pitch(), 0});
  for (const Page& page : pages_) Put(page);
  ShowDots();
  Follow();
}

void Pager::Follow() {
  // Half the view and half a page, in pages: a page whose middle is farther away cannot be seen. A
  // view of 800, pages of 600 and a gap of 200 give 1400 / 2 / 800 = 0.875.
  const float reach = (view_.x + Pitch() - gap) / 2 / Pitch();
  const auto isSeen = [&](int number) {
    return number >= 0 && number < count_ && std::abs(static_cast<float>(number) - Place()) < reach;
  };
  // This comes before the loop, because Show takes its objects from those that are switched off.
  for (const Page& page : pages_) page.object->SetActive(isSeen(page.number));
  for (int number = static_cast<int>(Place() - reach); static_cast<float>(number) < Place() + reach; ++number)
    if (isSeen(number)) Show(number);
}

// On the object that has it already, on one that is out of view, or on a new one.
void Pager::Show(int number) {
  if (std::ranges::find(pages_, number, &Page::number) != pages_.end()) return;
  auto page = std::ranges::find_if(pages_, [](const Page& other) { return !other.object->IsActiveItself(); });
  if (page == pages_.end()) page = pages_.insert(page, {engine::Templates::Copy(*pages_[0].object, content), 0});
  page->number = number;
  page->object->SetActive(true);
  Put(*page);
  if (fill_) fill_(page->object, number);
}

void Pager::Put(const Page& page) const {
  engine::Rect& rect = page.object->GetRect();
  rect.SetAnchors({0, 0.5f}, {0, 0.5f});
  // Page 0 stands half a view into the content, so moving the content left by one pitch for each
  // page brings that page to the middle.
  rect.SetAnchoredPosition({view_.x / 2 + static_cast<float>(page.number) * Pitch(), 0});
}

void Pager::ShowDots() {
  if (!dots) return;
  // The pattern must be a dot other than the current one, or new dots would be copies of the
  // marked one. The row therefore needs two dots from the start.
  const SceneObject& other = *dots->Children().at(currentDot_->SiblingIndex() == 0 ? 1 : 0);
  currentDot_->SetSiblingIndex(index_);
  ShowChildren(*dots, count_, other);
}

void Pager::ChangePage(int page, float seconds) {
  page = std::clamp(page, 0, std::max(count_ - 1, 0));
  glide_.Kill();
  const float place = -static_cast<float>(page) * Pitch();
  glide_ = AnchorXTo(content, place, std::max(seconds, 0.f)).OnComplete([this, page] { arrived(page); });
  // A jump ends within this call, with the objects for the new place already shown.
  if (seconds <= 0) {
    glide_.Complete();
    Follow();
  }
  // After a drag too short to turn, the content still glides back, but nobody is told of a change.
  if (page == index_) return;
  index_ = page;
  ShowDots();
  changed(page);
}

// ---- a finger ----

void Pager::OnPossibleDrag(const engine::PointerEvent& event) {
  ScrollView::OnPossibleDrag(event);
  pressTime_ = World::Current().clock.Real();
}

void Pager::OnBeginDrag(const engine::PointerEvent& event) {
  glide_.Kill();
  pressPlace_ = Place();
  ScrollView::OnBeginDrag(event);
}

void Pager::OnEndDrag(const engine::PointerEvent& event) {
  ScrollView::OnEndDrag(event);
  const TurnRule& rule = turnRules[static_cast<int>(turn)];
  const float way = Place() - pressPlace_, length = std::abs(way);
  const auto seconds = static_cast<float>(World::Current().clock.Real() - pressTime_);
  const bool isFlick = seconds <= rule.flickTime && length >= rule.flickSpeed * seconds;
  // A flick turns at least one page, however short: with Light, 0.05 pages in 0.2 seconds is
  // enough, as 0.05 is over 0.1 * 0.2.
  const int pages = isFlick || length > rule.share ? std::max(static_cast<int>(std::lround(length)), 1) : 0;
  // The farther the finger went, the shorter the glide: 0.3 pages leave 0.35 seconds. From a whole
  // page on, the time is zero or less and ChangePage jumps.
  ChangePage(way > 0 ? index_ + pages : index_ - pages, 0.5f * (1 - length));
}
