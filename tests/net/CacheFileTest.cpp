/*
 * Checks that a cached value comes back as it was last saved, or not at all. The tests save small
 * boards, step the world until a load is done, and damage the file between the two.
 */
#include "net/CacheFile.h"

#include <gtest/gtest.h>

#include "engine/data/Files.h"
#include "tests/engine/data/TemporaryFolder.h"

namespace {

struct Board {
  std::vector<std::string> names;
};
BOOST_DESCRIBE_STRUCT(Board, (), (names))

class CacheFileTest : public testing::Test {
 protected:
  CacheFileTest() { engine::Files::SetFolder(folder.Path()); }

  void Save(const std::string& name) { file.Save(std::make_shared<const Board>(Board{{name, "Bob"}})); }
  std::string FirstName() {
    // The loading needs the world's steps to go on, and its result may be taken only once it is
    // done.
    Task<std::shared_ptr<const Board>> loaded = file.Load<Board>();
    while (!loaded.IsDone()) world.Step(0.1);
    const auto board = loaded.await_resume();
    return board ? board->names.at(0) : "none";
  }

  const TemporaryFolder folder;
  World world;
  CacheFile file{"caches/board"};
};

TEST_F(CacheFileTest, KeepsTheNewestValue) {
  EXPECT_EQ(FirstName(), "none");
  // Three saves with no step between them: the last must win.
  for (const char* name : {"Ann", "Ben", "Cid"}) Save(name);
  for (int frame = 0; frame < 5; ++frame) world.Step(0.1);
  EXPECT_EQ(FirstName(), "Cid");
  // Each board holds "Bob", so finding it would mean that the file is readable text.
  EXPECT_EQ(engine::Files::Read("caches/board")->find("Bob"), std::string::npos);
}

TEST_F(CacheFileTest, GivesAllOrNothing) {
  Save("Ann");
  EXPECT_EQ(FirstName(), "Ann");
  const std::string whole = *engine::Files::Read("caches/board");
  for (std::size_t place = 0; place < whole.size(); place += 7) {
    std::string damaged = whole;
    // Flips a single bit.
    damaged[place] ^= 4;
    engine::Files::Write("caches/board", damaged);
    EXPECT_EQ(FirstName(), "none") << place;
  }
  engine::Files::Write("caches/board", whole.substr(0, whole.size() / 2));
  EXPECT_EQ(FirstName(), "none");
  Save("Ben");
  EXPECT_EQ(FirstName(), "Ben");
}

}  // namespace
