/*
 * Tests the store of the player's values against crashes, a full disk, damaged files, a second
 * program and write protection. Outside a frame Save writes at once. Within World::Step values
 * wait for the end of the frame, unless a Scope ends, which writes right away and tells whether it
 * worked. The store belongs to the whole process: Open with a path reads a file afresh, and Open
 * without one lets go of it, which has to happen before the test's folder is removed.
 */
#include "engine/data/Preferences.h"

#include <gtest/gtest.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <filesystem>
#include <functional>

#include "engine/core/Log.h"
#include "engine/core/World.h"
#include "engine/data/KeptPreferences.h"
#include "tests/engine/data/SmallDisk.h"
#include "tests/engine/data/TemporaryFolder.h"

namespace {

using engine::KeptPreferences;
using engine::Preferences;

// Another program that does this and is killed.
void PlayAndDie(const std::function<void()>& play) {
  if (const pid_t child = fork(); child == 0) {
    play();
    // SIGKILL runs no destructors and no exit handlers, so just what has already been handed to
    // the file survives.
    kill(getpid(), SIGKILL);
  } else {
    // Without waiting, the caller might open the file while the child still holds it.
    waitpid(child, nullptr, 0);
  }
}

// Two megabytes, twice the size to which SmallDisk lets a file grow.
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
  // Deleted after a first Save, so the value is in the file and the deletion has to reach it as
  // well.
  Preferences::Delete("gone");
  Preferences::Save();

  Preferences::Open(file);
  EXPECT_EQ(Preferences::GetText("text"), "saved");
  EXPECT_EQ(Preferences::GetInt("number"), -5);
  EXPECT_EQ(Preferences::GetFloat("float"), 0.1f);
  EXPECT_EQ(Preferences::GetInt("float", 7), 7) << "another kind gives the default";
  EXPECT_FALSE(Preferences::Has("gone"));

