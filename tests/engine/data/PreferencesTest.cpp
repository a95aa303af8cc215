#include "engine/data/Preferences.h"

#include <gmock/gmock.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>

#include "tests/engine/data/TemporaryFolder.h"

namespace {

using engine::Preferences;

TEST(Preferences, KeepWhatWasSavedAndNothingElse) {
  const TemporaryFolder folder;
  const std::string file = folder / "player/preferences.db";
  if (const pid_t child = fork(); child == 0) {
    Preferences::Open(file);
    Preferences::SetText("a", "saved");
    Preferences::SetInt("number", -5);
    Preferences::SetFloat("float", 0.1f);
    Preferences::SetInt("gone", 1);
    Preferences::Save();
    Preferences::Delete("gone");
    Preferences::Save();
    Preferences::SetText("b", "not saved");
    kill(getpid(), SIGKILL);
  } else {
    waitpid(child, nullptr, 0);
  }

  Preferences::Open(file);
  EXPECT_EQ(Preferences::GetText("a"), "saved");
  EXPECT_EQ(Preferences::GetInt("number"), -5);
  EXPECT_EQ(Preferences::GetFloat("float"), 0.1f);
  EXPECT_EQ(Preferences::GetInt("float", 7), 7) << "another kind gives the default";
  EXPECT_FALSE(Preferences::Has("gone"));
  EXPECT_FALSE(Preferences::Has("b"));

  Preferences::DeleteAll();
  Preferences::SetInt("new", 1);
  EXPECT_TRUE(Preferences::Save());
  Preferences::Open(file);
  EXPECT_FALSE(Preferences::Has("a"));
  EXPECT_TRUE(Preferences::Has("new"));
  Preferences::Open();
}

TEST(Preferences, SetADamagedStoreAside) {
  const TemporaryFolder folder;
  const std::string file = folder / "preferences.db", damage = "this was a store once, and someone may mend it";
  for (int time = 1; time <= 2; ++time) {
    folder.Write("preferences.db", damage);
    Preferences::Open(file);
    EXPECT_FALSE(Preferences::Has("a"));
    Preferences::SetInt("a", 1);
    EXPECT_TRUE(Preferences::Save());
    Preferences::Open(file);
    EXPECT_TRUE(Preferences::Has("a"));
    Preferences::Open();
    std::ifstream aside(file + ".damaged-" + std::to_string(time));
    EXPECT_EQ(std::string(std::istreambuf_iterator<char>(aside), {}), damage);
  }
}

TEST(Preferences, SetAStoreAsideThatIsDamagedWithin) {
  const TemporaryFolder folder;
  const std::string file = folder / "preferences.db";
  Preferences::Open(file);
  for (int i = 0; i < 2000; ++i) Preferences::SetText("level" + std::to_string(i), std::string(50, 'x'));
  Preferences::Save();
  Preferences::Open();
  std::fstream(file, std::ios::in | std::ios::out).seekp(20'000) << std::string(8192, '\x55');
  Preferences::Open(file);
  EXPECT_FALSE(Preferences::Has("level0"));
  EXPECT_TRUE(std::filesystem::exists(file + ".damaged-1"));
  Preferences::Open();
}

}  // namespace
