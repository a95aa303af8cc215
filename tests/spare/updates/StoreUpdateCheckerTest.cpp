#include "spare/updates/StoreUpdateChecker.h"

#include <gmock/gmock.h>

#include "engine/data/Preferences.h"
#include "engine/device/Device.h"
#include "engine/services/StandIns.h"
#include "platform/Profile.h"
#include "spare/updates/GooglePlayUpdates.h"
#include "spare/updates/TSNServerVersionSuggestionsGetter.h"
#include "tests/analytics/EventLog.h"
#include "tests/town/TownGame.h"

namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

// A store that remembers what it was asked to install.
struct Store : engine::UpdateStandIn {
  explicit Store(int versionCode) { answer = {.versionCode = versionCode}; }
  void Begin(bool isImmediate, std::function<void(const engine::UpdateAnswer&)> onEnd) override {
    begun.push_back(isImmediate ? "immediate" : "flexible");
    UpdateStandIn::Begin(isImmediate, onEnd);
  }
  std::vector<std::string> begun;
};

// The player has version 1.1.0, number 110. The store has number 130.
class StoreUpdateCheckerTest : public TownGame {
 protected:
  StoreUpdateCheckerTest() {
    engine::Preferences::Open();
    SetVersion("1.1.0", 110);
    auto made = std::make_unique<Store>(130);
    // The services own the store. This pointer is good until the destructor resets them.
    store = made.get();
    engine::Services::Current().updates = std::move(made);
    checker.StoreVersionGetter = std::make_unique<GooglePlayStoreVersionGetter>();
    checker.SystemUpdatePopupHandler = std::make_unique<GoogleSystemUpdatePopupHandler>();
  }
  ~StoreUpdateCheckerTest() override {
    engine::Services::Reset();
    Profile::SetEnableCheat(false);
  }
  static void SetVersion(const char* name, int code) {
    engine::Device::Current().facts.version = name;
    engine::Device::Current().facts.versionCode = code;
  }
  static std::string Row(const std::string& version, int code, int priority) {
    // Doubled braces are how fmt writes a single one; the plain pairs take version, code and
    // priority.
    return fmt::format(R"({{"version":"{}","versionCode":{},"priority":{},"message":"AndroidAPILevel:25"}})", version,
                       code, priority);
  }
  // What a check makes of these, with the urgency at its end; empty for none.
  std::string Check(const std::string& rows) {
    // The list has to be in place before the check asks for it.
    town.Tell("updates", "list", "[" + rows + "]");
    checker.VersionSuggestionsGetter = std::make_unique<TSNServerVersionSuggestionsGetter>();
    Finish(checker.InitializeAsync());
    const auto& found = checker.GetVersionSuggestion();
    return found ? fmt::format("{} {}", found->version, int(found->Urgency())) : "";
  }

  StoreUpdateChecker& checker = StoreUpdateChecker::Instance();
  Store* store;
  EventLog log;
};

TEST_F(StoreUpdateCheckerTest, ChoosesTheMostUrgentThatTheStoreHas) {
  // The player has 110 and the store 130. That rules out own, already installed, and ahead, not
  // yet in the store. Between a and b, both of priority 3, the newer wins.
  const std::string own = Row("1.1.0", 110, 5), a = Row("1.2.0", 120, 3), b = Row("1.3.0", 130, 3),
                    ahead = Row("1.4.0", 140, 5), urgent = Row("1.2.5", 125, 9), nonsense = Row("soon", 125, 5);
  EXPECT_EQ(Check(own), "");
  EXPECT_EQ(Check(own + "," + a + "," + b + "," + ahead), "1.3.0 3");
  // Urgency goes before version: 1.2.5 beats 1.3.0, and its priority of 9 comes out as 6. The row
  // whose version cannot be read is passed over.
  EXPECT_EQ(Check(a + "," + nonsense + "," + urgent + "," + b), "1.2.5 6");
  Profile::SetEnableCheat(true);
  // Cheat mode lifts the limit set by the store, so 140 may be suggested although the store has
  // 130.
  EXPECT_EQ(Check(a + "," + ahead), "1.4.0 5");
  Profile::SetEnableCheat(false);
  town.MakeTrouble("updates", town::Trouble("silence"));
  EXPECT_EQ(Check(a), "") << "a silent server suggests nothing";
}

