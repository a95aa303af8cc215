/*
 * Compares the events that the loggers send, field by field, with a world whose time passes only
 * in steps, so durations come out exact. The fixture sets the stage name that many events carry.
 * Taking the log also empties it, so each check sees just what was sent since the last one.
 * Several loggers must report exactly once, which is why ends are repeated and new loggers are
 * created after a report.
 */
#include <gmock/gmock.h>

#include "engine/data/Preferences.h"
#include "engine/device/LifeCycle.h"
#include "gamelog/MercanStage.h"
#include "spare/logs/ChanceInfoLogger.h"
#include "spare/logs/ClearInfoLogger.h"
#include "spare/logs/MercanTransactionLogger.h"
#include "spare/logs/MercanWhere.h"
#include "spare/logs/PerformanceLoggers.h"
#include "tests/analytics/EventLog.h"
#include "wallet/Items.h"
#include "wallet/MercanScriptable.h"

using namespace CommonLog;
using engine::LifeCycle;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::SizeIs;
using testing::StartsWith;

namespace {

struct CommonLogTest : testing::Test {
  CommonLogTest() {
    engine::Preferences::Open();
    // The stage name is shared state that an attempt changes while it runs, so each test sets it
    // again.
    MercanStage::SetStageName("7@ann");
  }
  // The values of the only event since the last question, joined by "|".
  std::string Values() {
    const std::vector<std::string> lines = log.Take();
    // A wrong number of events becomes a readable text, so the comparison fails with the count
    // instead of a missing line.
    if (lines.size() != 1) return "there are " + std::to_string(lines.size()) + " events";
    std::string values;
    const engine::Json json = engine::Json::Parse(lines[0].substr(lines[0].find('{')));
    for (const auto& [name, value] : json.AsObject()) values += (values.empty() ? "" : "|") + value.AsText();
    return values;
  }

