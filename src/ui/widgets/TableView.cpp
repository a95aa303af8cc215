/*
 * Arranges cells in rows and keeps objects only for the rows in or next to the window. LayOut
 * builds groups_ from the owner's count and sizes; OnScroll works out which rows are in view,
 * releases those that left and fills those that came. RefreshAll starts from nothing, Update
 * carries shown rows over by their keys, and FocusItem moves the content. shown_ holds indices
 * into groups_, so the two must be reset together.
 */
#include "ui/widgets/TableView.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

#include "utilities/ObjectPoolManager.h"

void TableView::Created() {
  // Scrolling by the base class arrives here. Code below that sets the position directly calls
  // OnScroll itself.
  moved.Add(Ref<TableView>(this), std::function<void(Vec2)>([this](Vec2) { OnScroll(); }));
}

void TableView::CheckSetup() const {
  // Equal means both directions or neither; Along and Across need exactly one.
  if (vertical == horizontal) throw std::logic_error("Table view must have only one scroll direction!");
}

void TableView::ClearAllCells() {
  for (Group& group : groups_) ReleaseGroup(group);
  groups_.clear();
  shown_ = {};
}

void TableView::RefreshAll(bool resetPos, int focusIdx, float focusPosRate, float focusDuration) {
  CheckSetup();
  ClearAllCells();
  LayOut();
  if (resetPos)
    FocusItem(focusIdx, focusPosRate, focusDuration);
  else
    OnScroll();
}

// Rebuilds the rows but hands the objects of shown rows to the new rows with the same key. Kept
// rows are not asked for again through OnGetCellItem, so the owner refreshes what they show.
// OnGetCellKey must be set as soon as a row is in view.
void TableView::Update() {
  std::vector<Group> seen;
  // Rows out of view hold no objects and can be dropped.
  for (Group& group : groups_)
    if (group.isShown) seen.push_back(std::move(group));
  groups_.clear();
  shown_ = {};
  LayOut();

  bool isHeld = false;  // by the first that is still there
  for (std::size_t i = 0; i < groups_.size() && !seen.empty(); ++i) {
    Group& group = groups_[i];
    const auto old = std::ranges::find(seen, OnGetCellKey(group.first), &Group::key);
    if (old == seen.end()) continue;
    group.items = std::move(old->items);
    group.key = old->key;
    group.isShown = true;
    PlaceItems(group);
    if (!std::exchange(isHeld, true)) {
      // If one row of 100 came in above, the first kept row goes from 500 to 600 and the content
      // shifts by 100 along with it, so it stays put on the screen. One shift is enough, as it
      // moves the whole content.
      const float by = (group.place - old->place) * ScrollSign();
      Shift(vertical ? Vec2{0, by} : Vec2{by, 0});
      shown_.first = static_cast<std::ptrdiff_t>(i);
    }
    // The range runs from the first kept row to the last. New rows in between are not marked as
    // shown, and OnScroll fills those in view.
    shown_.second = static_cast<std::ptrdiff_t>(i) + 1;
    seen.erase(old);
  }
  for (Group& group : seen) ReleaseGroup(group);
  // A list that has become short is not left looking behind its end.
  const float most = std::max(Along(content->GetRect().Size()) - Along(View().GetRect().Size()), 0.0f);
  // With a content of 500, a window of 400 and a position of 250, only 100 can be scrolled, so 150
  // is too far.
  const float tooFar = Along(content->GetRect().AnchoredPosition()) * ScrollSign() - most;
  if (tooFar > 0 && !IsDragged()) Shift((vertical ? Vec2{0, -tooFar} : Vec2{-tooFar, 0}) * ScrollSign());
  OnScroll();
}

