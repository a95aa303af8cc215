/*
 * Checks where a ranked list begins, which place it writes on a row and when the player's own row
 * is pinned. The fixture builds the list in the lobby at a fixed size and has entries named after
 * their index, so a row's text tells which entry it holds. Tests move the content by hand and step
 * the world before they look at the rows.
 */
#include "ranking/RankedList.h"

#include "engine/draw/Image.h"
#include "tests/LobbyTest.h"
#include "ui/widgets/TableView.h"

namespace {

// A list 700 high, of rows of 96 with 8 between them.
class RankedListTest : public LobbyTest {
 protected:
  RankedListTest() {
    Ask(OutgameEnterParams{});
    Run(0.1);
    const Ref<SceneObject> object = engine::Templates::Make("RankedList", &Shell().Object());
    // With both anchors in the middle the size set next is the real one and does not stretch with
    // the parent.
    object->GetRect().SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
    object->GetRect().SetSize({634, 700});
    engine::Layout::Run(*object);
    list = object->Get<RankedList>();
    table = object->GetBelow<TableView>().front();
    list->entryAt = [](int index) { return RankedEntry{.name = "N" + std::to_string(index)}; };
  }

  // The step after the move lets the table and the pinned row follow the new offset.
  void ScrollTo(float place) {
    table->content->GetRect().SetAnchoredPosition({0, place});
    world.Step(0.02);
  }
  Ref<SceneObject> Pinned() { return list->Object().Find("Pinned"); }
  std::string WordsOf(const Ref<SceneObject>& row, const std::string& name) {
    return row->Find(name)->Get<engine::Text>()->GetText();
  }
  float HeightOf(int index) { return table->GetListItem(index)->WorldPosition().y; }

  Ref<RankedList> list;
  Ref<TableView> table;
};

TEST_F(RankedListTest, BeginsAtTheOwnRowAndPinsItWhileItIsOutOfView) {
  // Indexes count from 0 and places from 1, so entry 41 shows place 42. The list opens with that
  // row in the middle of the table.
  list->Begin({.count = 200, .mine = 41, .last = 1000});
  EXPECT_FALSE(Pinned()->IsActive());
  EXPECT_NEAR(HeightOf(41), table->Object().WorldPosition().y, 1);
  EXPECT_GT(HeightOf(40), HeightOf(41));
  EXPECT_EQ(table->GetListItem(41)->Get<engine::Image>()->SpriteName(), "bg_info_member_me");
  EXPECT_EQ(WordsOf(table->GetListItem(41), "Place"), "42");

  // Row 41 starts at 41 * 104 = 4264, so it is below the view at offset 0 and above it at 10000.
  for (const float place : {0.0f, 10'000.0f}) {
    ScrollTo(place);
    EXPECT_TRUE(Pinned()->IsActive()) << place;
  }
  EXPECT_EQ(WordsOf(Pinned(), "Name"), "N41");
  Pinned()->Get<engine::Button>()->TakeClick();
  Run(0.7);
  EXPECT_FALSE(Pinned()->IsActive());
}

TEST_F(RankedListTest, ALineTakesNoPlace) {
  // The line becomes item 20 of the table and pushes later entries down by one: entry 41 is now
  // item 42 but still has place 42.
  list->Begin({.count = 60, .mine = 41, .lined = 20});
  EXPECT_FALSE(Pinned()->IsActive());
  EXPECT_EQ(WordsOf(table->GetListItem(42), "Place"), "42");
  EXPECT_NEAR(HeightOf(42), table->Object().WorldPosition().y, 1);
  ScrollTo(2000);
  EXPECT_EQ(WordsOf(table->GetListItem(19), "Place"), "20");
  EXPECT_EQ(table->GetListItem(20)->name, "Line");
  EXPECT_EQ(WordsOf(table->GetListItem(21), "Place"), "21");
  EXPECT_TRUE(Pinned()->IsActive());
  // The line adds 48, so the own row starts at 4312 and ends at 4408. Offset 3708 puts the lower
  // edge of the view exactly there; two less cuts the row, and it is pinned.
  ScrollTo(41 * 104.0f + 48 - 700 + 96);  // where the own row has just come in
  EXPECT_FALSE(Pinned()->IsActive());
  ScrollTo(41 * 104.0f + 48 - 700 + 94);
  EXPECT_TRUE(Pinned()->IsActive());
}

TEST_F(RankedListTest, FarBehindItBeginsAtTheTop) {
  // Index 1000 would be place 1001, which is past the last one counted and is written "1000+".
  list->Begin({.count = 1001, .mine = 1000, .last = 1000});
  EXPECT_EQ(WordsOf(Pinned(), "Place"), "1000+");
  EXPECT_TRUE(Pinned()->IsActive());
  EXPECT_EQ(WordsOf(table->GetListItem(0), "Place"), "<sprite=7>");
  ScrollTo(table->content->GetRect().Size().y - 700);
  EXPECT_FALSE(Pinned()->IsActive());
}

TEST_F(RankedListTest, ANewAnswerKeepsTheOwnRowUnderTheEye) {
  list->Begin({.count = 200, .mine = 41});
  const float before = HeightOf(41);
  list->Update({.count = 190, .mine = 38});
  // The row moved up by three entries, so the content has to shift by 3 * 104 = 312 to keep it
  // still on the screen.
  EXPECT_NEAR(HeightOf(38), before, 1);
  // The own row is out of view here, so the new answer must leave the offset alone.
  ScrollTo(5000);
  list->Update({.count = 190, .mine = 20});
  EXPECT_EQ(table->content->GetRect().AnchoredPosition().y, 5000);
}

}  // namespace
