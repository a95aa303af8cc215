/*
 * Drives the whole lobby on a simulated clock and checks which signs it shows, which screens open
 * by themselves on arrival and in what order, and how rows, dots and countdowns follow the events'
 * state. Most of that state lives in singletons, user records and preferences, which a test fills
 * before it opens the lobby or comes back to it. The first fixture replaces the screens that greet
 * the player with empty ones, so only their order counts. The second keeps the real mission popup,
 * as its payment is what is tested. What is shown follows only after the clock has run, hence the
 * short runs before many checks.
 */
#include "account/VantorState.h"
#include "album/CollectionManager.h"
#include "calendar/DailyCalendar.h"
#include "engine/draw/Image.h"
#include "events/league/ChampionsLeague.h"
#include "events/rush/StarRush.h"
#include "events/shop/service/EventShopManager.h"
#include "events/treasure/service/TreasureHuntManager.h"
#include "events/weekday/service/DailyMission.h"
#include "lobby/EventsListItem.h"
#include "lobby/LobbyMain.h"
#include "outgame/EventSign.h"
#include "outgame/OutgameTutorialManager.h"
#include "rewards/LatePrize.h"
#include "store/purchase/Mercan.h"
#include "tests/HearTime.h"
#include "tests/LobbyTest.h"
#include "tests/lobby/StandInScreens.h"
#include "ui/screens/BadgeManager.h"
#include "wallet/Items.h"
#include "wallet/ShopItem.h"

namespace {

// All that signs and greetings open.
struct Openers : StandInScreens {
  // Each name that a greeting or a sign may open is listed, so that the tests can close it without
  // its real content.
  Openers()
      : StandInScreens({"LumisCalendarPopup", "DailyMissionPopup", "PiggyBankPopup", "BeginnerPopup", "WeekendPopup",
                        "EventShopPopup", "FindingTreasurePopup", "ChestNoticePopup", "ChampionsLeagueBoardPopup",
                        "StarRushBoardPopup"}) {}
};

// Openers stands first among the bases, so the changed table of screens is in place before
// LobbyTest is constructed, and goes only after LobbyTest is destroyed.
class SignsAndGreetingsTest : Openers, public LobbyTest {
 protected:
  // This noon falls on a Saturday, which the tests of the weekend's offer need. The tests that
  // want a plain weekday take August 12, a Wednesday, instead.
  SignsAndGreetingsTest() { world.clock.SetUtc(engine::Date(2026, 8, 15, 12).ToUtc().ticks); }
  // Reachability is kept outside the fixture and would reach into the next test.
  ~SignsAndGreetingsTest() override { engine::SetReachability({}); }

  // Of the weekday's mission.
  float ShownProgress() {
    for (const Ref<BannerBase>& banner : Shell().GetPage<LobbyMain>()->Banners())
      if (banner->Object().name == "Btn_CollectionBanner")
        return banner->Object().Find("Groove/Fill")->Get<engine::Image>()->amount;
    // No real amount is negative, so a missing sign can't pass for an empty bar.
    return -1;
  }
  // Gives the active signs in the order of the page, with one space between them. Inactive ones
  // are left out, so one string checks presence and order at once.
  std::string Signs() {
    std::string names;
    for (const Ref<BannerBase>& banner : Shell().GetPage<LobbyMain>()->Banners())
      if (banner->IsActive()) names += (names.empty() ? "" : " ") + banner->Object().name;
    return names;
  }
  // Comes to the lobby and closes all that opens there.
  std::vector<std::string> Visit(const OutgameEnterParams& params = {}) {
    // Gives the names in the order in which the screens opened. The first call in a test opens the
    // lobby after 52 cleared levels and doesn't use params; later calls step over to the store and
    // hand params to the lobby page before it is shown again.
    std::vector<std::string> opened;
    if (OutgameMain::Current()) {
      Shell().GoTo(OutgamePageType::Store, false);
      Shell().GetPage<LobbyMain>()->SetParam(params);
      Shell().GoTo(OutgamePageType::Lobby, false);
    } else {
      for (int stage = 0; stage < 52; ++stage) Record(stage).isClear = true;
      Ask(OutgameEnterParams{});
    }
    // Half a second passes before each look, so that the next greeting has time to open. The loop
    // ends once nothing has come up over the main screen in that time.
    for (Run(0.5); Top() != "OutgameMain"; Run(0.5)) {
      opened.push_back(Top());
      // The empty screens leave no trace of having been used, so the present and the shop's visit
      // are noted here, before the screen closes.
      if (Top() == "LumisCalendarPopup") DailyCalendar::MarkTodayReward(DailyCalendar::GetRewardDay());
      if (Top() == "EventShopPopup") NoteThatShopWasSeen();
      Stack().RequestPopTopUI();
    }
    return opened;
  }
  Data::UserRecord& User() { return Root::Data().userdata.record(); }
  void BeginEvents();
  void BringFinds();
  void NoteThatShopWasSeen() {
    // The note holds the end time of the event that was seen, so shop.info must be filled first.
    // An empty text stands for a shop not yet seen.
    engine::Preferences::SetText("EventShop_LastPoppedNormalTime", std::to_string(shop.info.eventEndTime));
  }
  // A guide still to come would get in the way of signs and greetings, so all four are marked as
  // done.
  void SeeGuides() {
    User().isStarRewardTutorialComplete = User().isCollectionTutorialComplete = true;
    User().isEventShopTutorialComplete = User().isTreasureHuntTutorialComplete = true;
  }