// Packs the cells into rows, each as long as its largest cell, and gives the content its size.
void TableView::LayOut() {
  const int count = OnGetTotalCellItemCount ? OnGetTotalCellItemCount() : 0;
  const float room = Across(Object().GetRect().Size());
  for (int i = 0; i < count; ++i) {
    const Vec2 size = OnGetCellItemSize ? OnGetCellItemSize(i) : Vec2{};
    Group* row = groups_.empty() ? nullptr : &groups_.back();
    // In a room of 320 with a spacing of 10, cells of 100 reach 100, 210 and 320, so three fit and
    // the fourth opens a new row. A cell broader than the room gets a row to itself.
    if (row && row->breadth + Across(spacing) + Across(size) <= room) {
      row->last = i;
      row->breadth += Across(spacing) + Across(size);
      row->length = std::max(row->length, Along(size));
      continue;
    }
    const float place = row ? row->place + row->length + Along(spacing) : 0;
    groups_.push_back({.first = i, .last = i, .place = place, .length = Along(size), .breadth = Across(size)});
  }

  float breadth = 0;
  for (const Group& group : groups_) breadth = std::max(breadth, group.breadth);
  const float length = groups_.empty() ? 0 : groups_.back().place + groups_.back().length + roomBehind;
  engine::Rect& rect = content->GetRect();
  // This is 1 for a list that begins at the top or at the right, and 0 for the bottom or the left.
  // Using it as anchor and pivot lets the content grow away from its beginning.
  const float start = BeginsAtFarSide() != vertical ? 1.0f : 0.0f;
  const Vec2 anchor = vertical ? Vec2{0.5f, start} : Vec2{start, 0.5f};
  rect.SetAnchors(anchor, anchor);
  rect.SetPivot(anchor);
  rect.SetSize(vertical ? Vec2{breadth, length} : Vec2{length, breadth});
}

// Takes the objects of rows that left the view back, then gives those that came into view theirs.
void TableView::OnScroll() {
  if (!content) return;
  const Vec2 place = content->GetRect().AnchoredPosition();
  OnScrolling(place);
  const float begin = Along(place) * ScrollSign(), end = begin + Along(View().GetRect().Size());
  // Rows lie in ascending order, so a binary search finds both ends. A row counts as in view until
  // the spacing behind it has left too: one from 0 to 100 with a spacing of 10 goes at 110.
  const auto first = std::partition_point(groups_.begin(), groups_.end(), [&](const Group& group) {
    return group.place + group.length + Along(spacing) <= begin;
  });
  const auto last = std::partition_point(first, groups_.end(),
                                         [&](const Group& group) { return group.place - Along(spacing) < end; });
  // The old range still fits groups_, since both change together. Releasing comes before filling
  // so that returned objects can serve the new rows at once.
  const auto shown = std::exchange(shown_, {first - groups_.begin(), last - groups_.begin()});
  for (auto row = shown.first; row < shown.second; ++row)
    if (row < shown_.first || row >= shown_.second) ReleaseGroup(groups_[static_cast<std::size_t>(row)]);
  for (auto row = first; row != last; ++row)
    if (!row->isShown) FillGroup(*row);
}

void TableView::FillGroup(Group& group) {
  // Leaves items empty, so that an object's index in it is its cell's number less first;
  // GetListItem counts on that.
  ReleaseGroup(group);
  group.isShown = true;
  // Noted now, because by the time of Update the owner's data has changed and the old index may
  // mean another cell.
  if (OnGetCellKey) group.key = OnGetCellKey(group.first);
  for (int i = group.first; i <= group.last; ++i) {
    group.items.push_back(OnGetCellItem(i));
    if (group.items.back()->Parent() != content) group.items.back()->SetParent(content, SceneObject::Keep::Local);
  }
  PlaceItems(group);
}

void TableView::PlaceItems(const Group& group) const {
  // Anchored positions run against the scroll direction: in a list from the top, a row at 110 with
  // a length of 100 has its middle at -160.
  const float middle = (group.place + group.length / 2) * -ScrollSign();
  const float start = BeginsAtFarSide() != vertical ? 1.0f : 0.0f;
  // Cells stand side by side from the left or from the top.
  const Vec2 anchor = vertical ? Vec2{0, start} : Vec2{start, 1};
  const Vec2 pivot = vertical ? Vec2{0, 0.5f} : Vec2{0.5f, 1};
  float across = 0;
  for (const Ref<SceneObject>& item : group.items) {
    engine::Rect& rect = item->GetRect();
    rect.SetAnchors(anchor, anchor);
    rect.SetPivot(pivot);
    rect.SetAnchoredPosition(vertical ? Vec2{across, middle} : Vec2{middle, -across});
    // Goes by the object's real size, which should match the one told to LayOut, or the cells
    // drift from the packing.
    across += Across(rect.Size()) + Across(spacing);
  }
}

void TableView::ReleaseGroup(Group& group) {
  // The items are emptied before the callbacks run, so a second call gives nothing back twice.
  for (const Ref<SceneObject>& item : std::exchange(group.items, {}))
    if (OnReleaseCellItem && item) OnReleaseCellItem(item);
  group.isShown = false;
}

