/*
 * Checks that each earned item reaches the store that counts it, and that a price is taken whole
 * or left alone. The tests start from the wallet of PlayerTest, act through Earn or Spend, and
 * then compare the counts with the event lines that Told takes from the log.
 */
#include "rewards/EarnAndSpend.h"

#include <gmock/gmock.h>

#include "album/CollectionManager.h"
#include "piggybank/PiggyBankEventSystem.h"
#include "tests/analytics/EventLog.h"
#include "tests/rewards/PlayerTest.h"
#include "wallet/Items.h"

namespace {

using testing::AllOf;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

class EarnAndSpendTest : public PlayerTest {
 protected:
  // What the game's events say of the wallet: status, place, item, number.
  std::vector<std::string> Told() {
    // Taking the lines also removes them from the log, so a bare call before the act throws away
    // what the setup caused.
    std::vector<std::string> told = events_.Take();
    std::erase_if(told, [](const std::string& line) { return !line.starts_with("Mercan "); });
    return told;
  }

 private:
  EventLog events_;
};

TEST_F(EarnAndSpendTest, EverythingGoesWhereItIsCounted) {
  Win(50);
  CollectionManager& album = CollectionManager::Instance();
  album.CheckUnlockedCollection();
  const std::string piece = album.At(0).PieceId();
  Told();
  Earn(Where::StudioGift, {{Item::Hammer, 2}, {piece, 3}, {Item::PiggyBankCoins, 40}});
  EXPECT_EQ(Count(Item::Hammer), 5);
  EXPECT_EQ(album.At(0).currentPieceCount, 3);
  EXPECT_EQ(PiggyBankEventSystem::GetCurrentPiggyBankCoin(), 40);
  EXPECT_THAT(Told(), IsEmpty()) << "the studio knows what it gives";
}

TEST_F(EarnAndSpendTest, APriceIsPaidWholeOrNotAtAll) {
  Told();
  // The wallet holds 300 coins, one too few. The hammer alone could be paid, so a count still at 3
  // shows that no part was taken.
  EXPECT_FALSE(Spend(Where::ItemStore, {{Item::Hammer, 1}, {Item::Coins, 301}}, {{Item::Lives, 1}}));
  EXPECT_EQ(Count(Item::Hammer), 3);
  EXPECT_EQ(Count(Item::Lives), 5);
  EXPECT_THAT(Told(), IsEmpty());

  EXPECT_TRUE(Spend(Where::Continue.Number(2), {{Item::Coins, 300}}, {{Item::Lives, 1}}));
  EXPECT_EQ(Count(Item::Coins), 0);
  EXPECT_EQ(Count(Item::Lives), 6);
  // The gain is told before the price, and Number(2) turns up as the 2 in the place's name.
  EXPECT_THAT(Told(), ElementsAre(AllOf(HasSubstr("Earn"), HasSubstr("continue_2_coin"), HasSubstr("heart")),
                                  AllOf(HasSubstr("Use"), HasSubstr("continue_2_coin"), HasSubstr("coin"))));
}

}  // namespace
