#pragma once

#include <boost/describe.hpp>
#include <cstdint>
#include <functional>
#include <string>
#include <utility>
#include <vector>

#include "engine/controls/ScrollView.h"
#include "foundation/Host.h"

// The side at which a list begins.
enum class ItemAlign : int { LeftOrTop, RightOrBottom };
BOOST_DESCRIBE_ENUM(ItemAlign, LeftOrTop, RightOrBottom)

// A scrolling list that keeps objects only for the cells that can be seen. Its owner says how many cells there are and
// how large each is, gives an object for a cell when it comes into view, and takes it back when it leaves. Cells that
// fit beside each other share a row (a column of a list that scrolls sideways).
class TableView : public engine::ScrollView {
 public:
  std::function<int()> OnGetTotalCellItemCount;
  std::function<Vec2(int index)> OnGetCellItemSize;
  std::function<Ref<SceneObject>(int index)> OnGetCellItem;
  std::function<void(Ref<SceneObject>)> OnReleaseCellItem;
  // The content's anchored position, at every scroll.
  Event<Vec2> OnScrolling;

  // Between cells and between rows.
  Vec2 spacing;
  float roomBehind = 0;  // the last cell
  ItemAlign itemAlign = ItemAlign::LeftOrTop;

  // Shows rows of one kind: copies of a pattern, as large as it is but no broader than the list, which `fill` gets with
  // their numbers. The copies come from a pool of that name.
  void ShowRows(const std::string& pool, Ref<SceneObject> pattern, std::function<int()> count,
                std::function<void(const Ref<SceneObject>& row, int index)> fill);

  // Asks for count and sizes again. Keeps its place, or goes to the cell `focusIdx`.
  void RefreshAll(bool resetPos = false, int focusIdx = 0, float focusPosRate = 0, float focusDuration = 0);
  // The same list after a change, for lists with one cell a row that know their cells by keys. Those that keep theirs
  // keep their objects, and what is looked at does not move, whatever came or went above it.
  void Update();
  std::function<std::uint64_t(int index)> OnGetCellKey;
  // Brings a cell's row into view: at its beginning (0), its end (1) or between, as far as the content reaches.
  void FocusItem(int index, float posRate = 0, float duration = 1);
  void ClearAllCells();
  // The object that shows a cell, or nothing while it is out of view.
  Ref<SceneObject> GetListItem(int index) const;
  // The place and size of a cell's row in the content's units, by its corner at the list's beginning.
  engine::Box GetGroupRect(int index) const;

  void Created() override;
  void OnBeginDrag(const engine::PointerEvent& event) override;

 private:
  // A row, or a column of a list that scrolls sideways.
  struct Group {
    int first = 0, last = 0;
    float place = 0;   // from the list's beginning
    float length = 0;  // along the list
    float breadth = 0;
    std::vector<Ref<SceneObject>> items;  // while it is in view
    std::uint64_t key = 0;
    bool isShown = false;
  };

  float Along(Vec2 v) const { return vertical ? v.y : v.x; }
  float Across(Vec2 v) const { return vertical ? v.x : v.y; }
  bool BeginsAtFarSide() const { return itemAlign == ItemAlign::RightOrBottom; }
  // Whether the anchored position grows while the list is scrolled on.
  float ScrollSign() const { return vertical != BeginsAtFarSide() ? 1.0f : -1.0f; }
  void CheckSetup() const;
  void LayOut();
  void OnScroll();
  void FillGroup(Group& group);
  void PlaceItems(const Group& group) const;
  void ReleaseGroup(Group& group);
  const Group* GroupOf(int index) const;
  Routine CoMoveContent(Vec2 destination, float duration);

  std::vector<Group> groups_;
  std::pair<std::ptrdiff_t, std::ptrdiff_t> shown_;  // the first row in view and the one behind the last
  Routine move_;
  BOOST_DESCRIBE_CLASS(TableView, (engine::ScrollView), (spacing, itemAlign), (), ())
};
