/*
 * Checks which product ids StoreShelf::Products offers for a view and a grade. The other facts
 * about a visitor are no arguments, so ForEverybody puts them into the clock, the preferences, the
 * player's data and Mercan before it calls the check. Two tests state rules that hold for all
 * these visitors; the last compares the leading offers of four grades on one weekday.
 */
#include "store/StoreShelf.h"

#include <gmock/gmock.h>

#include <set>

#include "ads/RewardAd.h"
#include "store/purchase/Mercan.h"
#include "tests/rewards/PlayerTest.h"
#include "wallet/Items.h"
#include "wallet/MercanScriptable.h"

using StoreShelf::View;
using testing::Contains;
using testing::Not;

namespace {

// Everybody who may come, on every day, finds a shelf that makes sense.
struct StoreShelfTest : PlayerTest {
  using Ids = std::vector<std::string>;
  // One combination of facts. Each flag is one bit of the number in the trace: facts 5 is 1 + 4, a
  // weekend visitor who has watched all videos.
  struct Visitor {
    USER_GRADE grade;
    bool isWeekend, hasBeginner, watchedAll, isRich;
  };

  template <class Check>
  void ForEverybody(Check check) {
    // Relies on NON_PU being the last grade of the enum: one placed behind it would not be
    // visited.
    for (int grade = 0; grade <= static_cast<int>(USER_GRADE::NON_PU); ++grade)
      for (int facts = 0; facts < 16; ++facts) {
        const Visitor visitor{static_cast<USER_GRADE>(grade), bool(facts & 1), bool(facts & 2), bool(facts & 4),
                              bool(facts & 8)};
        SCOPED_TRACE(fmt::format("grade {}, facts {}", grade, facts));
        // 15 August 2026 is a Saturday, the 18th a Tuesday.
        world.clock.SetUtc(engine::Date(2026, 8, visitor.isWeekend ? 15 : 18, 12).ToUtc().ticks);
        engine::Preferences::SetText("buyBeginner", visitor.hasBeginner ? "true" : "false");
        // All visitors share one world, so the count of the one before has to go first. The loop
        // then fills it up to the daily limit for those who have watched all.
        User().dailyFreeCoinCountInfo.clear();
        while (visitor.watchedAll && RewardAd::GetDailyFreeCoinCount() < RewardAd::freeCoinsADay)
          RewardAd::AddDailyFreeCoinCount();
        Mercan::SetIsRich(visitor.isRich);
        check(visitor);
      }
  }
};

TEST_F(StoreShelfTest, ShowsWhatCanBeHadTodayOnce) {
  ForEverybody([](const Visitor& visitor) {
    for (const View view : {View::Page, View::Popup, View::FirstOfPopup}) {
      const Ids shelf = StoreShelf::Products(view, visitor.grade);
      // A set drops duplicates, so equal sizes mean that no id stands on the shelf twice.
      EXPECT_EQ(std::set(shelf.begin(), shelf.end()).size(), shelf.size());
      // The free coins are no product of the catalogue and would not be found there.
      for (const std::string& id : shelf)
        EXPECT_TRUE(id == StoreShelf::freeCoins || MercanScriptable::Instance().GetShopItemByID(id)) << id;
      // These rules only forbid. That a product is missing although it could be sold is not
      // noticed here.
      if (visitor.hasBeginner) EXPECT_THAT(shelf, Not(Contains("beginner")));
      if (!visitor.isWeekend) EXPECT_THAT(shelf, Not(Contains(testing::EndsWith("weekend"))));
      if (visitor.watchedAll) EXPECT_THAT(shelf, Not(Contains(StoreShelf::freeCoins)));
    }
  });
}

// Whoever lacks some coins sees a few things, coins among them, and behind the button all that the page has.
TEST_F(StoreShelfTest, ThePopupBeginsWithAFewOfAll) {
  ForEverybody([](const Visitor& visitor) {
    const Ids page = StoreShelf::Products(View::Page, visitor.grade);
    // The short list must be a part of the page, so the button behind it can only add. Three to
    // five entries are allowed, whatever the grade.
    const Ids few = StoreShelf::Products(View::FirstOfPopup, visitor.grade);
    EXPECT_GE(few.size(), 3u);
    EXPECT_LE(few.size(), 5u);
    EXPECT_THAT(few, Contains(testing::StartsWith(Item::Coins)));
    for (const std::string& id : few) EXPECT_THAT(page, Contains(id));
    // Weekend visitors are left out, as another offer may lead the page then.
    if (!visitor.hasBeginner && !visitor.isWeekend) EXPECT_EQ(page.front(), "beginner") << "it comes only once";
  });
}

TEST_F(StoreShelfTest, OffersMoreToWhoeverBuysMore) {
  // The price is read straight from the catalogue item, so the first id must be a real product and
  // its price a text that begins with a number.
  const auto priceOfFirst = [](USER_GRADE grade) {
    const std::string first = StoreShelf::Products(View::Page, grade).front();
    return std::stof(MercanScriptable::Instance().GetShopItemByID(first)->price);
  };
  // Without the beginner's bundle and the weekend offers, what comes first depends on the grade.
  // Equal prices are allowed between neighbouring grades.
  engine::Preferences::SetText("buyBeginner", "true");
  world.clock.SetUtc(engine::Date(2026, 8, 18, 12).ToUtc().ticks);
  EXPECT_GE(priceOfFirst(USER_GRADE::VVIPS), priceOfFirst(USER_GRADE::VIPS));
  EXPECT_GE(priceOfFirst(USER_GRADE::VIPS), priceOfFirst(USER_GRADE::ROOKIES));
  EXPECT_GE(priceOfFirst(USER_GRADE::ROOKIES), priceOfFirst(USER_GRADE::NEWBIES));
}

}  // namespace