  EventShopManager& shop = EventShopManager::Instance();
  TreasureHuntManager& hunt = TreasureHuntManager::Instance();
};

// Both events run for another day. The player has seen the shop, and found nothing yet.
void SignsAndGreetingsTest::BeginEvents() {
  // All these times are in milliseconds: 86'400'000 is 24 * 3600 * 1000.
  const std::int64_t now = ServerTime::Now().UnixMilliseconds(), day = 86'400'000;
  shop.info = {.goods = {{.cost = 3}}, .eventEndTime = now + day, .eventClaimEndTime = now + 2 * day};
  hunt.info = {.eventEndTime = now + day, .nextEventStartTime = now + 2 * day};
  hunt.info.pieceList.assign(9, {.opened = -1});
  // Has to follow the new shop.info, whose end time it writes down.
  NoteThatShopWasSeen();
}

// The last level has brought moves for the mission, bears, and a piece of the map. Nothing else asks for attention.
void SignsAndGreetingsTest::BringFinds() {
  BeginEvents();
  SeeGuides();
  // The count must start at zero, so that the 9 added below are the whole of it.
  DailyMission::ResetCollectEvent();
  DailyCalendar::MarkTodayReward(1);
  for (int stage = 0; stage < 52; ++stage) Record(stage).isClear = true;
  DailyMission::Instance().AddMissionCount(9);
  shop.CurrCollectCoinCount = 2;
  hunt.getPiece = true;
}

// Neither events nor a server time are set up here, so this is the least that a lobby shows.
TEST_F(SignsAndGreetingsTest, ANewPlayerSeesTheChestAndWhatIsOffered) {
  OpenAfter(8);
  EXPECT_EQ(Signs(), "Btn_StarChestBanner Packages");
}

TEST_F(SignsAndGreetingsTest, OneThingAfterTheOtherAndThenNothing) {
  using testing::ElementsAre;
  HearTime(world, engine::Date(2026, 8, 15, 12));
  SeeGuides();
  BeginEvents();
  // Takes back the note that BeginEvents made, so the shop invites again.
  engine::Preferences::SetText("EventShop_LastPoppedNormalTime", "");
  User().isCollectionTutorialComplete = false;
  EXPECT_THAT(Visit(), ElementsAre("LumisCalendarPopup", "EventShopPopup")) << "a present, and one invitation";
  EXPECT_FALSE(OutgameTutorialManager::IsShowing()) << "the mission's hand waits, too";
  // With the guide done and the present and the shop's visit noted, the next greeting in line gets
  // its turn.
  User().isCollectionTutorialComplete = true;
  EXPECT_THAT(Visit(), ElementsAre("PiggyBankPopup"));
  // The empty screen doesn't set this mark, and without it the piggy bank would come again instead
  // of the weekend's offer.
  User().isFirstPiggyBankEvent = true;
  EXPECT_THAT(Visit(), ElementsAre("WeekendPopup"));
  EXPECT_THAT(Visit(), ElementsAre());
  User().isFirstPiggyBankEvent = false;
  engine::Preferences::SetText("EventShop_LastPoppedNormalTime", "");
  // Three coins just pay for the only goods, which cost 3. The shop then no longer counts as a
  // mere invitation, and the piggy bank follows in the same visit; without coins the shop was the
  // last to open.
  shop.info.eventCoin = 3;
  EXPECT_THAT(Visit(), ElementsAre("EventShopPopup", "PiggyBankPopup")) << "the player can take something";
  User().isFirstPiggyBankEvent = true;

  // Whatever closes may have changed a sign.
  EXPECT_EQ(Signs(),
            "Btn_StarChestBanner Btn_CollectionBanner Btn_EventShopBanner Btn_TreasureHuntBanner Btn_PiggyBankBanner "
            "Packages FreeCoins");
  EXPECT_TRUE(TextIn("Beginner", "Count"));
  Tap("Beginner");
  // Written while the popup is still open, so that its closing is what makes the sign change. The
  // page isn't left in between.
  engine::Preferences::SetText("buyBeginner", "true");
  Stack().RequestPopTopUI();
  Run(0.3);
  EXPECT_TRUE(TextIn("Weekend", "Count")) << "in the same place";
}

TEST_F(SignsAndGreetingsTest, OffersWaitForWhoComesHomeAndForAFullChest) {
  using testing::ElementsAre;
  HearTime(world, engine::Date(2026, 8, 15, 12));
  SeeGuides();
  BeginEvents();
  DailyCalendar::MarkTodayReward(1);
  // Uses up whatever the first arrival brings; what that is doesn't matter here.
  Visit();
  Shell().GoTo(OutgamePageType::Store, false);
  Shell().GoTo(OutgamePageType::Lobby, false);
  Run(1);
  EXPECT_EQ(Top(), "OutgameMain") << "a look at another page brings none";
  EXPECT_THAT(Visit({.opensAnew = true}), ElementsAre()) << "the player was here all the time";
  // With 20 stars the chest can be opened, which holds the piggy bank back. The next visit, with
  // none, shows that it was only put off and not lost.
  Own(Item::Stars, 20);
  EXPECT_THAT(Visit(), ElementsAre()) << "first the present";
  Own(Item::Stars, 0);
  EXPECT_THAT(Visit(), ElementsAre("PiggyBankPopup"));
}

TEST_F(SignsAndGreetingsTest, WhatWasPaidForAndComesLateIsShown) {
  OpenAfter(12);
  // Calls the handler directly, just as a delivery would that no open purchase waits for.
  Mercan::OnLateDelivery()(ShopItem{}, Goods{{Item::Coins, 100}});
  Run(0.5);
  EXPECT_EQ(Top(), "StoreCompletePopup") << "nobody is busy";
  Stack().RequestPopTopUI();
  Run(0.5);
  EXPECT_EQ(Top(), "RewardAnimation");
  // The animation of the coins has to end before the next prize comes, or the letter would not
  // find the main screen free.
  Run(4);
  OnLatePrize()({"Star Rush", {{Item::Coins, 400}}});
  Run(0.5);
  EXPECT_EQ(Top(), "LetterPopup");
  EXPECT_EQ(Words("Title"), "Star Rush");
}

TEST_F(SignsAndGreetingsTest, WhatALevelBroughtIsSeenToArriveOnce) {
  HearTime(world, engine::Date(2026, 8, 12, 12));  // 15 moves left
  BringFinds();
  hunt.info.pieceList[0].opened = 0;
  // Gives an empty text while the sign shows no gain, so the three can simply be joined below.
  const auto gain = [&](const char* sign) {
    const Ref<engine::Text> text = TextIn(sign, "GainCount");
    return text ? text->GetText() : "";
  };
  OpenAfter(52, {.isClear = true});
  // The 9 moves are already counted, but the bar waits for them to arrive.
  EXPECT_EQ(ShownProgress(), 0);
  std::vector<std::string> seen;
  // Looks 60 times at steps of 0.05, three seconds in all, and notes only changes. A state shorter
  // than one step could be missed.
  for (int frame = 0; frame < 60; ++frame) {
    const std::string now = gain("Btn_CollectionBanner") + gain("Btn_EventShopBanner") + gain("Btn_TreasureHuntBanner");
    if (seen.empty() || seen.back() != now) seen.push_back(now);
    Run(0.05);
  }
  // The gains appear one by one from left to right and go in the same order: at "+9+2+1" all three
  // are seen, at "+2+1" the mission's has gone.
  EXPECT_THAT(seen, testing::ElementsAre("", "+9", "+9+2", "+9+2+1", "+2+1", "+1", ""));
  // 9 of 15 moves make 0.6.
  EXPECT_FLOAT_EQ(ShownProgress(), 0.6f);
  Shell().GoTo(OutgamePageType::Store, false);
  Shell().GoTo(OutgamePageType::Lobby, false);
  // Long enough for a second "+9" to show if the gain were still pending.
  Run(0.4);
  EXPECT_EQ(gain("Btn_CollectionBanner"), "");
}

TEST_F(SignsAndGreetingsTest, WhatFliesHasArrivedForWhoeverLeaves) {
  HearTime(world, engine::Date(2026, 8, 12, 12));
  BringFinds();
  CollectionManager::Instance().LobbyAnimationInfo = {0, 3};
  OpenAfter(52, {.isClear = true, .prevStar = 0, .currStar = 3});
  // Left at once, with no run in between, so the gains have no time to play out. Leaving must
  // settle them: the bar is full to its value and all three pending marks are cleared.
  Shell().GoTo(OutgamePageType::Store, false);
  Shell().GoTo(OutgamePageType::Lobby, false);
  EXPECT_FLOAT_EQ(ShownProgress(), 0.6f);
  EXPECT_EQ(shop.CurrCollectCoinCount, 0);
  EXPECT_FALSE(hunt.getPiece);
  EXPECT_FALSE(CollectionManager::Instance().LobbyAnimationInfo) << "the next level would bring it once more";
}

TEST_F(SignsAndGreetingsTest, TheStarRushShowsHowThePlayerStands) {
  HearTime(world, engine::Date(2026, 8, 12, 12));
  const engine::Date now = ServerTime::Now();
  DailyCalendar::MarkTodayReward(1);
  auto& rush = LiveEvent::Get<StarRush>();
  // The player is u4, the fourth in the table below, which gives the place in "Finished 4".
  vantor::VantorState::Current().SetInfo({"u4", "perle"});
  OpenAfter(30);
  const auto shown = [&] {
    // Tells the sign to read the race anew, as a change to the level records alone doesn't.
    rush.changed();
    const Ref<engine::Text> time = TextIn("Btn_StarRushBanner", "Count"), rank = TextIn("Btn_StarRushBanner", "Place");
    return time ? time->GetText() + " " + rank->GetText() : "";
  };
  EXPECT_EQ(shown(), "") << "there is no race";
  // 26 hours and 3 minutes are 1 day, 2 hours and 3 minutes. The spare minutes keep the text at
  // "1D 02:0" though some time has passed since now was taken, and the last digit isn't compared.
  RaceSeason season{
      .id = "s1", .end = now.AddMinutes(26 * 60 + 3), .lastTimeToJoin = now.AddMinutes(60), .isJoinable = true};
  rush.Take({season});
  // The space at the end comes from shown, which joins the time with a place that is still empty.
  EXPECT_EQ(shown(), "Open ");
  season.table = {{.userId = "u1"}, {.userId = "u2"}, {.userId = "u3"}, {.userId = "u4"}};
  rush.Take({season});
  EXPECT_EQ(shown().substr(0, 7), "1D 02:0");
  // The end still lies more than a day ahead, so it is this flag and not the clock that finishes
  // the race.
  season.isOver = true;
  rush.Take({season});
  EXPECT_EQ(shown(), "Finished 4");
  Record(10).isClear = false;
  EXPECT_EQ(shown(), "") << "the player is not far enough";
}

// ---- the events page ----

TEST_F(SignsAndGreetingsTest, ThePageBeginsWithWhatCanBeTaken) {
  HearTime(world, engine::Date(2026, 8, 12, 12));
  BeginEvents();
  SeeGuides();
  // The winning streak is expected only in the tests that set this.
  Root::Data().gamedata.record().isCarrotUnlock = true;
  DailyCalendar::MarkTodayReward(1);
  shop.info.eventCoin = 3;
  hunt.info.pieceList[4] = {.treasureBox = TreasureBoxType::SmallBox, .opened = 1};
  Own(Item::Stars, 12);
  OpenAfter(52);
  const auto rows = [&] {
    std::string names;
    for (const Ref<EventsListItem>& row : world.FindAll<EventsListItem>()) names += row->Object().name + " ";
    return names;
  };
  Shell().GoTo(OutgamePageType::Events, false);
  EXPECT_EQ(rows(), "RezidUderuv HiddenTreasure Collection StarChest WinningStreak ");
  // 12 stars left the chest behind the mission; 20 fill it, and it moves up among the rows with
  // something to take. The page is left and entered again before the order is compared.
  Own(Item::Stars, 20);
  Shell().GoTo(OutgamePageType::Lobby, false);
  Shell().GoTo(OutgamePageType::Events, false);
  EXPECT_EQ(rows(), "RezidUderuv HiddenTreasure StarChest Collection WinningStreak ");
  shop.info.isRewarded = true;
  // No page change this time: the open page itself must drop the row.
  shop.OnShopInfoChanged(shop.info);
  EXPECT_EQ(rows(), "HiddenTreasure StarChest Collection WinningStreak ") << "the server has answered meanwhile";
}

TEST_F(SignsAndGreetingsTest, ItsTabHasNoDotForWhatCannotBeTakenThere) {
  HearTime(world, engine::Date(2026, 8, 12, 12));
  BeginEvents();
  SeeGuides();
  DailyCalendar::MarkTodayReward(1);
  OpenAfter(52);
  const auto hasDot = [](const char* path) { return BadgeManager::Instance().HasBadge(BadgeType::RedDot, path); };
  hunt.info.pieceList[0] = {.treasureBox = TreasureBoxType::SmallBox, .opened = 0};
  hunt.OnTreasureInfoChanged(hunt.info);
  shop.info.eventCoin = 3;
  shop.OnShopInfoChanged(shop.info);
  EXPECT_TRUE(hasDot("treasureHunt/rewardable") && hasDot("eventShop/buyable"));
  Shell().GoTo(OutgamePageType::Store, false);
  // Both events last 24 hours, so after 25 they are over, while the next hunt starts only after
  // 48. The box and the coins are still there, yet no dot may point to them.
  world.clock.Pass(25 * 3600);  // the next one begins tomorrow
  Shell().GoTo(OutgamePageType::Lobby, false);
  Run(1);
  EXPECT_FALSE(hasDot("treasureHunt/rewardable") || hasDot("eventShop/buyable"));

  // Adds the full count at once, so the mission is complete whatever was counted before.
  DailyMission::Instance().AddMissionCount(DailyMission::GetMission().count);
  EXPECT_TRUE(hasDot("dailymission/rewardable"));
  // The mission stays complete; only the knowledge of the day is gone, and the dot goes with it.
  engine::SetReachability(engine::Reachability::None);
  Run(1);
  EXPECT_FALSE(hasDot("dailymission/rewardable")) << "nobody knows which day it is";
}

// HearTime isn't called, so no server time is known.
TEST_F(SignsAndGreetingsTest, WithoutANetworkOnlyThePlayersOwnEventsAreThere) {
  Root::Data().gamedata.record().isCarrotUnlock = true;
  OpenAfter(52);
  EXPECT_EQ(Signs(), "Btn_StarChestBanner Btn_WinningStreakBanner Btn_PiggyBankBanner Packages");
  Shell().GoTo(OutgamePageType::Events, false);
  EXPECT_EQ(world.FindAll<EventsListItem>().size(), 2);
}

TEST_F(SignsAndGreetingsTest, TheLeagueCountsDownToItsEnd) {
  HearTime(world, engine::Date(2026, 8, 12, 12));
  // The extra minute is used up while the lobby opens: as long as less than that has passed, the
  // text stays at "1D 02:00:" and only the seconds differ.
  const engine::Date end = ServerTime::Now().AddMinutes(26 * 60 + 1);
  OpenAfter(12);
  for (auto& level : Root::Data().levelData) level.record().isClear = true;
  LiveEvent::Get<ChampionsLeague>().Take({{.id = "s1", .end = end, .table = {{.userId = "p1"}}}});
  Shell().GoTo(OutgamePageType::Events, false);
  EXPECT_EQ(TextIn("ChampionsLeague", "Time")->GetText().substr(0, 9), "1D 02:00:");
  // 27 hours lie beyond the end at 26 hours and 1 minute. Take isn't called again, so the row has
  // to finish by the clock alone.
  world.clock.Pass(27 * 3600);
  Run(1);
  EXPECT_EQ(TextIn("ChampionsLeague", "Time")->GetText(), "Finished");
}

// ---- the weekday's mission, from wherever it is opened ----

class MissionTest : public LobbyTest {
 protected:
  MissionTest() {
    HearTime(world, engine::Date(2026, 8, 12, 12));
    Data::UserRecord& user = Root::Data().userdata.record();
    user.isStarRewardTutorialComplete = user.isCollectionTutorialComplete = user.isFirstPiggyBankEvent = true;
    DailyCalendar::MarkTodayReward(1);
    DailyMission::ResetCollectEvent();
    OpenAfter(52);
  }
  ~MissionTest() override { engine::SetReachability({}); }

