/*
 * Opens the chest, calendar and daily mission screens from the lobby and checks what they show,
 * pay and answer. Open asks a question and stores the item ids of its answer, one list for each
 * answered question. An empty list therefore means that a screen closed without a reward, while no
 * list means that it has not answered yet. Stars, coins and dates are set up beforehand, as the
 * screens read them from the wallet and the user's record.
 */
#include <fmt/format.h>
#include <gmock/gmock.h>

#include "calendar/CalendarQuestion.h"
#include "engine/data/Date.h"
#include "engine/net/Http.h"
#include "events/weekday/DailyMissionQuestion.h"
#include "events/weekday/service/DailyMission.h"
#include "presents/ChestQuestions.h"
#include "tests/LobbyTest.h"
#include "wallet/Items.h"

namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;

class PresentScreensTest : public LobbyTest {
 protected:
  template <class Question>
  void Open(Question question) {
    Ask(question, [this](const std::vector<RewardAnimationData>& rewards) { answers.push_back(IdsOf(rewards)); });
    Run(0.3);
  }
  static std::vector<std::string> IdsOf(const std::vector<RewardAnimationData>& rewards) {
    std::vector<std::string> ids;
    for (const RewardAnimationData& reward : rewards) ids.push_back(reward.itemId);
    return ids;
  }
  bool IsShown(const std::string& name) {
    // Looks only at the top screen and takes the first button of that name. A button that doesn't
    // exist counts as not shown.
    for (const Ref<engine::Button>& button : Stack().GetUIBase(Top())->Object().GetBelow<engine::Button>())
      if (button->Object().name == name) return button->Object().IsActive();
    return false;
  }
  Data::UserRecord& User() { return Root::Data().userdata.record(); }

  std::vector<std::vector<std::string>> answers;
};

TEST_F(PresentScreensTest, AFullChestIsPaidWithTheFirstTapAndTakenHomeWithTheFourth) {
  User().isStarRewardTutorialComplete = true;
  OpenAfter(12);
  Own(Item::Stars, 41);
  Open(ChestOpenQuestion{});
  const int coins = Wallet::GetItemCount(Item::Coins);
  Run(3);
  EXPECT_EQ(Wallet::GetItemCount(Item::Stars), 41) << "it waits for the player";
  // The first tap takes 20 of the 41 stars and adds 30 coins, and the next three change neither.
  // The claim button is checked before each tap, so it must be there just ahead of the fourth.
  for (int tap = 0; tap < 4; ++tap) {
    EXPECT_EQ(IsShown("BtnClaim"), tap == 3);
    Click("Stage");
    // One short step handles the tap but leaves the coins no time to fly, so the wallet is already
    // ahead of the counter on the screen.
    world.Step(0.01);
    EXPECT_EQ(Wallet::GetItemCount(Item::Stars), 21);
    EXPECT_EQ(Wallet::GetItemCount(Item::Coins), coins + 30);
    EXPECT_EQ(Counter("Coin"), std::to_string(coins)) << "the coins still have to fly";
  }
  Run(1);
  ASSERT_THAT(answers, ElementsAre(SizeIs(3)));
  EXPECT_EQ(answers[0][0], Item::Coins);
}

TEST_F(PresentScreensTest, AChestThatIsNotDueGivesNothingAndCloses) {
  OpenAfter(12);
  // Both episodes are marked as paid, so the chest of index 1 has nothing left to give.
  User().episodeRewardInfo = "1|1";
  Open(ChestOpenQuestion{.type = ChestType::PACKCLEAR, .index = 1});
  Stack().OnEventBackKey();
  Run(0.5);
  ASSERT_EQ(Top(), "ChestOpenPopup") << "the back key does nothing";
  Click("Stage");
  Run(1);
  EXPECT_EQ(Top(), "OutgameMain");
  EXPECT_THAT(answers, ElementsAre(IsEmpty()));
}

TEST_F(PresentScreensTest, ABrokenCalendarGoesOnForAVideoOrStartsOver) {
  engine::SetReachability(engine::Reachability::None);
  OpenAfter(25);
  User().dailyCalendarReward = "1|1|1|1|1|0|0";
  // Five days are taken and the last visit was 50 hours ago, more than two days, so the row is
  // broken. The player may go on with day 6 or start over.
  User().dailyCalendarDateTime = engine::Date::Now().AddHours(-50).Text("yyyy/MM/dd HH:mm:ss");
  Open(CalendarQuestion{});
  EXPECT_FALSE(IsShown("OpenButton") || IsShown("Cross"));
  EXPECT_EQ(TextIn("GoButton", "Label")->GetText(), "Go on Day6");
  Run(20);  // until the game notices that there is no network
  Click("GoButton");
  Run(1);
  ASSERT_EQ(Top(), "RewardAdFailPopup");
  Stack().RequestPopTopUI();
  Run(1);
  EXPECT_TRUE(IsShown("GoButton")) << "nothing was lost";
  Click("ResetButton");
  Run(5);
  ASSERT_EQ(Top(), "ChestOpenPopup") << "it opens by itself";
  Click("BtnClaim");
  Run(2);
  // Starting over clears the five marks, and the claim then sets the first one again.
  EXPECT_EQ(User().dailyCalendarReward, "1|0|0|0|0|0|0");
  EXPECT_THAT(answers, ElementsAre(ElementsAre(Item::Coins)));
  engine::SetReachability({});
}

TEST_F(PresentScreensTest, TheMissionShowsWhatTheLevelBroughtAndPaysOnce) {
  OpenAfter(50);
  const int goal = DailyMission::GetMission().count;
  User().collectEventDate = DailyMission::GetStrTodayDate();
  // With a goal of 10 the count is 12, of which 3 are new. The screen starts at 12 - 3 = 9, shown
  // as "9/10", and then rises to "10/10", not beyond the goal.
  User().collectEventTodayMissionCount = goal + 2;
  Open(DailyMissionQuestion{.gained = 3});
  EXPECT_EQ(Words("Text"), fmt::format("{}/{}", goal - 1, goal));
  Run(1);
  EXPECT_EQ(Words("Text"), fmt::format("{0}/{0}", goal));
  EXPECT_FALSE(IsShown("BtnClaim"));
  Run(1.6);
  ASSERT_TRUE(IsShown("BtnClaim"));
  EXPECT_EQ(Words("Description"), "Congratulations!");
  const int coins = Wallet::GetItemCount(Item::Coins);
  // Two clicks with no time between them must pay the 70 coins only once.
  Click("BtnClaim");
  Click("BtnClaim");
  Run(1);
  EXPECT_EQ(Wallet::GetItemCount(Item::Coins), coins + 70);
  Open(DailyMissionQuestion{});
  Run(1);
  Click("Cross");
  Run(1);
  EXPECT_EQ(Wallet::GetItemCount(Item::Coins), coins + 70) << "it was taken today";
  ASSERT_THAT(answers, SizeIs(2));
  EXPECT_EQ(answers[0][0], Item::Coins);
  // The second visit on the same day closes with an empty answer, so no reward is flown again.
  EXPECT_THAT(answers[1], IsEmpty());
}

}  // namespace
