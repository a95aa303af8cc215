/*
 * Tests file access by paths relative to one folder, and two things that keep their files there:
 * enciphered texts, and a file that is stored twice. The folder is a setting of the whole process,
 * so the fixture points it at a temporary one and takes it back afterwards.
 */
#include "engine/data/Files.h"
#include "engine/data/KeptFile.h"

#include <gmock/gmock.h>

#include "engine/data/Secrets.h"
#include "tests/engine/data/TemporaryFolder.h"

namespace {

using engine::Files;
using engine::Secrets;

struct FilesTest : testing::Test {
  FilesTest() { Files::SetFolder(folder.Path()); }
  // This runs before the member folder is destroyed, so Files has let go of the folder by the time
  // it is removed.
  ~FilesTest() override { Files::SetFolder({}); }
  TemporaryFolder folder;
};

TEST_F(FilesTest, ReadsWritesMovesAndDeletes) {
  EXPECT_EQ(Files::Read("caches/teams"), std::nullopt);
  Files::Write("caches/teams", "first");
  Files::Write("caches/teams", "second");
  Files::Append("caches/log", "a");
  Files::Append("caches/log", "b");
  EXPECT_EQ(Files::Read("caches/teams"), "second");
  EXPECT_EQ(Files::Read("caches/log"), "ab");

  const auto entries = Files::List("caches");
  ASSERT_EQ(entries.size(), 2u);
  EXPECT_EQ(entries[0].name, "log");
  // The entries come sorted by name, so the second is teams, with the six letters of its last
  // text.
  EXPECT_EQ(entries[1].size, 6u);

  // The target exists, and Move must not replace it as Write does.
  EXPECT_THROW(Files::Move("caches/log", "caches/teams"), std::runtime_error);
  Files::Move("caches/log", "caches/old");
  EXPECT_FALSE(Files::Exists("caches/log"));
  Files::Delete("caches");
  // Deleting what is already gone is no error.
  Files::Delete("caches");
  EXPECT_THAT(Files::List("caches"), testing::IsEmpty());
}

TEST_F(FilesTest, TakesForeignTextsOnlyAsOnePartOfAPath) {
  for (const char* text : {"", ".", "..", "a/b", "a\\b", "..\\a", "a\n"}) EXPECT_FALSE(Files::IsPathPart(text)) << text;
  EXPECT_EQ(Files::PathPart("garden 2.json"), "garden 2.json");
  EXPECT_THROW(Files::PathPart("../key"), std::invalid_argument);
}

TEST_F(FilesTest, KeepsSecrets) {
  const std::string stored = Secrets::Encipher("a session");
  EXPECT_EQ(Secrets::Decipher(stored), "a session");
  EXPECT_NE(Secrets::Encipher("a session"), stored);
  std::string changed = stored;
  // Whatever stands there, another letter takes its place.
  changed[30] = changed[30] == 'A' ? 'B' : 'A';
  EXPECT_EQ(Secrets::Decipher(changed), std::nullopt);
  EXPECT_EQ(Secrets::Decipher("a session"), std::nullopt);
  using std::filesystem::perms;
  EXPECT_EQ(std::filesystem::status(folder / "secret.key").permissions(), perms::owner_read | perms::owner_write);
}

// However one byte of either file is changed, and whichever file is gone.
TEST_F(FilesTest, KeepsWhatMustNotBeLostTwice) {
  const engine::KeptFile key("key", 5);
  Files::Write("key", "12345");
  EXPECT_EQ(key.Read(), "12345") << "from before there was a copy";
  // Taken after the first Read, because both files have to match this byte for byte once they are
  // mended.
  const std::string whole = *Files::Read("key");
  for (const char* file : {"key", "key.copy"}) {
    for (std::size_t i = 0; i < whole.size(); ++i) {
      std::string changed = whole;
      // Turning over the lowest bit changes a byte whatever its value.
      changed[i] ^= 1;
      Files::Write(file, changed);
      ASSERT_EQ(key.Read(), "12345") << file << i;
      ASSERT_EQ(Files::Read(file), whole) << "it is mended";
    }
    Files::Delete(file);
    EXPECT_EQ(key.Read(), "12345");
  }
}

}  // namespace
