#include "reminders/Alarm.h"

#include <gmock/gmock.h>

#include "engine/data/Preferences.h"
#include "engine/services/StandIns.h"
#include "foundation/Host.h"

using engine::Date;
using engine::Preferences;
using testing::ElementsAre;
using testing::Key;

namespace {

class AlarmTest : public testing::Test {
 protected:
  AlarmTest() {
    Preferences::Open();
    engine::Services::Reset();
    Start();
  }
  // The program starts anew with what it has kept.
  void Start() {
    world.reset();
    world.emplace();
    world->clock.SetUtc(Date(2026, 8, 15, 12).ToUtc().ticks);
  }
  auto& Planned() { return dynamic_cast<engine::ReminderStandIn&>(*engine::Services::Current().reminders).planned; }

  std::optional<World> world;
};

TEST_F(AlarmTest, OneOfTheSameKeyTakesThePlaceOfTheFirst) {
  const Date noon(2026, 8, 15, 12);
  // Noon is the present moment, so this one is already over: it is not planned and uses up no
  // number.
  Alarm::Register("passed", "Garden", "Too late", noon);
  for (const char* key : {"a", "b", "c"}) Alarm::Register(key, "Garden", key, noon.AddHours(1));
  Start();
  // "b" was given number 1 before the restart and must find it again, with the new text and time
  // in place of the old.
  Alarm::Register("b", "Garden", "again", noon.AddHours(2));
  EXPECT_THAT(Planned(), ElementsAre(Key(0), Key(1), Key(2)));
  EXPECT_EQ(Planned().at(1).message, "again");
  EXPECT_EQ(Planned().at(1).at, noon.AddHours(2).ticks);
  Alarm::Unregister("a");
  EXPECT_THAT(Planned(), ElementsAre(Key(1), Key(2)));
}

TEST_F(AlarmTest, ALaterRunTakesAllOfThemBack) {
  // Lays down by hand what an earlier run leaves: the list, an entry under the key itself and the
  // planned reminder number 4. Taking back has to clear all three.
  Preferences::SetText("Alarm", R"([{"key":"ZD_ALARM_Daily1","index":4,"title":"Garden","msg":"Come",
      "shouldKeep":false,"dateTimeLowBits":86400000,"dateTimeHighBits":0}])");
  Preferences::SetInt("ZD_ALARM_Daily1", 4);
  Planned()[4] = {};
  Alarm::AllUnregister();
  EXPECT_TRUE(Planned().empty());
  EXPECT_FALSE(Preferences::Has("ZD_ALARM_Daily1"));
  EXPECT_EQ(Preferences::GetText("Alarm"), "[]");
}

}  // namespace