// An index outside the list falls back to the last row, and only an empty list gives null.
// GetListItem therefore checks the range again.
const TableView::Group* TableView::GroupOf(int index) const {
  if (groups_.empty()) return nullptr;
  for (const Group& group : groups_)
    if (group.first <= index && index <= group.last) return &group;
  return &groups_.back();
}

Ref<SceneObject> TableView::GetListItem(int index) const {
  const Group* group = GroupOf(index);
  if (!group || !group->isShown || index < group->first || index > group->last) return {};
  return group->items.at(static_cast<std::size_t>(index - group->first));
}

engine::Box TableView::GetGroupRect(int index) const {
  const Group* group = GroupOf(index);
  if (!group) return {};
  const float place = group->place * -ScrollSign();
  return vertical ? engine::Box{0, place, group->breadth, group->length}
                  : engine::Box{place, 0, group->length, group->breadth};
}

void TableView::FocusItem(int index, float posRate, float duration) {
  CheckSetup();
  const Group* group = GroupOf(index);
  if (!group) return;
  const float view = Along(View().GetRect().Size()), length = Along(content->GetRect().Size());
  float scrolled = 0;
  if (length > view) {
    // With a window of 400 and a row of 100 at 900, a rate of 0.5 leaves 150 before the row and
    // scrolls to 750, which centres it. Near the end the clamp stops at the last full window.
    const float room = std::clamp(posRate, 0.0f, 1.0f) * (view - group->length);
    scrolled = std::clamp(group->place - room, 0.0f, length - view);
  }
  // Both the base class's motion and an earlier focus would go on moving the content.
  Stop();
  move_.Stop();
  const Vec2 destination = vertical ? Vec2{0, scrolled * ScrollSign()} : Vec2{scrolled * ScrollSign(), 0};
  // With no duration the routine's loop would never take a step, so the position is set directly.
  if (duration > 0.00001f) {
    move_ = CoMoveContent(destination, duration);
    return;
  }
  content->GetRect().SetAnchoredPosition(destination);
  OnScroll();
}

Routine TableView::CoMoveContent(Vec2 destination, float duration) {
  const Vec2 source = content->GetRect().AnchoredPosition();
  for (float elapsed = 0; elapsed < duration;) {
    co_await NextFrame();
    elapsed += World::Current().clock.Delta();
    // Eases in and out: a quarter of the time covers about 0.16 of the way. The cap at 1 makes the
    // last step land on the destination itself.
    const float t = std::min(elapsed / duration, 1.0f), share = t * t * (3 - 2 * t);
    content->GetRect().SetAnchoredPosition(source * (1 - share) + destination * share);
    OnScroll();
  }
}

// Only sets the callbacks; the rows appear with the next RefreshAll or Update. A pool name that is
// known already keeps the pattern it was registered with.
void TableView::ShowRows(const std::string& pool, Ref<SceneObject> pattern, std::function<int()> count,
                         std::function<void(const Ref<SceneObject>& row, int index)> fill) {
  const Ref<ObjectPoolManager> pools = ObjectPoolManager::Instance();
  if (!pools->Contains(pool)) pools->RegisterPool(pool, pattern);
  OnGetTotalCellItemCount = std::move(count);
  OnGetCellItemSize = [this, pattern](int) {
    const Vec2 size = pattern->GetRect().Size(), room = Object().GetRect().Size();
    return vertical ? Vec2{std::min(size.x, room.x), size.y} : Vec2{size.x, std::min(size.y, room.y)};
  };
  OnGetCellItem = [this, pool, fill = std::move(fill)](int index) {
    const Ref<SceneObject> row = ObjectPoolManager::Instance()->GetObject(pool, content);
    // A pooled row may come with another size, and PlaceItems reads it from the object.
    row->GetRect().SetSize(OnGetCellItemSize(index));
    fill(row, index);
    return row;
  };
  OnReleaseCellItem = [](Ref<SceneObject> row) { ObjectPoolManager::Instance()->ReturnObject(row); };
}

// ---- drags ----

void TableView::OnBeginDrag(const engine::PointerEvent& event) {
  ScrollView::OnBeginDrag(event);
  // The base class comes first, as IsDragged tells whether it took the drag. Only then does the
  // player's hand end a running focus.
  if (IsDragged()) move_.Stop();
}