  World world;
  EventLog log;
};

TEST_F(CommonLogTest, EventsOfOneSaleShareAnId) {
  MercanScriptable::Instance().shopItems = {
      {.id = "beginner", .rewards = {{Item::Lives, 5}, {Item::Coins, 100}}, .price = "2.99"}};
  // The value is per piece: 100 coins at 0.5 are reported as 50.00. Lives have no value set and
  // give 0.00.
  MercanLogger::SetValue(Item::Coins, 0.5f);
  MercanLogger::SetAlias(Item::Coins, "coin");
  MercanLogger::SendIapLog(MercanWhere::IAP_BEGINNER, "beginner");
  const std::vector<std::string> events = log.Take();
  ASSERT_THAT(events, ElementsAre(HasSubstr(R"("v2":"Buy","v3":"iap_beginner","v4":"7@ann","v5":"beginner","v6":"1",)"
                                            R"("v7":"2.99","v8":"0","v9":"1")"),
                                  HasSubstr(R"("v2":"Earn_iap","v3":"iap_beginner","v4":"7@ann","v5":"heart","v6":"5",)"
                                            R"("v7":"0.00",)"),
                                  HasSubstr(R"("v5":"coin","v6":"100","v7":"50.00",)")));
  // The id in this text serves only for its length. The comparison covers the event name and the
  // whole first field.
  const std::size_t idLength = std::string(R"(Mercan {"v1":"0f8fad5b-d9cb-469f-a165-70867728950e")").size();
  EXPECT_EQ(events[0].substr(0, idLength), events[1].substr(0, idLength));

  // A product that is not in the shop is not logged, nor is a purchase whose price is "free".
  MercanLogger::SendIapLog("shop", "unheard of");
  MercanTransactionLogger().SendBuyLog("shop", "beginner", "free");
  EXPECT_THAT(log.Take(), IsEmpty());

  MercanLogger::ExchangeLog("shop", Item::Coins, 90, Item::Lives, 5);
  EXPECT_THAT(log.Take(), ElementsAre(HasSubstr(R"("v2":"Use","v3":"shop","v4":"7@ann","v5":"coin","v6":"90")"),
                                      HasSubstr(R"("v2":"Earn","v3":"shop","v4":"7@ann","v5":"heart","v6":"5")")));
  // An exchange makes two events. Here the earning comes first and the use second, the reverse of
  // the exchange above.
  MercanLogger::ExchangeLogByAd("lobby", Item::Lives, 1);
  EXPECT_THAT(log.Take(), ElementsAre(HasSubstr(R"("v2":"Earn_ad")"), HasSubstr(R"("v2":"Use")")));
  MercanLogger::InventoryLog(MercanLogger::Status::Earn, "lobby", Item::Lives, 2);
  EXPECT_THAT(log.Take(), ElementsAre(HasSubstr(R"("v2":"Earn")")));
}

TEST_F(CommonLogTest, AnOfferIsToldOfOnce) {
  using enum ChanceInfoLogger::Classification;
  const struct {
    ChanceInfoLogger::Classification chosen;
    // The 2.00 is the time until the choice and the 3.00 the time from there to the end. Just
    // "success" counts as success; "closed" and "Cancel" become fail. The end text itself appears
    // only for IAP and INTERSTITIAL, and the latter leaves out the reason, place and first time.
    const char *end, *values;
  } cases[]{
      {CHANCE, "closed", "chance|fail|lack_of_coin|fail||2.00|||7@ann|"},
      {REWARD, "success", "reward|success|lack_of_coin|fail|video|2.00||3.00|7@ann|"},
      {IAP, "Cancel", "iap|fail|lack_of_coin|fail|video|2.00|Cancel|3.00|7@ann|"},
      {INTERSTITIAL, "success", "interstitial|success|||||success|3.00|7@ann|"},
  };
  for (const auto& [chosen, end, values] : cases) {
    ChanceInfoLogger logger("fail", ChanceInfoLogger::How::LACK_OF_COIN, false);
    world.Step(2);
    if (chosen != CHANCE) {
      logger.ChanceClassification(chosen, "video");
      world.Step(3);
    }
    logger.EndProcessWith(end);
    // The second end must be ignored; otherwise Values would report two events.
    logger.EndProcessWith("again");
    EXPECT_EQ(Values(), values);
  }
  ChanceInfoLogger("fail", ChanceInfoLogger::How::NONE, true).EndProcessWith("closed");
  EXPECT_THAT(log.Take(), IsEmpty()) << "shown before, and not taken";
}

TEST_F(CommonLogTest, AnAttemptIsToldOfAtItsEnd) {
  ClearInfoLogger logger;
  logger.StartProcessWith(2, false, 20, {{"PUMPKIN", 5}});
  const std::string stage = MercanStage::StageName();
  // While the attempt runs, the stage name carries a suffix after the ampersand. Finishing takes
  // it off again.
  EXPECT_THAT(stage, StartsWith("7@ann&"));
  world.Step(12.5);
  logger.OnEarnMoveCount(5);
  logger.OnContinue();
  logger.AddUsedItem("row");
  logger.AddUsedItem("row");
  logger.SetNarrowness(0.125f);
  // Pausing and resuming in the middle neither ends the attempt nor adds time: 12.5 + 1 gives the
  // 13.50 below.
  LifeCycle::Current().SetPaused(true);
  LifeCycle::Current().SetPaused(false);
  world.Step(1);
  logger.FinishProcessWith(WinInfo::WIN, 3, 4, {{"PUMPKIN", 0}}, 900);
  // Moves read as given, earned, used and left: 20 + 5 - 4 = 21 used. The goal shows 5 at the
  // start and 0 at the end, and an item used twice is listed twice.
  EXPECT_EQ(Values(), "1|13.50|" + stage + "|2_3|0.13|20_5_21_4|PUMPKIN_5_0|1||900|||row/row||");
  EXPECT_EQ(MercanStage::StageName(), "7@ann");
  ClearInfoLogger next;
  EXPECT_THAT(log.Take(), IsEmpty());

  next.StartProcessWith(0, true, 20, {});
  // Twelve names of nine letters with eleven slashes make 119 characters, too many for the field.
  // Both item lists then say "next" and follow in events of their own, even the empty one.
  for (int i = 0; i < 12; ++i) next.AddUsedItem("123456789");
  next.FinishProcessWith(WinInfo::FAIL, 0, 0, {{"PUMPKIN", 0}}, 0);
  EXPECT_THAT(log.Take(), ElementsAre(HasSubstr(R"("v13":"next","v14":"next")"),
                                      testing::AllOf(StartsWith("Clearinfo_usedItems"), HasSubstr(R"("v3":)")),
                                      StartsWith("Clearinfo_inventoryItems")));
}

TEST_F(CommonLogTest, AnAttemptThatNeverWentOnIsToldOfTheNextTime) {
  {
    ClearInfoLogger logger;
    logger.StartProcessWith(0, true, 20, {});
    logger.AddInventoryItem(Item::Lives);
    logger.AddInventoryItem(Item::Lives);
    world.Step(8);
    logger.SendNarrowness(WinInfo::FAIL, 0.5f);
    EXPECT_THAT(log.Take(), ElementsAre(StartsWith("Clearinfo_Narrowness")));
    // Hands over the state so far: 6 moves left of 20, so 14 used. The pause after it stands for a
    // game that is never resumed.
    logger.PauseProcessWith(1, 6, {}, 300);
    LifeCycle::Current().SetPaused(true);
  }
  // Drops whatever was sent up to here, so that the next check sees just what the new logger
  // reports.
  log.Take();
  ClearInfoLogger next;
  // Creating a logger reports the attempt left behind, with -1 as its result. Lives were added
  // twice but are listed once, unlike used items.
  EXPECT_THAT(Values(), testing::AllOf(StartsWith("-1|8.00|7@ann&"), HasSubstr("|-1_1|0.50|20_0_14_6|"),
                                       HasSubstr("|300|"), testing::Not(HasSubstr("/heart"))));
  // The leftover was consumed by the report, so a further logger finds nothing.
  ClearInfoLogger another;
  EXPECT_THAT(log.Take(), IsEmpty());
}

TEST_F(CommonLogTest, TellsHowSmoothlyItRuns) {
  PerformanceInfoLogger page("lobby");
  EXPECT_EQ(Values(), "movement|1|1|Enter|lobby||");
  for (int i = 0; i < 4; ++i) world.Step(0.5);
  page.Leave();
  page.Leave();
  // Four steps of half a second give 2.00 seconds and 4 / 2 = 2.00 frames per second. The second
  // Leave adds no event.
  EXPECT_EQ(Values(), "movement|1|1|Leave|lobby|2.00|2.00");

  world.Make("Play").Add<PerformanceInfoPlayLogger>();
  // These steps make 25.5 seconds, enough for the reports at 10 and 20 but not for one at 30.
  for (int i = 0; i < 51; ++i) world.Step(0.5);
  EXPECT_THAT(log.Take(), ElementsAre(HasSubstr(R"("v2":"1","v3":"10","v4":"7@ann","v5":"0","v6":"2.00","v7":"0")"),
                                      HasSubstr(R"("v3":"20")")));

  LoadingTimeLogger loading, interrupted;
  loading.SendLog();
  loading.SendLog();
  EXPECT_THAT(log.Take(), SizeIs(1));
  // A pause spoils the measurement, so a logger that was waiting through it sends nothing.
  LifeCycle::Current().SetPaused(true);
  interrupted.SendLog();
  EXPECT_THAT(log.Take(), IsEmpty());
}

}  // namespace