  // The deletion and the new value are saved together, and the value set later must outlast the
  // deletion.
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
    // This frame runs to its end, so both of its values are kept.
    world.Post([&] { buy(200, 1); });
    world.Step(0.1);
    world.Post([&] {
      buy(100, 2);
      // Killed before the frame has ended: although buy has called Save, neither 100 nor 2 may be
      // found later. Coins without hammers would be half a purchase.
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
      // What was set earlier in the frame is written along with the scope, so all three keys are
      // expected below.
      Preferences::Scope purchase;
      Preferences::SetInt("receipt", 1);
      // End gives true once the receipt is stored, and that is kept as 1. This value needs a
      // second scope to get into the file, because the kill follows before the frame ends.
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
  // Counts log lines of whatever kind, so the numbers below hold as long as nothing but a refusal
  // is logged.
  const int listener = engine::Log::AddListener([&](const engine::Log::Line&) { ++refusals; });
  // The comma lets the frame run first and returns the count afterwards.
  const auto frame = [&] { return world.Step(0.1), refusals; };
  int told = 0;
  Preferences::OnFailure([&told] { ++told; });
  {
    const SmallDisk disk;
    Preferences::SetText("much", tooMuch);
    EXPECT_EQ(frame(), 1);
    EXPECT_EQ(frame(), 1) << "nothing has changed since";
    // A small change makes the store try again, and the large text that is still waiting makes it
    // fail again.
    Preferences::SetInt("little", 1);
    EXPECT_EQ(frame(), 2);
    // A scope tries at once, without waiting for a frame or a change. With the two refusals above
    // this makes the three counted below.
    EXPECT_FALSE(Preferences::Scope().End());
  }
  // The limit has gone with disk. This one change must also bring in the large text that was
  // refused before, as the check after the next Open shows.
  Preferences::SetInt("little", 2);
  frame();
  EXPECT_EQ(refusals, 3);
  // Three refusals in a row lead to a single call of the callback.
  EXPECT_EQ(told, 1) << "the player has understood it";
  Preferences::OnFailure({});
  engine::Log::RemoveListener(listener);
  Preferences::Open(file);
  EXPECT_EQ(Preferences::GetText("much"), tooMuch);
  EXPECT_EQ(Preferences::GetInt("little"), 2);
  Preferences::Open();
}

// ---- when the file is not as it should be ----

std::string Read(const std::string& file) {
  std::ifstream stream(file, std::ios::binary);
  return {std::istreambuf_iterator<char>(stream), {}};
}

constexpr int levels = 300;
std::string Key(int level) { return "levelData." + std::to_string(level); }
const std::string record = R"({"bestScore":48250,"starCount":3,"isClear":true,"locked":false,"failCount":2})";
int LevelsKept() {
  int kept = 0;
  // Compares the whole text, so a level that comes back altered counts as lost.
  for (int level = 0; level < levels; ++level) kept += Preferences::GetText(Key(level)) == record;
  return kept;
}

TEST(Preferences, LoseNoMoreThanWhatADamagedByteHits) {
  const TemporaryFolder folder;
  const std::string file = folder / "preferences.db";
  Preferences::Open(file);
  for (int level = 0; level < levels; ++level) Preferences::SetText(Key(level), record);
  Preferences::Save();
  // Closed before the file is read, so that nothing is left outside it and sound is complete.
  Preferences::Open();
  const std::string sound = Read(file);

  struct Damage {
    std::size_t place, size;
    // The most levels that may be lost, not the exact number: the checks ask for at least levels -
    // lost.
    int lost;
    const char* what;
  };
  // Each entry says where the damage begins, how many bytes it covers and what it may cost. For
  // the last one 2 * 4096 / 100 gives 81 in whole numbers, so at least 219 of the 300 levels must
  // remain. The places fit the file that these very records make, and other contents would shift
  // what they hit.
  const Damage damages[] = {{0, 1, 0, "the file's mark"},
                            {18, 1, 0, "may it be written?"},
                            {28, 1, 0, "the number of pages"},
                            {39, 1, 0, "pages that are free, which only writing needs"},
                            {47, 1, 0, "the format"},
                            {104, 1, 0, "the number of tables"},
                            {4050, 1, 0, "the table's description"},
                            {4096, 1, 8, "the kind of the topmost page, which holds a few rows"},
                            {4099, 1, 8, "how many pages lie below it"},
                            {4104, 1, 1, "the way to the last of them"},
                            {sound.size() / 2 + 2000, 1, 1, "a row"},
                            {sound.size() / 2, 4096, 2 * 4096 / 100, "a piece of the disk"}};
  int times = 0;
  for (const Damage& damage : damages) {
    SCOPED_TRACE(damage.what);
    std::string damaged = sound;
    // Turns over four bits of each byte in the range, so none of them stays as it was.
    for (std::size_t i = 0; i < damage.size; ++i) damaged[damage.place + i] ^= 0x55;
    // The stream is a temporary and closes at the end of this statement, so the file is complete
    // before Open reads it.
    std::ofstream(file, std::ios::binary) << damaged;
    EXPECT_EQ(Preferences::Open(file), Preferences::Store::Ready);
    EXPECT_GE(LevelsKept(), levels - damage.lost);
    // The number grows with each round, so a value left over from an earlier one cannot pass for
    // this one.
    Preferences::SetInt("coins", ++times);
    EXPECT_TRUE(Preferences::Scope().End());
    // Opened a second time to show that the repair has lasted: the new value is there, and no
    // further levels may be lost.
    EXPECT_EQ(Preferences::Open(file), Preferences::Store::Ready);
    EXPECT_EQ(Preferences::GetInt("coins"), times);
    EXPECT_GE(LevelsKept(), levels - damage.lost);
    Preferences::Open();
  }
  // The first round turned the first byte, 0x53, into 0x53 ^ 0x55 = 0x06. That file was the first
  // to be set aside, so it has number 1 and must hold the damaged bytes unchanged.
  EXPECT_EQ(Read(file + ".damaged-1"), '\x06' + sound.substr(1)) << "someone may mend it";
}

TEST(Preferences, BeginAnewWhereNothingCanBeRead) {
  const TemporaryFolder folder;
  const std::string file = folder / "preferences.db", damage = "this was a store once, and someone may mend it";
  // The second round finds number 1 taken and has to use 2.
  for (const char* number : {"1", "2"}) {
    folder.Write("preferences.db", damage);
    EXPECT_EQ(Preferences::Open(file), Preferences::Store::Ready);
    EXPECT_FALSE(Preferences::Has("a"));
    Preferences::SetInt("a", 1);
    EXPECT_TRUE(Preferences::Scope().End());
    Preferences::Open();
    EXPECT_EQ(Read(file + ".damaged-" + number), damage);
  }
}

// The library notices no wrong character in a value; the store does.
TEST(Preferences, GetBackWhatDamageHasTaken) {
  const TemporaryFolder folder;
  const std::string file = folder / "preferences.db";
  Preferences::Open(file);
  for (const char* key : {"wallet", "claim", "level"}) Preferences::SetText(key, std::string(key) + " as it was");
  Preferences::Save();
  // Makes the copy that BringBack draws on. The newer level set after it is not in the copy, which
  // matters for the check on level below.
  KeptPreferences::Renew();
  Preferences::SetText("level", "level as it is");
  Preferences::Save();
  Preferences::Open();
  std::string damaged = Read(file);
  // Three characters on lies within the value, so the key stays readable and the value alone is
  // wrong: "wallet as it was" becomes "walmet as it was".
  for (const char* text : {"wallet as", "claim as"}) damaged[damaged.find(text) + 3] ^= 1;
  // The first content has lost two values, the empty one has lost them all.
  for (const std::string& content : {damaged, std::string()}) {
    std::ofstream(file, std::ios::binary) << content;
    Preferences::Open(file);
    EXPECT_TRUE(KeptPreferences::AreNeeded());
    EXPECT_FALSE(Preferences::Has("wallet"));
    // The function decides by key what may come back. It turns claim away, which therefore stays
    // missing.
    EXPECT_TRUE(KeptPreferences::BringBack([](std::string_view key) { return key != "claim"; }));
    EXPECT_EQ(Preferences::GetText("wallet"), "wallet as it was");
    // A value that has survived is newer than the copy and must not be overwritten. After the
    // empty file just the older one is left.
    EXPECT_EQ(Preferences::GetText("level"), content.empty() ? "level as it was" : "level as it is");
    EXPECT_FALSE(Preferences::Has("claim"));
    // Saving settles the matter: opened again, the store no longer asks for the copy, even though
    // claim is still missing.
    Preferences::Save();
    Preferences::Open(file);
    EXPECT_FALSE(KeptPreferences::AreNeeded());
  }
  std::ofstream(file, std::ios::binary) << damaged;
  Preferences::Open(file);
  Preferences::DeleteAll();
  // After DeleteAll the copy must give nothing back, even to a function that accepts every key.
  EXPECT_FALSE(KeptPreferences::BringBack([](std::string_view) { return true; }));
  Preferences::Save();
  Preferences::Open(file);
  EXPECT_FALSE(KeptPreferences::AreNeeded()) << "whoever has deleted his account leaves nothing";
  Preferences::Open();
  // Whatever was kept beside the store must be gone as well.
  for (const auto& entry : std::filesystem::directory_iterator(folder.Path()))
    EXPECT_EQ(entry.path().filename(), "preferences.db");
}

// What was read is in memory, so the player loses nothing at all.
TEST(Preferences, OutliveDamageThatOnlyWritingMeets) {
  const TemporaryFolder folder;
  const std::string file = folder / "preferences.db", big(1000, 'b');
  Preferences::Open(file);
  // More than the library keeps in memory, or it would not look at the file again.
  for (int i = 0; i < 4000; ++i) Preferences::SetText("big" + std::to_string(i), big);
  Preferences::Save();
  Preferences::Open(file);
  // Overwrites a megabyte in place while the store has the file open. Opening for reading and
  // writing leaves the rest as it is, whereas an ofstream would empty the file first.
  std::fstream(file, std::ios::in | std::ios::out).seekp(4096) << std::string(1 << 20, '\x55');
  // One small change is enough to make the store write, and so to meet the damage.
  Preferences::SetInt("big0", 1);
  int told = 0;
  KeptPreferences::OnLateDamage([&told] { ++told; });
  // Succeeds despite the damage, since the values in memory are enough to write the store anew.
  EXPECT_TRUE(Preferences::Scope().End());
  KeptPreferences::OnLateDamage({});
  EXPECT_EQ(told, 1);
  // Read from the file again, so the checks below do not just see what was still in memory.
  Preferences::Open(file);
  EXPECT_EQ(Preferences::GetInt("big0"), 1);
  for (int i = 1; i < 4000; ++i) ASSERT_EQ(Preferences::GetText("big" + std::to_string(i)), big) << i;
  EXPECT_TRUE(std::filesystem::exists(file + ".damaged-1"));
  Preferences::Open();
}

TEST(Preferences, BelongToOneProgramAtATime) {
  const TemporaryFolder folder;
  const std::string file = folder / "preferences.db";
  int isOpen[2];
  ASSERT_EQ(pipe(isOpen), 0);
  const pid_t first = fork();
  if (first == 0) {
    Preferences::Open(file);
    Preferences::SetInt("level", 9);
    Preferences::Save();
    (void)!write(isOpen[1], "!", 1);
    while (true) pause();
  }
  char mark;
  // Blocks until the child has opened and saved the store, so the next Open surely finds it in
  // use.
  ASSERT_EQ(read(isOpen[0], &mark, 1), 1);
  EXPECT_EQ(Preferences::Open(file), Preferences::Store::InUse);
  // This 1 must neither reach the other program's file nor outlast the next Open, which finds 9.
  Preferences::SetInt("level", 1);
  EXPECT_FALSE(Preferences::Scope().End()) << "it cannot last";

  kill(first, SIGKILL);
  waitpid(first, nullptr, 0);
  EXPECT_EQ(Preferences::Open(file), Preferences::Store::Ready);
  EXPECT_EQ(Preferences::GetInt("level"), 9);
  Preferences::Open();
}

// The files are another user's, and the folder too when the whole disk is protected.
class WriteProtection {
 public:
  // With isWhole the folder itself refuses new files. Without it anybody may add files, and just
  // those already there are protected.
  WriteProtection(const std::string& folder, bool isWhole) : folder_(folder) {
    using std::filesystem::perms;
    for (const auto& entry : std::filesystem::directory_iterator(folder)) permissions(entry.path(), perms{0444});
    permissions(folder_, isWhole ? perms{0555} : perms{0777});
    constexpr uid_t nobody = 65534;
    // Root may write in spite of permissions, so it acts as another user for a while. This comes
    // last, because that user could not change the permissions of files that are not his own.
    if (user_ == 0) (void)!seteuid(nobody);
  }
  // The user is restored first, since the permissions can be changed by the owner or root alone.
  ~WriteProtection() {
    (void)!seteuid(user_);
    permissions(folder_, std::filesystem::perms::owner_all);
    for (const auto& entry : std::filesystem::directory_iterator(folder_))
      permissions(entry.path(), std::filesystem::perms::owner_all);
  }

 private:
  const std::filesystem::path folder_;
  // Taken before the constructor's body switches users, so the destructor knows whom to return to.
  const uid_t user_ = geteuid();
};

TEST(Preferences, AreReadWhereNothingCanBeWritten) {
  for (const bool isWhole : {true, false}) {
    SCOPED_TRACE(isWhole ? "the disk" : "the files");
    const TemporaryFolder folder;
    const std::string file = folder / "preferences.db";
    // Written by a program that is killed, so the store was never closed and may consist of more
    // than one file.
    PlayAndDie([&] {
      Preferences::Open(file);
      Preferences::SetInt("level", 9);
      Preferences::Save();
    });
    if (!isWhole) Preferences::Open(file), Preferences::Open();  // all is in one file now
    {
      const WriteProtection protection(folder.Path(), isWhole);
      EXPECT_EQ(Preferences::Open(file), Preferences::Store::Unwritable);
      EXPECT_EQ(Preferences::GetInt("level"), 9);
      // Can be set in memory, but it must not last: the file still says 9 once the protection is
      // gone.
      Preferences::SetInt("level", 10);
      EXPECT_FALSE(Preferences::Scope().End());
    }
    EXPECT_EQ(Preferences::Open(file), Preferences::Store::Ready);
    EXPECT_EQ(Preferences::GetInt("level"), 9);
    Preferences::Open();
  }
}

// Tidying up takes longer than a frame has.
TEST(Preferences, TidyUpBetweenScenesOnly) {
  const TemporaryFolder folder;
  const std::string file = folder / "preferences.db";
  Preferences::Open(file);
  engine::World world;
  // Each frame stores another text of two megabytes, yet the file stays smaller than a single one,
  // because the changes wait outside it.
  for (int frame = 0; frame < 3; ++frame) {
    Preferences::SetText("note", std::string(tooMuch.size(), static_cast<char>('a' + frame)));
    world.Step(0.1);
  }
  EXPECT_LT(std::filesystem::file_size(file), tooMuch.size());
  // A change of scene is the moment for the slow work, and within the next frames the text has to
  // arrive in the file itself.
  world.LoadScene("another");
  for (int frame = 0; frame < 3; ++frame) world.Step(0.1);
  EXPECT_GT(std::filesystem::file_size(file), tooMuch.size());
  Preferences::Open();
}

}  // namespace
