/*
 * Scrolls long lists and checks that cells exist just around the visible part and that changes to
 * the data don't shift what is being looked at. The fixture plays the owner of the list: its
 * callbacks give the count and sizes, make cells and destroy them, while a set records which are
 * alive. Tests change the data, refresh or update the list, and look at cells and positions.
 */
#include "ui/widgets/TableView.h"

#include <gtest/gtest.h>

#include <numeric>
#include <set>

namespace {

// A list 300 wide and 400 high whose cells are 90 wide and 50 high, three a row.
class TableViewTest : public testing::TestWithParam<ItemAlign> {
 protected:
  TableViewTest() {
    // Stays inactive until the callbacks are set, as the list depends on them for its cells.
    SceneObject& object = world.Make("list", nullptr, false);
    object.MakeRect().SetSize({300, 400});
    SceneObject& content = world.Make("content", &object);
    content.MakeRect();
    list = &object.Add<TableView>();
    list->content = &content;
    list->spacing = {10, 10};
    list->itemAlign = GetParam();
    list->OnGetTotalCellItemCount = [this] { return count; };
    list->OnGetCellItemSize = [](int) { return Vec2{90, 50}; };
    list->OnGetCellItem = [this](int index) {
      SceneObject& cell = world.Make(std::to_string(index));
      cell.MakeRect().SetSize({90, 50});
      // The set and the cell's name keep the index that the cell was made for. When entries are
      // added or removed, the cell's index in the list can differ from it.
      alive.insert(index);
      return Ref<SceneObject>(&cell);
    };
    list->OnReleaseCellItem = [this](Ref<SceneObject> cell) {
      alive.erase(std::stoi(cell->name));
      world.Destroy(*cell);
    };
    object.SetActive(true);
  }

  World world;
  Ref<TableView> list;
  int count = 10000;
  std::set<int> alive;
};

TEST_P(TableViewTest, KeepsOnlyWhatIsSeen) {
  list->RefreshAll();
  // Three cells and two gaps are 3 * 90 + 2 * 10 = 290 wide. 10000 cells need 3334 rows of 50 +
  // 10, less the gap after the last.
  EXPECT_EQ(list->content->GetRect().Size(), (Vec2{290, 3334 * 60 - 10}));
  EXPECT_EQ(*alive.begin(), 0);
  // 27 cells are nine rows, a little more than the 400 / 60 that fit into the view.
  EXPECT_LE(alive.size(), 27u);

  // With a time of 0 the jump is done at once, so no step is needed before the checks.
  list->FocusItem(5000, 0.5f, 0);
  EXPECT_TRUE(list->GetListItem(5000));
  EXPECT_FALSE(list->GetListItem(0));
  EXPECT_LE(alive.size(), 30u);
  // The focused row stands in the middle of the view.
  EXPECT_NEAR(list->GetListItem(5000)->WorldPosition().y, list->Object().WorldPosition().y, 1);

  list->FocusItem(9999, 0, 0.5f);
  // 0.6 seconds, to outlast the scrolling of 0.5.
  for (int frame = 0; frame < 6; ++frame) world.Step(0.1);
  EXPECT_TRUE(list->GetListItem(9999));
  count = 0;
  list->RefreshAll();
  EXPECT_TRUE(alive.empty());
}

// One cell a row.
TEST_P(TableViewTest, WhatIsLookedAtStaysWhereItIs) {
  std::vector<int> lines(500);
  std::iota(lines.begin(), lines.end(), 1);
  list->OnGetTotalCellItemCount = [&] { return static_cast<int>(lines.size()); };
  // Heights of 40, 60 and 80 in turn, so positions can't be worked out from one row height. at()
  // throws if the list asks for an index that is gone.
  list->OnGetCellItemSize = [&](int index) { return Vec2{300, 40.0f + static_cast<float>(lines.at(index) % 3) * 20}; };
  // Keys let the list know a line again after its index has changed.
  list->OnGetCellKey = [&](int index) { return static_cast<std::uint64_t>(lines.at(index)); };
  list->RefreshAll(true, 199);
  const Ref<SceneObject> line = list->GetListItem(199);
  const Vec3 place = line->WorldPosition();

  lines.erase(lines.begin() + 2);
  list->Update();
  EXPECT_EQ(list->GetListItem(198), line);
  EXPECT_NEAR(line->WorldPosition().y, place.y, 0.01);
  lines.insert(lines.begin() + 200, 1000);  // among those in view
  list->Update();
  EXPECT_EQ(list->GetListItem(198), line);
  EXPECT_NEAR(line->WorldPosition().y, place.y, 0.01);
  EXPECT_TRUE(list->GetListItem(200));

  list->RefreshAll(true, static_cast<int>(lines.size()) - 1, 1);
  // The view was at the end, far beyond what is left. The three lines take 60 + 80 + 60 and two
  // gaps, 220 in all, so each of them is visible.
  lines.resize(3);  // shorter than the list
  list->Update();
  world.Step(0.1);
  EXPECT_EQ(alive.size(), 3u);
}

// Runs each test for both alignments; the expected sizes and heights are the same for either side.
INSTANTIATE_TEST_SUITE_P(Sides, TableViewTest, testing::Values(ItemAlign::LeftOrTop, ItemAlign::RightOrBottom));

}  // namespace
