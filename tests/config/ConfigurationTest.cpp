/*
 * Checks how the configuration turns JSON values into the type asked for, remembers defaults,
 * outlives a damaged file and loads across frames. Load writes the file first, then opens the
 * folder and reads it, because the configuration takes its file from the resources opened last.
 */
#include "config/Configuration.h"

#include <gmock/gmock.h>

#include "engine/data/Resources.h"
#include "tests/engine/data/TemporaryFolder.h"

namespace {

struct ConfigurationTest : testing::Test {
  void Load(const std::string& json) {
    folder.Write("dozavozar.configuration.json", json);
    engine::Resources::Open(folder.Path());
    Configuration::LoadOrCreate();
  }
  // This body runs before the members are destroyed, so the resources leave the temporary folder
  // before it goes.
  ~ConfigurationTest() override { engine::Resources::Open("assets"); }
  TemporaryFolder folder;
  World world;
};

TEST_F(ConfigurationTest, ConvertsAndRemembersDefaults) {
  Load(R"({"seconds":5,"half":2.5,"word":"yes","list":[],"on":"TRUE","large":1e12})");
  EXPECT_EQ(Configuration::Get("seconds", -1.0f), 5);
  // The type of the default picks the conversion: 2.5 is cut to 2 as an int but stays "2.5" as a
  // string.
  EXPECT_EQ(Configuration::Get("half", 0), 2);
  EXPECT_EQ(Configuration::Get<std::string>("half", ""), "2.5");
  EXPECT_TRUE(Configuration::Get("on", false));
  // A word that is no boolean and a number beyond the range of int throw, while a list quietly
  // gives the default.
  EXPECT_THROW(Configuration::Get("word", false), std::runtime_error);
  EXPECT_THROW(Configuration::Get("large", 0), std::runtime_error);
  EXPECT_EQ(Configuration::Get("list", 3), 3);

  EXPECT_FALSE(Configuration::Get("none", false));
  EXPECT_FALSE(Configuration::Get("none", true)) << "the first default stays";
  // Set replaces the remembered default, so the false passed next has no effect.
  EXPECT_TRUE(Configuration::Set("none", true));
  EXPECT_TRUE(Configuration::Get("none", false));
}

TEST_F(ConfigurationTest, KeepsWhatItHasWhenTheFileIsDamaged) {
  Load(R"({"a":1})");
  EXPECT_THROW(Load("[]"), engine::JsonMappingError);
  EXPECT_THROW(Load("{"), engine::JsonSyntaxError);
  EXPECT_EQ(Configuration::Get("a", 0), 1);
}

TEST_F(ConfigurationTest, LoadsInALaterFrame) {
  Load("{}");
  engine::Resources::Open(folder.Path());
  auto load = Configuration::LoadOrCreateAsync();
  EXPECT_FALSE(load.IsDone());
  for (int i = 0; i < 3; ++i) world.Step(0.1);
  EXPECT_TRUE(load.IsDone());
  // The file has no "a", so the default comes back, and without a wait, as the loading is over.
  EXPECT_EQ(Configuration::GetAsync("a", 4).await_resume(), 4);
}

}  // namespace
