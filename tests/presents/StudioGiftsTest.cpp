/*
 * Follows gifts from the town's list to the player's wallet. Load() asks for the list and fills
 * Letters; taking a letter claims its items and pays them. The tests count coins to see that a
 * gift is paid once, even when the answer to a claim is lost or the same letter is taken again.
 */
#include "presents/StudioGifts.h"

#include <gmock/gmock.h>

#include "account/AccountStart.h"
#include "account/VantorHelper.h"
#include "engine/data/Files.h"
#include "engine/data/Preferences.h"
#include "presents/Letters.h"
#include "tests/town/TownGame.h"
#include "wallet/Items.h"
#include "wallet/Wallet.h"

namespace {

using testing::ElementsAre;
using testing::Pair;

class StudioGiftsTest : public TownGame {
 protected:
  // The folder must be set before the preferences are opened in it. Every test begins with a gift
  // of 70 coins waiting.
  StudioGiftsTest() {
    engine::Files::SetFolder(settings.Path());
    engine::Preferences::Open();
    VantorHelper::Init();
    Run(2);
    AccountStart::End();
    town.Tell("gifts", "lumicoin", "70");
  }
  void Load() { Finish(StudioGifts::Load()); }
  bool HasLetter() { return Letters::Instance().HasPending(); }
  Said Take() { return Finish(Letters::Instance().TakeNext().take()).said; }
  int Coins() const { return Wallet::GetItemCount(Item::Coins) - before_; }

 private:
  // Read before the constructor's body runs, so Coins() tells what has been gained since then.
  const int before_ = Wallet::GetItemCount(Item::Coins);
};

TEST_F(StudioGiftsTest, NoticesComeFirstThenAllThatCanBeGiven) {
  for (const auto& [item, value] : std::vector<std::pair<const char*, const char*>>{
           {Item::Hammer, "3"}, {Item::CarrotCar, "-1"}, {"moonstone", "5"}, {"spring", "The garden has grown."}})
    town.Tell("gifts", item, value);
  // The item with -1 and the unknown one are left out. Words in place of a number become a notice,
  // which comes before the goods.
  Load();
  const Letter notice = Letters::Instance().TakeNext();
  EXPECT_EQ(notice.title + ": " + notice.words, "News: The garden has grown.");
  Finish(notice.take());
  const Letter letter = Letters::Instance().TakeNext();
  EXPECT_EQ(letter.title, "Received Items");
  EXPECT_THAT(letter.goods, ElementsAre(Pair(Item::Hammer, 3), Pair(Item::Coins, 70)));
  EXPECT_THAT(Finish(letter.take()).goods, ElementsAre(Pair(Item::Hammer, 3), Pair(Item::Coins, 70)));
  EXPECT_EQ(Coins(), 70);
  Load();
  EXPECT_FALSE(HasLetter());
  EXPECT_EQ(town.Lines().back(), "gifts POST /LoadItems 200 " + *VantorHelper::UserId());
}

TEST_F(StudioGiftsTest, ALostAnswerIsSettledByTheNextList) {
  Load();
  // The claim gets no usable answer, so nothing is paid yet. The first look at the list pays the
  // 70, and the second must not pay them again.
  town.MakeTrouble("gifts/ReceiveMultipleItems", town::Trouble("half"));
  EXPECT_EQ(Take(), Said::Nothing);
  EXPECT_EQ(Coins(), 0);
  for (int visit = 0; visit < 2; ++visit) {
    StudioGifts::LookUp();
    Run(1);
    EXPECT_EQ(Coins(), 70);
  }
}

TEST_F(StudioGiftsTest, WhatAnotherDeviceHasTakenIsNotPaidHere) {
  Load();
  const Letter here = Letters::Instance().TakeNext();
  EXPECT_EQ(Finish(here.take()).said, Said::Yes);
  EXPECT_EQ(Finish(here.take()).said, Said::TakenBefore) << "as the letter of a second device";
  EXPECT_EQ(Coins(), 70);
}

// Its note has come with the player's game, while the letter lay on this device.
TEST_F(StudioGiftsTest, ALetterBringsWhatAnotherDeviceWasGivenInVain) {
  Load();
  const Letter letter = Letters::Instance().TakeNext();
  town.MakeTrouble("gifts/ReceiveMultipleItems", town::Trouble("half"));
  EXPECT_EQ(Finish(letter.take()).said, Said::Nothing);
  town.MakeTrouble("gifts/ReceiveMultipleItems", town::Trouble());
  // The first try after the trouble pays the 70, although they were claimed before; the second
  // adds nothing.
  for (int time = 0; time < 2; ++time) {
    Finish(letter.take());
    EXPECT_EQ(Coins(), 70);
  }
}

}  // namespace