TEST_F(StoreUpdateCheckerTest, WhoeverAsksHearsOnceTheCheckIsOver) {
  int heard = 0;
  // Adds 1 for a suggestion and 100 for none, so the 2 below means two calls that both had one.
  const auto hear = [&](const StoreUpdateChecker::Suggestion& found) { heard += found ? 1 : 100; };
  checker.AddCallback(hear);
  engine::SetReachability(engine::Reachability::None);
  // Asked before a check has been made and without network: the answer is false after a limited
  // wait, not an endless one.
  Task<bool> early = checker.IsStoreUpdated();
  town.Tell("updates", "list", "[" + Row("1.2.0", 120, 5) + "]");
  checker.VersionSuggestionsGetter = std::make_unique<TSNServerVersionSuggestionsGetter>();
  Task<> check = checker.InitializeAsync();
  EXPECT_FALSE(Finish(std::move(early))) << "without network it waits no longer than it may";
  engine::SetReachability(engine::Reachability::Local);
  Finish(std::move(check));
  // The check is over, so this callback is served at once, without another step.
  checker.AddCallback(hear);
  EXPECT_EQ(heard, 2);

  // Priority 5 starts an immediate update; the test with priority 2 further down gets a flexible
  // one.
  checker.ShowSystemUpdatePopup();
  Run(0.5);
  EXPECT_THAT(store->begun, ElementsAre("immediate"));
  // The first question uses up the answer, for IsNeedUpdate as well.
  EXPECT_TRUE(checker.IsNeedUpdateOnce());
  EXPECT_FALSE(checker.IsNeedUpdateOnce() || checker.IsNeedUpdate());
}

TEST_F(StoreUpdateCheckerTest, AnUpdateThatMustBeIsFollowedUp) {
  Check(Row("1.2.0", 120, 5));
  EXPECT_THAT(log.Take(), ElementsAre(AllOf(HasSubstr("storeupdate_custom"), HasSubstr("isNeeded : True"),
                                            HasSubstr("suggestPriority : MustImmediately"))));
  // Plays the update that was demanded: the player now has the suggested version.
  SetVersion("1.2.0", 120);
  Check("");
  EXPECT_THAT(log.Take(),
              ElementsAre(HasSubstr("isNeeded : False"), HasSubstr(R"(didupdated {"v1":"True","v2":"1.2.0"})")));
  // The follow-up event is sent once. This check logs just its own line.
  Check("");
  EXPECT_EQ(log.Take().size(), 1u);
}

TEST_F(StoreUpdateCheckerTest, AStoreThatIsAwayIsAskedAgain) {
  // A failed question to the store is not remembered, but a successful one is. So the first check
  // finds nothing, the second succeeds, and the third manages without the store.
  store->answer.error = -6;
  EXPECT_EQ(Check(Row("1.2.0", 120, 2)), "") << "nobody knows whether the store has it";
  store->answer.error = 0;
  EXPECT_EQ(Check(Row("1.2.0", 120, 2)), "1.2.0 2");
  store->answer.error = -6;
  EXPECT_EQ(Check(Row("1.2.0", 120, 2)), "1.2.0 2") << "it is remembered";
  checker.ShowSystemUpdatePopup();
  EXPECT_THAT(store->begun, ElementsAre("flexible"));

  // The system window needs Android level 21 or higher: 20 is refused unless cheat mode is on, and
  // 21 is enough without it.
  engine::Device::Current().facts.androidLevel = 20;
  EXPECT_FALSE(checker.IsAvailableSystemUpdatePopup());
  Profile::SetEnableCheat(true);
  EXPECT_TRUE(checker.IsAvailableSystemUpdatePopup());
  Profile::SetEnableCheat(false);
  engine::Device::Current().facts.androidLevel = 21;
  EXPECT_TRUE(checker.IsAvailableSystemUpdatePopup());
}

}  // namespace
