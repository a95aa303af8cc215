/*
 * Opens the episode popup over the lobby for a player who has won a given number of levels, then
 * checks its rows, chests and links to levels. OpenAfter writes the records first, because the
 * popup is asked for only after they are in place. The helpers find a row's parts by object name,
 * and rows count episodes of twenty levels from 0.
 */
#include "play/episodes/EpisodePopup.h"

#include "engine/draw/Image.h"
#include "play/PlayScene.h"
#include "startup/StoredDataMigrations.h"
#include "tests/SceneTest.h"
#include "ui/widgets/TableView.h"
#include "wallet/Items.h"
#include "wallet/Wallet.h"

namespace {

class EpisodePopupTest : public SceneTest {
 protected:
  EpisodePopupTest() : SceneTest("OutgameV2") {}

  void OpenAfter(int levelsWon) {
    // The loop includes levelsWon itself, so the level after the last one won is unlocked but not
    // cleared. The break covers a player who has won them all, where no such level exists.
    for (int stage = 0; stage <= levelsWon; ++stage) {
      if (stage == static_cast<int>(Root::Data().levelData.size())) break;
      Record(stage).locked = false;
      Record(stage).isClear = stage < levelsWon;
    }
    Ask(OutgameEnterParams{});
    Run(1);
    Open();
  }
  void Open() {
    Ask(EpisodeQuestion{});
    Run(1);
    ASSERT_EQ(Top(), "EpisodePopup");
  }
  Ref<TableView> List() { return Stack().GetUIBase("EpisodePopup")->Object().GetBelow<TableView>().front(); }
  template <class T>
  Ref<T> Part(int row, const std::string& name) {
    for (const Ref<T>& part : List()->GetListItem(row)->GetBelow<T>())
      if (part->Object().name == name) return part;
    // An empty reference tells that the row has no such part, which is how the missing chest of a
    // short episode is checked.
    return {};
  }
  std::string Count(int row) { return Part<engine::Text>(row, "Count")->GetText(); }
  // A button of a row; those of levels are named by their places.
  void ClickIn(int row, const std::string& name) { Part<engine::Button>(row, name)->TakeClick(); }
  int Levels(int row) {
    int shown = 0;
    for (const Ref<engine::Text>& text : List()->GetListItem(row)->GetBelow<engine::Text>())
      shown += text->Object().name == "TextLevel" && text->Object().IsActive();
    return shown;
  }
};

TEST_F(EpisodePopupTest, OpensAtTheNewestEpisodeAndGivesNoChestForAShortOne) {
  // Of 47 levels, rows 0 and 1 take 40 and row 2 the last 7. With 43 won, 43 - 40 = 3 of these are
  // cleared, hence "3/7".
  Root::Data().levelData.resize(47);
  SetDefaultEpisodeRewardInfo();
  OpenAfter(43);
  ASSERT_TRUE(List()->GetListItem(2));
  EXPECT_EQ(Count(2), "3/7");
  EXPECT_EQ(Levels(2), 7);
  EXPECT_TRUE(List()->GetListItem(3)) << "the end of the path";

  // The records change behind the open popup, so it is closed and opened again before the new
  // count is read.
  for (int stage = 43; stage < 47; ++stage) Record(stage).isClear = true;
  Click("Cross");
  Run(1);
  Open();
  EXPECT_EQ(Count(2), "7/7");
  EXPECT_EQ(Part<engine::Image>(2, "Fill")->amount, 1);
  EXPECT_FALSE(Part<engine::Button>(2, "StarBox"));
}

TEST_F(EpisodePopupTest, AChestIsPaidOnce) {
  OpenAfter(21);
  // With 21 levels won the popup opens at row 1, so the list is moved to the first episode before
  // its parts are used.
  List()->FocusItem(0, 0, 0);
  ASSERT_EQ(Count(0), "Open");
  const int coins = Wallet::GetItemCount(Item::Coins);
  ClickIn(0, "ProgressBox");
  ClickIn(0, "StarBox");
  Run(1);
  for (int tap = 0; tap < 4; ++tap) Click("Stage"), Run(0.1);
  Run(5);
  EXPECT_EQ(Wallet::GetItemCount(Item::Coins), coins + 30);
  // The first mark has become 1 and the second is still 0. Only the beginning is compared, so the
  // number of episodes doesn't matter.
  EXPECT_TRUE(Root::Data().userdata.record().episodeRewardInfo->starts_with("1|0"));
  ASSERT_EQ(Top(), "OutgameMain");

  Open();
  List()->FocusItem(0, 0, 0);
  EXPECT_EQ(Count(0), "Completed");
  ClickIn(0, "StarBox");
  Run(1);
  EXPECT_EQ(Wallet::GetItemCount(Item::Coins), coins + 30);
}

TEST_F(EpisodePopupTest, LeadsIntoEveryLevelThatWasReached) {
  // Stages 0 to 20 are won and 21 is open. Row 1 begins at stage 20, so "One" is 20, "Two" is 21
  // and "Three" is 22, the locked level 23 to the player.
  OpenAfter(21);
  ClickIn(1, "Three");
  Run(1);
  ASSERT_EQ(Top(), "EpisodePopup") << "level 23 is locked";
  ClickIn(1, "One");
  Run(1);
  ASSERT_EQ(Top(), "ReadyPopup");
  Click("Cross");
  Run(1);
  ASSERT_EQ(Top(), "EpisodePopup");
  ClickIn(1, "Two");
  Run(1);
  Click("BtnPlay");
  Run(9);
  ASSERT_EQ(Top(), "IngameMain");
  EXPECT_EQ(Root::Data().currentLevel.stage, 21);
}

TEST_F(EpisodePopupTest, EpisodesFoldOnceTheyAreReached) {
  OpenAfter(21);
  ASSERT_TRUE(List()->GetListItem(2));
  ClickIn(2, "Sign");
  EXPECT_EQ(Levels(2), 0) << "locked";
  // Folding a row must not make the list jump, so the content's position is kept to compare it
  // after the click.
  const Vec2 place = List()->content->GetRect().AnchoredPosition();
  ClickIn(1, "Sign");
  EXPECT_EQ(Levels(1), 0);
  EXPECT_EQ(List()->content->GetRect().AnchoredPosition(), place);
  ClickIn(1, "Sign");
  EXPECT_EQ(Levels(1), 20);
}

}  // namespace
