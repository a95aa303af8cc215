/*
 * Tells a game service of achievements and counts, and reads back what arrived there. The fixture
 * gives the player 60 levels with the first 23 cleared, and the tests call the reporter and the
 * tracker directly. Answers and signing in take effect in a world step, so a test has to step
 * before it looks for their results.
 */
#include "gamelog/GameStats.h"

#include <gmock/gmock.h>

#include "engine/data/Date.h"
#include "engine/data/Preferences.h"
#include "engine/device/Device.h"
#include "engine/services/StandIns.h"
#include "foundation/Host.h"
#include "platform/GameCenterClient.h"
#include "player/Root.h"

using engine::Date;
using engine::Preferences;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;

namespace {

// A phone whose store has a game service.
struct GameStatsTest : testing::Test {
  GameStatsTest() {
    Preferences::Open();
    engine::Device::Current().facts.androidLevel = 33;
    auto root = std::make_unique<Data::Root>();
    for (int stage = 0; stage < 60; ++stage) {
      auto& level = root->levelData.emplace_back();
      level.key = std::to_string(stage);
      // 23 lies between two marks of five, so four achievements are reached and a fifth, at 25, is
      // not.
      level.record().isClear = stage < 23;
    }
    Root::SetStaticInstance(std::move(root));
  }
  static engine::GameStandIn& NewService() {
    // Resets the services before it takes the reference, which would otherwise belong to the set
    // that the reset replaces. As a member initializer it runs after the world is made and before
    // the body of the constructor.
    engine::Services::Reset();
    return static_cast<engine::GameStandIn&>(*engine::Services::Current().games);
  }
  // What was recorded since the last question: "clear_straight 3".
  std::vector<std::string> Recorded() {
    std::vector<std::string> lines;
    // The exchange empties the service's list as it is read, so each question sees what is new. An
    // event with several properties gives several lines, and a value of another type than a 64-bit
    // integer would throw.
    for (const engine::GameEvent& event : std::exchange(service.recorded, {}))
      for (const auto& [name, value] : event.properties)
        lines.push_back(name + " " + std::to_string(std::get<std::int64_t>(value)));
    return lines;
  }

  World world;
  engine::GameStandIn& service = NewService();
};

TEST_F(GameStatsTest, AchievementsAreToldOfUntilTheyAreTaken) {
  GameCenterAchievementReporter::ReportLevelClear();
  EXPECT_THAT(service.progress, SizeIs(4)) << "for 5, 10, 15 and 20 levels";
  service.progress.clear();
  GameCenterAchievementReporter::ReportLevelClear();
  EXPECT_THAT(service.progress, SizeIs(4)) << "no answer has come yet";
  // The step lets the answers arrive. What was told before is cleared after it, so that the last
  // report stands alone.
  world.Step(0.1);
  service.progress.clear();
  GameCenterAchievementReporter::ReportLevelClear();
  EXPECT_THAT(service.progress, IsEmpty());
}

TEST_F(GameStatsTest, CountsStreaksAndDays) {
  world.clock.SetUtc(Date(2026, 1, 7, 12).ticks);
  const auto clear = [] {
    GameStatsGameplayTracker::BeginAttempt();
    GameStatsGameplayTracker::FinishAttemptCleared(true);
  };
  clear();
  clear();
  EXPECT_THAT(Recorded(), IsEmpty()) << "nobody is signed in";
  GameCenter::Client::Authenticate();
  world.Step(0.1);
  // What was counted before signing in was kept and comes in its order, after the number of
  // cleared levels. That number stays at 23 because the tracker calls do not touch the level
  // records.
  EXPECT_THAT(Recorded(), ElementsAre("currentProgress 23", "clear_straight 1", "daily_clear_max 1", "clear_straight 2",
                                      "daily_clear_max 2"));
  GameStatsGameplayTracker::RecordRetry();
  EXPECT_THAT(Recorded(), ElementsAre("puzzle_retry 1")) << "no attempt was running";
  GameStatsGameplayTracker::BeginAttempt();
  GameStatsGameplayTracker::RecordRetry();
  // A retry during an attempt also counts as its failure, so two lines come where the retry
  // without an attempt gave one.
  EXPECT_THAT(Recorded(), ElementsAre("puzzle_fail 1", "puzzle_retry 1"));
  world.clock.SetUtc(Date(2026, 1, 8, 12).ticks);
  clear();
  // The day's count starts again at 1 on the new date. After the failure clear_straight reads 2,
  // where an unbroken run would have reached 3.
  EXPECT_THAT(Recorded(), ElementsAre("clear_straight 2", "daily_clear_max 1"));
  GameStatsGameplayTracker::BeginAttempt();
  // Finishing with false records nothing, and the second finish adds no failure to it.
  GameStatsGameplayTracker::FinishAttemptCleared(false);
  GameStatsGameplayTracker::FinishAttemptNotCleared();
  EXPECT_THAT(Recorded(), IsEmpty());
}

}  // namespace
