#include "engine/draw/Image.h"
#include "lobby/CollectionBanner.h"
#include "lobby/LobbyMain.h"
#include "rewards/CollectionSystem.h"
#include "rewards/DailyCalendar.h"
#include "tests/HearTime.h"
#include "tests/LobbyTest.h"
#include "tests/lobby/StandInScreens.h"

namespace {

// All that signs and greetings open.
struct Openers : StandInScreens {
  Openers()
      : StandInScreens({"LumisCalendarPopup", "DailyMissionPopup", "PiggyBankPopup", "BeginnerPopup", "WeekendPopup"}) {
  }
};

class SignsAndGreetingsTest : Openers, public LobbyTest {
 protected:
  SignsAndGreetingsTest() { world.clock.SetUtc(engine::Date(2026, 8, 15, 12).ToUtc().ticks); }
  ~SignsAndGreetingsTest() override { engine::SetReachability({}); }

  std::string Signs() {
    std::string names;
    for (const Ref<BannerBase>& banner : Shell().GetPage<LobbyMain>()->Banners())
      if (banner->IsActive()) names += (names.empty() ? "" : " ") + banner->Object().name;
    return names;
  }
  // Comes to the lobby and closes all that opens there.
  std::vector<std::string> Visit() {
    std::vector<std::string> opened;
    if (OutgameMain::Current()) {
      Shell().GoTo(OutgamePageType::Store, false);
      Shell().GoTo(OutgamePageType::Lobby, false);
    } else {
      for (int stage = 0; stage < 52; ++stage) Record(stage).isClear = true;
      Ask(OutgameEnterParams{});
    }
    for (Run(0.5); Top() != "OutgameMain"; Run(0.5)) {
      opened.push_back(Top());
      if (Top() == "LumisCalendarPopup") DailyCalendar::MarkTodayReward(DailyCalendar::GetRewardDay());
      Stack().RequestPopTopUI();
    }
    return opened;
  }
  Data::UserRecord& User() { return Root::Data().userdata.record(); }
};

TEST_F(SignsAndGreetingsTest, ANewPlayerSeesTheChestAndWhatIsOffered) {
  OpenAfter(8);
  EXPECT_EQ(Signs(), "Btn_StarChestBanner Packages");
}

TEST_F(SignsAndGreetingsTest, OneThingAfterTheOtherAndThenNothing) {
  using testing::ElementsAre;
  HearTime(world, engine::Date(2026, 8, 15, 12));
  User().isStarRewardTutorialComplete = User().isCollectionTutorialComplete = true;
  EXPECT_THAT(Visit(), ElementsAre("LumisCalendarPopup"));
  EXPECT_THAT(Visit(), ElementsAre("PiggyBankPopup", "WeekendPopup"));
  User().isFirstPiggyBankEvent = true;
  EXPECT_THAT(Visit(), ElementsAre());

  // Whatever closes may have changed a sign.
  EXPECT_EQ(Signs(), "Btn_StarChestBanner Btn_CollectionBanner Btn_PiggyBankBanner Packages");
  EXPECT_TRUE(TextIn("Beginner", "Time"));
  Tap("Beginner");
  engine::Preferences::SetText("buyBeginner", "true");
  Stack().RequestPopTopUI();
  Run(0.3);
  EXPECT_TRUE(TextIn("Weekend", "Time")) << "in the same place";
}

TEST_F(SignsAndGreetingsTest, WhatALevelBroughtToTheMissionIsSeenToArrive) {
  HearTime(world, engine::Date(2026, 8, 12, 12));  // 15 moves left
  User().isStarRewardTutorialComplete = User().isCollectionTutorialComplete = true;
  CollectionSystem::ResetCollectEvent();
  DailyCalendar::MarkTodayReward(1);
  for (int stage = 0; stage < 52; ++stage) Record(stage).isClear = true;
  CollectionSystem::Instance().AddMissionCount(9);
  OpenAfter(52, {.isClear = true});
  const Ref<engine::Image> bar =
      world.FindFirst<CollectionBanner>()->Object().Find("Groove/Fill")->Get<engine::Image>();
  EXPECT_EQ(bar->amount, 0);
  Run(0.4);
  EXPECT_EQ(TextIn("Btn_CollectionBanner", "GainCount")->GetText(), "+9");
  Run(2);
  EXPECT_FLOAT_EQ(bar->amount, 0.6f);
  Shell().GoTo(OutgamePageType::Store, false);
  Shell().GoTo(OutgamePageType::Lobby, false);
  Run(0.4);
  EXPECT_FALSE(TextIn("Btn_CollectionBanner", "GainCount"));
}

}  // namespace
