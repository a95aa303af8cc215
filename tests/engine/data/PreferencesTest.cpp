#include "engine/data/Preferences.h"

#include <gtest/gtest.h>
#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <functional>

#include "engine/core/Log.h"
#include "engine/core/World.h"
#include "tests/engine/data/TemporaryFolder.h"

namespace {

using engine::Preferences;

// Another program that does this and is killed.
void PlayAndDie(const std::function<void()>& play) {
  if (const pid_t child = fork(); child == 0) {
    play();
    kill(getpid(), SIGKILL);
  } else {
    waitpid(child, nullptr, 0);
  }
}

// No file grows beyond a megabyte, as on a full disk.
class SmallDisk {
 public:
  SmallDisk() {
    getrlimit(RLIMIT_FSIZE, &before_);
    std::signal(SIGXFSZ, SIG_IGN);
    const rlimit small{1 << 20, before_.rlim_max};
    setrlimit(RLIMIT_FSIZE, &small);
  }
  ~SmallDisk() { setrlimit(RLIMIT_FSIZE, &before_); }

 private:
  rlimit before_{};
};
const std::string tooMuch(2 << 20, 'x');

TEST(Preferences, KeepEachKindOfValue) {
  const TemporaryFolder folder;
  const std::string file = folder / "player/preferences.db";
  Preferences::Open(file);
  Preferences::SetText("text", "saved");
  Preferences::SetInt("number", -5);
  Preferences::SetFloat("float", 0.1f);
  Preferences::SetInt("gone", 1);
  Preferences::Save();
  Preferences::Delete("gone");
  Preferences::Save();

  Preferences::Open(file);
  EXPECT_EQ(Preferences::GetText("text"), "saved");
  EXPECT_EQ(Preferences::GetInt("number"), -5);
  EXPECT_EQ(Preferences::GetFloat("float"), 0.1f);
  EXPECT_EQ(Preferences::GetInt("float", 7), 7) << "another kind gives the default";
  EXPECT_FALSE(Preferences::Has("gone"));

  Preferences::DeleteAll();
  Preferences::SetInt("new", 1);
  Preferences::Save();
  Preferences::Open(file);
  EXPECT_FALSE(Preferences::Has("text"));
  EXPECT_TRUE(Preferences::Has("new"));
  Preferences::Open();
}

TEST(Preferences, LastFromFrameToFrame) {
  const TemporaryFolder folder;
  const std::string file = folder / "preferences.db";
  const auto buy = [](int coins, int hammers) {
    Preferences::SetInt("coins", coins);
    Preferences::Save();  // waits, or a crash between the two would cost the player a hammer
    Preferences::SetInt("hammers", hammers);
  };
  PlayAndDie([&] {
    Preferences::Open(file);
    engine::World world;
    world.Post([&] { buy(200, 1); });
    world.Step(0.1);
    world.Post([&] {
      buy(100, 2);
      kill(getpid(), SIGKILL);
    });
    world.Step(0.1);
  });
  Preferences::Open(file);
  EXPECT_EQ(Preferences::GetInt("coins"), 200);
  EXPECT_EQ(Preferences::GetInt("hammers"), 1);
  Preferences::Open();
}

TEST(Preferences, LastWithinAFrameOnceAScopeSaysSo) {
  const TemporaryFolder folder;
  const std::string file = folder / "preferences.db";
  PlayAndDie([&] {
    Preferences::Open(file);
    engine::World world;
    world.Post([] {
      Preferences::SetInt("earlier in the frame", 1);
      Preferences::Scope purchase;
      Preferences::SetInt("receipt", 1);
      Preferences::SetInt("confirmed", purchase.End());
      (void)Preferences::Scope().End();
      kill(getpid(), SIGKILL);
    });
    world.Step(0.1);
  });
  Preferences::Open(file);
  for (const char* key : {"earlier in the frame", "receipt", "confirmed"})
    EXPECT_EQ(Preferences::GetInt(key), 1) << key;
  Preferences::Open();
}

TEST(Preferences, TryAgainWithTheNextChangeWhatTheStoreRefused) {
  const TemporaryFolder folder;
  const std::string file = folder / "preferences.db";
  engine::World world;
  Preferences::Open(file);
  int refusals = 0;
  const int listener = engine::Log::AddListener([&](const engine::Log::Line&) { ++refusals; });
  const auto frame = [&] { return world.Step(0.1), refusals; };
  {
    const SmallDisk disk;
    Preferences::SetText("much", tooMuch);
    EXPECT_EQ(frame(), 1);
    EXPECT_EQ(frame(), 1) << "nothing has changed since";
    Preferences::SetInt("little", 1);
    EXPECT_EQ(frame(), 2);
    EXPECT_FALSE(Preferences::Scope().End());
  }
  Preferences::SetInt("little", 2);
  frame();
  EXPECT_EQ(refusals, 3);
  engine::Log::RemoveListener(listener);
  Preferences::Open(file);
  EXPECT_EQ(Preferences::GetText("much"), tooMuch);
  EXPECT_EQ(Preferences::GetInt("little"), 2);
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
    EXPECT_TRUE(Preferences::Scope().End());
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
