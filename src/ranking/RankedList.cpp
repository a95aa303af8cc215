/*
 * Shows places in a table where an optional line takes a cell of its own, so cells and indices
 * part by one from there on. Begin and Update store the places first, then refresh the table and
 * settle the pinned row, which scrolling settles again. Rows are borrowed from a pool and refilled
 * for each cell.
 */
#include "ranking/RankedList.h"

#include <algorithm>
#include <utility>

#include "foundation/PlayerPrefs.h"
#include "ui/widgets/TableView.h"
#include "utilities/ObjectPoolManager.h"

// Asking also writes: a second call with the same season gives false. Just the latest season is
// kept for each list.
bool IsFirstLook(const std::string& list, const std::string& season) {
  const StringPlayerPrefs seen("ListSeen_" + list);
  if (seen.Get() == season) return false;
  seen.Set(season);
  return true;
}

void RankedList::Created() {
  if (!ObjectPoolManager::Instance()->Contains(pool))
    ObjectPoolManager::Instance()->RegisterPool(pool, &pattern->Object());
  tableView->OnGetTotalCellItemCount = [this] { return places_.count + (places_.lined >= 0); };
  tableView->OnGetCellItemSize = [this](int cell) {
    return (cell == places_.lined ? line : Ref(&pattern->Object()))->GetRect().Size();
  };
  tableView->OnGetCellItem = [this](int cell) { return GetCell(cell); };
  tableView->OnReleaseCellItem = [this](Ref<SceneObject> cell) {
    cell == line ? line->SetActive(false) : ObjectPoolManager::Instance()->ReturnObject(cell);
  };
  tableView->OnScrolling.Add(Ref(this), std::function<void(Vec2)>([this](Vec2) { ShowPinned(); }));
  pinned->chosen = [this] { GoToMine(); };
}

// ---- rows ----

Ref<SceneObject> RankedList::GetCell(int cell) {
  // With `lined` at 3, cell 3 is the line and cell 4 shows index 3.
  if (cell != places_.lined) return GetRow(places_.lined >= 0 && cell > places_.lined ? cell - 1 : cell);
  line->SetActive(true);
  return line;
}

Ref<SceneObject> RankedList::GetRow(int index) {
  const Ref<SceneObject> row = ObjectPoolManager::Instance()->GetObject(pool, tableView->content);
  row->GetRect().SetSize(pattern->Object().GetRect().Size());
  Fill(row->Get<RankedRow>(), index);
  return row;
}

void RankedList::Fill(const Ref<RankedRow>& row, int index) {
  const bool isMine = places_.mine == index;
  row->Show(index + 1, places_.last, isMine, entryAt(index));
  // The pinned row keeps the tap handler from Created, which scrolls to the own place.
  if (row == pinned) return;
  row->chosen = [this, index, isMine, row] {
    if (!isMine && chosen) chosen(index, &row->Object());
  };
}

// ---- places ----

float RankedList::RowStep() const { return pattern->Object().GetRect().Size().y + tableView->spacing.y; }
// With rows 100 apart, a line of 40 and a spacing of 10, index 2 begins at 200 and index 3, if
// lined, at 350. For `count` it gives the whole length, with one spacing too many.
float RankedList::TopOf(const Places& places, int index) const {
  const bool isBelowLine = CellOf(places, index) > index;
  return static_cast<float>(index) * RowStep() + (isBelowLine ? line->GetRect().Size().y + tableView->spacing.y : 0);
}
float RankedList::Scrolled() const { return tableView->content->GetRect().AnchoredPosition().y; }

// The pinned row lies exactly where the own one comes in from below, so that they are seen as one.
bool RankedList::IsMineOutOfView() const {
  // Needs an own place. Above, the row must be gone entirely; below, being cut by more than half a
  // unit is enough. With a view of 800 and a height of 100, a top of 700 is in view and 701 is
  // not.
  const float top = TopOf(places_, *places_.mine) - Scrolled();
  const float height = pattern->Object().GetRect().Size().y, view = tableView->Object().GetRect().Size().y;
  return top <= -height || top + height > view + 0.5f;
}

void RankedList::SetPlaces(const Places& places) {
  places_ = places;
  const float length = TopOf(places, places.count), view = tableView->Object().GetRect().Size().y;
  const bool isMineFarUp = HasPlace() && TopOf(places, *places.mine) + RowStep() < length - view;
  tableView->roomBehind = isMineFarUp ? RowStep() : 0;  // or the pinned row would hide the last one
  // Makes the next ShowPinned that shows the row fill it, once, instead of at each scroll step.
  isPinnedOld_ = true;
}

void RankedList::ShowPinned() {
  // An unranked player has no row in the table, so the pinned one stays.
  const bool isShown = places_.mine && (!HasPlace() || IsMineOutOfView());
  pinned->Object().SetActive(isShown);
  if (isShown && std::exchange(isPinnedOld_, false)) Fill(pinned, *places_.mine);
}

void RankedList::Begin(const Places& places) {
  SetPlaces(places);
  // With `last` at 1000, index 999 is still place 1000; index 1000 is the first far behind.
  const bool isFarBehind = places.last > 0 && HasPlace() && *places.mine >= places.last;
  const bool isAtMine = HasPlace() && !isFarBehind && !places.isNew;
  tableView->RefreshAll(true, isAtMine ? CellOf(places, *places.mine) : 0, 0.5f);
  ShowPinned();
}

void RankedList::Update(const Places& places) {
  if (places_.count == 0) return Begin(places);
  float scrolled = Scrolled();
  // Both the old places and the old scroll position are needed here, so SetPlaces comes after.
  // Climbing from index 40 to 35 with rows 100 apart scrolls 500 less, and the row stays put on
  // the screen.
  if (HasPlace() && !IsMineOutOfView() && places.mine && *places.mine != unranked)
    scrolled += TopOf(places, *places.mine) - TopOf(places_, *places_.mine);
  SetPlaces(places);
  const float length = TopOf(places, places.count) - tableView->spacing.y + tableView->roomBehind;
  // A list shorter than the view would give a negative limit, which std::clamp must not get as its
  // upper bound.
  const float most = std::max(length - tableView->Object().GetRect().Size().y, 0.0f);
  tableView->content->GetRect().SetAnchoredPosition({0, std::clamp(scrolled, 0.0f, most)});
  tableView->RefreshAll();
  ShowPinned();
}

void RankedList::GoToMine() {
  if (HasPlace()) tableView->FocusItem(CellOf(places_, *places_.mine), 0.5f, 0.5f);
}
