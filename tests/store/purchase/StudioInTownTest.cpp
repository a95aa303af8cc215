/*
 * Checks what the game learns from the studio's server and tells it, with the town in the server's
 * place. Tell sets the server's answer, MakeTrouble spoils it. Ask first requests the grade and
 * then reads the one that is kept, so a failed request shows the grade from before.
 */
#include <gmock/gmock.h>

#include "engine/data/Preferences.h"
#include "engine/device/Device.h"
#include "store/purchase/PurchaseRecord.h"
#include "store/purchase/UserGradeInfo.h"
#include "tests/town/TownGame.h"
#include "time/ServerTime.h"

using engine::Preferences;
using testing::Contains;

namespace {

class StudioInTownTest : public TownGame {
 protected:
  StudioInTownTest() { Preferences::Open(); }
  USER_GRADE Ask() {
    Finish(UserGradeInfo::RequestUserGrade());
    return UserGradeInfo::GetUserGrade();
  }
};

TEST_F(StudioInTownTest, TheGradeIsTheStudiosWord) {
  EXPECT_EQ(Ask(), USER_GRADE::NON_PU);
  town.Tell("functions", "grade", "VIPS");
  EXPECT_EQ(Ask(), USER_GRADE::VIPS);
  town.Tell("functions", "grade", "vips");
  // An unknown word is an answer too: it replaces VIPS, while a failed request leaves the grade
  // alone.
  EXPECT_EQ(Ask(), USER_GRADE::NON_PU) << "the studio knows no such grade";
  town.Tell("functions", "grade", "ROOKIES");
  EXPECT_EQ(Ask(), USER_GRADE::ROOKIES);
  // The server now holds another grade than the game, so a troubled answer that was taken after
  // all would show as VIPS.
  town.Tell("functions", "grade", "VIPS");
  for (const char* trouble : {"half", "503"}) {
    town.MakeTrouble("functions", town::Trouble(trouble));
    EXPECT_EQ(Ask(), USER_GRADE::ROOKIES) << trouble;
  }
}

TEST_F(StudioInTownTest, WithoutTheStudioWhoeverStayedAwayForLongIsWonBack) {
  const auto gradeAfter = [&](int days) {
    const auto last = ServerTime::Now().AddDays(-days);
    // The time is kept in whole Unix seconds.
    Preferences::SetInt("iLastIapPurchaseTime", static_cast<int>(last.UnixSeconds()));
    return UserGradeInfo::GetUserGrade();
  };
  EXPECT_EQ(gradeAfter(16), USER_GRADE::NON_PU) << "nothing was bought";
  Preferences::SetInt("CumulateIapPurchaseCount", 1);
  // The limit lies between the two: 15 days are not yet long, 16 are, and they count only for
  // somebody who has bought.
  EXPECT_EQ(gradeAfter(15), USER_GRADE::NON_PU);
  EXPECT_EQ(gradeAfter(16), USER_GRADE::CHURN_PU);
}

TEST_F(StudioInTownTest, PurchasesStandInItsBooks) {
  std::string steps;
  PurchaseRecord::OnStep().Add([&](PurchaseRecord::Step step) { steps += std::to_string(static_cast<int>(step)); });
  Finish(PurchaseRecord::Send("a token", "garden.lumi"));
  Finish(PurchaseRecord::Send("", "garden.lumi"));
  // Each Send adds its steps as digits: 0 and 1 with a token, 0 and 2 without one.
  EXPECT_EQ(steps, "0102");
  EXPECT_THAT(town.Lines(), Contains("purchases POST /purchase-record/v1/receipts 200 garden.lumi"));
  Preferences::SetText("Profile.country", "ZZ");
  Finish(PurchaseRecord::Send("another", "garden.lumi"));
  // With this country nothing is begun, so not even a 0 is added.
  EXPECT_EQ(steps, "0102");
}

}  // namespace
