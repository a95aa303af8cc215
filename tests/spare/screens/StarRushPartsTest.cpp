/*
 * Follows one race through its button: joinable, in progress, ready to claim and joinable again. A
 * town of test servers plays the other side, and Pass lets time go by so that answers and
 * countdowns arrive. Further tests cover the words for rewards and the alert popup.
 */
#include "spare/screens/StarRushParts.h"

#include <gmock/gmock.h>

#include "events/rush/StarRush.h"
#include "session/LevelWon.h"
#include "spare/screens/SpareClasses.h"
#include "tests/HearTime.h"
#include "tests/TownLobby.h"
#include "wallet/Items.h"

namespace {

class StarRushPartsTest : public TownLobby {
 protected:
  StarRushPartsTest() : TownLobby(32) {
    // The static makes the registration run once for the process, although the fixture is built
    // anew for each test.
    static const bool isKnown = (RegisterSpare(), true);
    (void)isKnown;
    HearTime(world, noon);
  }
  template <class T>
  Ref<T> Make(const char* name) {
    return engine::Templates::Make(name, SceneUIManager::Instance()->MainNode())->Get<T>();
  }
  static StarRush& Rush() { return LiveEvent::Get<StarRush>(); }
};

TEST_F(StarRushPartsTest, TheEntryLeadsToThePrize) {
  using enum RushButton::State;
  const Ref<RushButton> button = Make<RushButton>("RushButton");
  // Holds the popup the button asked for last, so one variable tells both events apart.
  std::string opened;
  button->ShowRushJoinPopup.Add([&] { opened = "join"; });
  button->ShowRushPopup.Add([&] { opened = "rush"; });
  EXPECT_EQ(button->CurrentState(), Joinable);
  EXPECT_EQ(TextIn("RushButton", "Place")->GetText(), "?");
  button->OnClickButton();
  EXPECT_EQ(opened, "join");

  Rush().Join().Forget();
  Pass(1);
  EXPECT_EQ(button->CurrentState(), InProgress);
  // Fifty levels with three stars make 150 stars, enough for the first place.
  for (int level = 0; level < 50; ++level) {
    LevelWon won{.star = 3};
    OnLevelWon()(won);
  }
  Pass(1);
  EXPECT_EQ(TextIn("RushButton", "Place")->GetText(), "1");
  // The league is told that 20 are left, the refresh fetches this, and passing 25 takes the race
  // beyond its end.
  town.Tell("league", "left", "20");
  Rush().Refresh(true);
  Pass(25);
  EXPECT_EQ(button->CurrentState(), Claim);
  button->OnClickButton();
  EXPECT_EQ(opened, "rush");

  const Ref<RushGainRewardPopupCore> notice = Make<RushGainRewardPopupCore>("RushGainReward");
  notice->Setup();
  EXPECT_EQ(TextIn("RushGainReward", "Place")->GetText(), "1");
  // An empty entry stands for a click that brought no prize.
  std::vector<std::optional<Goods>> paid;
  notice->OnClickTap.Add([&](const std::optional<Goods>& goods) { paid.push_back(goods); });
  const int before = Wallet::GetItemCount(Item::Coins);
  // The first click meets a server in trouble and must leave the prize claimable. Once the trouble
  // is over, two clicks in a row pay a single time, so the list holds one empty entry and one
  // prize, and the coins rise by 700 and not by 1400.
  town.MakeTrouble("league", town::Trouble("half"));
  notice->OnClick();
  Pass(1);
  town.MakeTrouble("league", town::Trouble());
  notice->OnClick();
  notice->OnClick();
  Pass(2);
  EXPECT_EQ(paid, (std::vector<std::optional<Goods>>{std::nullopt, Goods{{Item::Coins, 700}}}));
  EXPECT_EQ(Wallet::GetItemCount(Item::Coins), before + 700);
  EXPECT_EQ(button->CurrentState(), Joinable) << "the next race is open";
}

TEST(RewardInfoTest, CountsItemsAndMinutes) {
  std::string words;
  for (const RewardInfo& line : RewardInfo::Of({{Item::Coins, 700}, {Item::UnlimitedLives, 30}})) words += line.Words();
  // The pattern has to match the joined text as a whole: coins show their number, unlimited lives
  // their minutes.
  EXPECT_THAT(words, testing::MatchesRegex("<sprite=.*> 700<sprite=icon_Life_infinite> 30m"));
}

using StarRushAlertTest = LobbyTest;

TEST_F(StarRushAlertTest, OpensAndCloses) {
  RegisterSpare();
  OpenAfter(3);
  Ask(StarRushAlertQuestion{});
  Run(1);
  ASSERT_EQ(Top(), "StarRushAlertPopup");
  Click("Continue");
  Run(0.5);
  EXPECT_EQ(Top(), "OutgameMain");
}

}  // namespace
