/*
 * Plays the friends album through the lobby's own buttons and reads the outcome from the popup on
 * top, the texts shown, the Wallet and the CollectionManager. Pieces reach the album straight
 * through the manager, as goods of a payment, or through the tutorial. Each click that opens or
 * closes something is followed by Run, since popups and pages need game time before the next look
 * at them.
 */
#include "album/CollectionManager.h"
#include "album/screens/CollectionMain.h"
#include "outgame/OutgameTutorialManager.h"
#include "presents/Present.h"
#include "tests/LobbyTest.h"
#include "ui/widgets/MessageSystem.h"
#include "wallet/Items.h"

namespace {

class AlbumTest : public LobbyTest {
 protected:
  // The second after OpenAfter lets the lobby settle before the page is changed, and the short run
  // afterwards lets the album appear.
  void OpenAlbumAfter(int levelsWon) {
    OpenAfter(levelsWon);
    Run(1);
    Shell().GoTo(OutgamePageType::Collection, false);
    Run(0.1);
  }
  static CollectionManager& Album() { return CollectionManager::Instance(); }
  static Data::UserRecord& User() { return Root::Data().userdata.record(); }
  void Open(const std::string& card) {
    Click(card);
    Run(2);
  }
  // Under which heading a friend stands.
  std::string PlaceOf(const std::string& card) {
    // The heading is the name of the object directly above the card's button. A card that isn't
    // there gives an empty string, which matches no heading.
    for (const Ref<engine::Button>& button : world.FindAll<engine::Button>())
      if (button->Object().name == card) return button->Object().Parent()->name;
    return {};
  }
  // No toast reads as an empty text. A toast must have a text below it, because front() is taken
  // unasked.
  std::string Toast() {
    const Ref<SceneObject> toast = MessageSystem::Instance()->Object().Find("Toast");
    return toast ? toast->GetBelow<engine::Text>().front()->GetText() : "";
  }
};

TEST_F(AlbumTest, ACompleteFriendIsCelebratedAndThenGivesItsPresentsOnce) {
  constexpr int vavi = 3;
  OpenAlbumAfter(200);
  EXPECT_EQ(TextIn("Header", "Count")->GetText(), "0/5");
  const int place = Album().GetCollectionIndexByKey(vavi), arrows = Wallet::GetItemCount(Item::Barrel);
  // Two pieces short of the 30 the popup asks for. The three paid for below lead past that mark,
  // so a surplus must still complete the friend.
  Album().AddCollectionPiece(place, 28);
  Open("CollectionVavi");
  EXPECT_EQ(Words("Title") + " " + Words("Text"), "Vavi 28/30");
  Click("BtnOk");
  Run(1);

  Pay({[] { return true; }, [] { return Goods{{"collectionPiece_3", 3}}; }, {}});
  // The page stays open during the payment, so its cards are set anew by hand before their
  // headings are read.
  Shell().GetPage<CollectionMain>()->SetCollectionItems();
  EXPECT_EQ(PlaceOf("CollectionVavi"), "Joined");
  EXPECT_EQ(PlaceOf("CollectionDaz"), "WillBeJoined");
  EXPECT_EQ(TextIn("Header", "Count")->GetText(), "1/5");

  Open("CollectionVavi");
  EXPECT_EQ(Top(), "CollectionRewardPopup");
  Click("BtnClaim");
  Run(1);
  // The first claim only closes the celebration. The presents come from the second popup, which
  // the same card opens from now on.
  EXPECT_EQ(Wallet::GetItemCount(Item::Barrel), arrows);
  Open("CollectionVavi");
  ASSERT_EQ(Top(), "CollectionPopup");
  Click("BtnClaim");
  EXPECT_EQ(Wallet::GetItemCount(Item::Barrel), arrows + 4) << "before anything moves";
  // Clicked again with no frame in between: the first click has already paid the 4, and neither
  // this one nor the animation may add to them.
  Click("BtnClaim");
  Run(1);
  EXPECT_EQ(Top(), "RewardAnimation");
  Run(3);
  EXPECT_EQ(Wallet::GetItemCount(Item::Barrel), arrows + 4);
}

TEST_F(AlbumTest, WhoeverIsInTheDarkSaysWhenFriendsCome) {
  OpenAlbumAfter(20);
  Click("CollectionLumi");
  EXPECT_EQ(Toast(), "Pass level 49\nto meet Lumi's Friends!");
  // Clears stages 20 to 89, which is past Lumi's 49 but short of the 130 that the friend at index
  // 3 waits for. The album is then entered anew from the lobby before it is asked who is open.
  for (int stage = 20; stage < 90; ++stage) Record(stage).isClear = true;
  Shell().GoTo(OutgamePageType::Lobby, false);
  Shell().GoTo(OutgamePageType::Collection, false);
  EXPECT_TRUE(Album().At(1).isOpened);
  Shell().GetPage<CollectionMain>()->OnClickFriend(Album().At(3).key);
  EXPECT_EQ(Toast(), "It will open at level 130");
}

TEST_F(AlbumTest, LeadsToTheFirstFriendWhomOldFriendsFindComplete) {
  engine::Preferences::SetInt("CollectionUpdateLevel", 120);
  User().isCollectionTutorialComplete = true;  // the weekday's mission was shown
  OpenAfter(49);
  Run(1);
  ASSERT_TRUE(OutgameTutorialManager::IsShowing());
  Tap("PlayButton");
  EXPECT_EQ(Top(), "OutgameMain");
  Tap("rightBtn");
  Run(1);
  ASSERT_TRUE(OutgameTutorialManager::IsShowing());
  Tap("CollectionLumi");
  Run(1);
  ASSERT_EQ(Top(), "CollectionPiecePopup");
  // Two taps on the dimmed layer, each with a second to take effect, lead from the pieces to the
  // reward. By then the first friend holds all 30.
  Tap("TutorialDimLayer");
  Run(1);
  Tap("TutorialDimLayer");
  Run(1);
  EXPECT_EQ(Album().At(0).currentPieceCount, 30);
  EXPECT_EQ(Top(), "CollectionTutorialRewardPopup");
  Click("BtnClaim");
  Run(3);
  EXPECT_EQ(Words("Text"), "30/30");
  Click("BtnOk");
  Run(1);
  Shell().GoTo(OutgamePageType::Lobby, false);
  Run(1);
  EXPECT_FALSE(OutgameTutorialManager::IsShowing()) << "once is enough";
}

}  // namespace