  void CompleteMission() {
    // Written straight into the record, which tells nobody; the refresh after it makes the lobby
    // notice.
    Root::Data().userdata.record().collectEventTodayMissionCount = DailyMission::GetMission().count;
    Shell().GetPage<LobbyMain>()->Refresh(true);
  }
  // The popup is open: its present comes once, and nothing speaks of the mission any more.
  void ExpectThatItPaysOnce() {
    // An ASSERT ends only this helper and not the test, so it should stay the last call of each
    // test.
    Run(3);
    ASSERT_EQ(Top(), "DailyMissionPopup");
    const int coins = Wallet::GetItemCount(Item::Coins);
    Click("BtnClaim");
    Run(10);
    EXPECT_EQ(Top(), "OutgameMain");
    EXPECT_EQ(Wallet::GetItemCount(Item::Coins), coins + 70);
    // Both pages are visited after the payment, because coming to the lobby is what would bring
    // the popup back.
    for (const OutgamePageType page : {OutgamePageType::Events, OutgamePageType::Lobby}) {
      Shell().GoTo(page, false);
      Run(0.5);
      EXPECT_EQ(Top(), "OutgameMain");
      for (const Ref<EventSign>& sign : world.FindAll<EventSign>())
        EXPECT_NE(sign->Object().name, "Btn_CollectionBanner");
    }
  }
};

TEST_F(MissionTest, IsPaidOnceFromItsSign) {
  CompleteMission();
  Tap("Btn_CollectionBanner");
  ExpectThatItPaysOnce();
}

TEST_F(MissionTest, IsPaidOnceFromItsRow) {
  CompleteMission();
  // The refresh reaches the lobby page, while the row belongs to the events page, which gets a
  // moment to build it.
  Shell().GoTo(OutgamePageType::Events, false);
  Run(0.1);
  Tap("Open");
  ExpectThatItPaysOnce();
}

TEST_F(MissionTest, IsPaidOnceWhenItGreets) {
  Shell().GoTo(OutgamePageType::Store, false);
  // Completed while the store is shown, so that the way back to the lobby is an arrival with a
  // present waiting.
  CompleteMission();
  Shell().GoTo(OutgamePageType::Lobby, false);
  ExpectThatItPaysOnce();
}

}  // namespace
