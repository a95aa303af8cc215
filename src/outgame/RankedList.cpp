/*
 * Shows a ranking through a table whose rows come from an object pool, and a pinned row that
 * stands in for the player's own place. Created ties the table's callbacks to places_, so rows are
 * filled when the table asks. Begin and Update store places before they refresh the table;
 * ShowPinned comes last and again on each scroll.
 */
#include "outgame/RankedList.h"

#include <algorithm>
#include <utility>

#include "ui/widgets/TableView.h"
#include "utilities/ObjectPoolManager.h"

void RankedList::Created() {
  if (!ObjectPoolManager::Instance()->Contains(pool))
    ObjectPoolManager::Instance()->RegisterPool(pool, &pattern->Object());
  tableView->OnGetTotalCellItemCount = [this] { return places_.count; };
  tableView->OnGetCellItemSize = [this](int) { return pattern->Object().GetRect().Size(); };
  tableView->OnGetCellItem = [this](int index) { return GetRow(index); };
  tableView->OnReleaseCellItem = [](Ref<SceneObject> row) { ObjectPoolManager::Instance()->ReturnObject(row); };
  tableView->OnScrolling.Add(Ref(this), std::function<void(Vec2)>([this](Vec2) { ShowPinned(); }));
  pinned->chosen = [this] { GoToMine(); };
}

// ---- rows ----

Ref<SceneObject> RankedList::GetRow(int index) {
  const Ref<SceneObject> row = ObjectPoolManager::Instance()->GetObject(pool, tableView->content);
  row->GetRect().SetSize(pattern->Object().GetRect().Size());
  Fill(row->Get<RankedRow>(), index);
  return row;
}

void RankedList::Fill(const Ref<RankedRow>& row, int index) {
  const bool isMine = places_.mine == index;
  row->Show(index + 1, places_.last, isMine, entryAt(index));
  // The pinned row keeps the GoToMine handler that Created gave it.
  if (row == pinned) return;
  row->chosen = [this, index, isMine, row] {
    if (!isMine && chosen) chosen(index, &row->Object());
  };
}

// ---- places ----

float RankedList::RowStep() const { return pattern->Object().GetRect().Size().y + tableView->spacing.y; }
float RankedList::Scrolled() const { return tableView->content->GetRect().AnchoredPosition().y; }

// The pinned row lies exactly where the own one comes in from below, so that they are seen as one.
bool RankedList::IsMineOutOfView() const {
  // With rows of 100, spacing 10, a view of 900 and index 10, scrolling by 300 puts the row at 800
  // to 900, still in view; at 299 it ends at 901 and is out.
  const float top = static_cast<float>(*places_.mine) * RowStep() - Scrolled();
  const float height = pattern->Object().GetRect().Size().y, view = tableView->Object().GetRect().Size().y;
  return top <= -height || top + height > view + 0.5f;
}

void RankedList::SetPlaces(const Places& places) {
  places_ = places;
  const float length = static_cast<float>(places.count) * RowStep(), view = tableView->Object().GetRect().Size().y;
  // With the same sizes and 100 places, the last view begins at 11000 - 900 = 10100. Index 90 ends
  // at 10010, above it.
  const bool isMineFarUp = HasPlace() && static_cast<float>(*places.mine + 1) * RowStep() < length - view;
  tableView->roomBehind = isMineFarUp ? RowStep() : 0;  // or the pinned row would hide the last one
  isPinnedOld_ = true;
}

void RankedList::ShowPinned() {
  const bool isShown = places_.mine && (!HasPlace() || IsMineOutOfView());
  pinned->Object().SetActive(isShown);
  // The flag is cleared only when the row is shown, so a hidden row gets new places at its next
  // showing, and scrolling does not refill it.
  if (isShown && std::exchange(isPinnedOld_, false)) Fill(pinned, *places_.mine);
}

void RankedList::Begin(const Places& places) {
  SetPlaces(places);
  // If last is 1000, index 1000 is place 1001, and the list starts at the top.
  const bool isFarBehind = places.last > 0 && HasPlace() && *places.mine >= places.last;
  tableView->RefreshAll(true, HasPlace() && !isFarBehind ? *places.mine : 0, 0.5f);
  ShowPinned();
}

void RankedList::Update(const Places& places) {
  if (places_.count == 0) return Begin(places);
  float scrolled = Scrolled();
  // Needs the old places, so it comes before SetPlaces. From index 20 to 15 the list moves back by
  // 5 steps, and the own row stays put on the screen.
  if (HasPlace() && !IsMineOutOfView() && places.mine && *places.mine != unranked)
    scrolled += static_cast<float>(*places.mine - *places_.mine) * RowStep();
  SetPlaces(places);
  const float length = static_cast<float>(places.count) * RowStep() - tableView->spacing.y + tableView->roomBehind;
  const float most = std::max(length - tableView->Object().GetRect().Size().y, 0.0f);
  tableView->content->GetRect().SetAnchoredPosition({0, std::clamp(scrolled, 0.0f, most)});
  tableView->RefreshAll();
  ShowPinned();
}

void RankedList::GoToMine() {
  if (HasPlace()) tableView->FocusItem(*places_.mine, 0.5f, 0.5f);
}
