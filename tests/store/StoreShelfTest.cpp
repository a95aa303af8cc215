#include "store/StoreShelf.h"

#include <gmock/gmock.h>

#include "ads/RewardAd.h"
#include "store/purchase/Mercan.h"
#include "tests/rewards/PlayerTest.h"

using StoreShelf::View;

namespace {

enum Facts { plain = 0, weekend = 1, hasBeginner = 2, watchedAll = 4, isRich = 8 };

struct StoreShelfTest : PlayerTest {
  // Products that begin the list, separated by blanks, and how many there are.
  void Expect(View view, USER_GRADE grade, int facts, std::size_t count, const std::string& first) {
    SCOPED_TRACE(first);
    world.clock.SetUtc(engine::Date(2026, 8, facts & weekend ? 15 : 18, 12).ToUtc().ticks);  // a Saturday, a Tuesday
    engine::Preferences::SetText("buyBeginner", facts & hasBeginner ? "true" : "false");
    while (facts & watchedAll && RewardAd::GetDailyFreeCoinCount() < 3) RewardAd::AddDailyFreeCoinCount();
    if (!(facts & watchedAll)) User().dailyFreeCoinCountInfo.clear();
    Mercan::SetIsRich(facts & isRich);

    std::string found;
    const std::vector<std::string> products = StoreShelf::Products(view, grade);
    for (const std::string& product : products) found += product + " ";
    EXPECT_EQ(products.size(), count);
    EXPECT_THAT(found, testing::StartsWith(first + " "));
  }
};

TEST_F(StoreShelfTest, ThePageShowsEveryGradeItsBundlesFirst) {
  using enum USER_GRADE;
  Expect(View::Page, ROOKIES, watchedAll, 13, "beginner advanced lumi");
  Expect(View::Page, VVIPS, weekend, 15,
         "niceweekend beginner newchampion expert advanced lumi master proficient freecoin lumicoin100");
  Expect(View::Page, VIPS, hasBeginner | watchedAll, 12, "expert advanced lumi newchampion master proficient");
  Expect(View::Page, NEWBIES, weekend, 15, "beginner newweekend lumi");
  Expect(View::Page, NON_PU, weekend | hasBeginner, 14, "newweekend lumi");
  Expect(View::Page, CHURN_PU, hasBeginner | isRich, 13, "newchampion master");
}

TEST_F(StoreShelfTest, ThePopupBeginsWithAFew) {
  using enum USER_GRADE;
  const View first = View::FirstOfPopup;
  Expect(first, VVIPS, plain, 3, "proficient expert lumicoin650");
  Expect(first, VVIPS, weekend, 3, "niceweekend expert lumicoin650");
  Expect(first, VIPS, plain, 3, "expert lumi lumicoin100");
  Expect(first, VIPS, weekend, 3, "newweekend expert lumicoin100");
  Expect(first, ROOKIES, plain, 4, "beginner lumi lumicoin100 lumicoin650");
  Expect(first, ROOKIES, hasBeginner, 4, "advanced lumi lumicoin100 lumicoin650");
  Expect(first, NON_PU, weekend, 5, "beginner newweekend freecoin lumicoin100 lumicoin650");
  Expect(first, NON_PU, weekend | watchedAll, 5, "beginner newweekend lumicoin100 lumicoin650 lumicoin1200");
  Expect(first, NON_PU, weekend | hasBeginner, 5, "lumi advanced freecoin lumicoin100 lumicoin650");
  Expect(first, CHURN_PU, hasBeginner | isRich, 5, "expert lumi freecoin lumicoin100 lumicoin650");
  Expect(View::Popup, VVIPS, hasBeginner | watchedAll, 12,
         "newchampion expert advanced lumi master proficient lumicoin100");
}

}  // namespace
