/*
 * Tests loading assets from a folder, where the requested type decides which files come into
 * question. A loader turns a file into an object. Records are JSON files that name further assets,
 * and those are loaded along with them. Resources are shared by the whole process, and FreeUnused
 * drops what nobody holds any more.
 */
#include "engine/data/Resources.h"

#include <gmock/gmock.h>

#include "engine/core/World.h"
#include "tests/engine/data/TemporaryFolder.h"

namespace {

using engine::Asset;
using engine::Resources;
using engine::Task;
using engine::TextAsset;

struct Picture {
  std::string drawing;
  // The number of living pictures, by which a test sees whether an asset has really been freed.
  inline static int count = 0;
  explicit Picture(std::string drawing) : drawing(std::move(drawing)) { ++count; }
  ~Picture() { --count; }
};
struct Album {
  std::string title;
  // A record gives these as names, and reading it turns them into loaded assets.
  std::vector<Asset<Picture>> pictures;
};
BOOST_DESCRIBE_STRUCT(Album, (), (title, pictures))

struct ResourcesTest : testing::Test {
  ResourcesTest() {
    // The three bytes in front are the UTF-8 byte order mark. It stands before a binary file and
    // before a text, to show that just the text loses it.
    folder.Write("levels/0.bin.bytes", "\xEF\xBB\xBFlevel");
    folder.Write("words.txt", "\xEF\xBB\xBFwords");
    folder.Write("art/common/black.svg", "<svg/>");
    folder.Write("art/rose.svg", "<rose/>");
    // The member "is" names the type, by which LoadAll<Album> later tells albums from other
    // records.
    folder.Write("albums/Summer.asset", R"({"is":"Album","title":"Summer","pictures":["black","rose"]})");
    folder.Write("albums/Autumn.asset", R"({"is":"Album"})");
    folder.Write("albums/Torn.asset", R"({"is":"Album","pictures":["tulip"]})");
    folder.Write("albums/Other.asset", R"({"is":"Something"})");
    Resources::Open(folder.Path());
    Resources::AddLoader<Picture>(
        {".svg"}, [](const Resources::File& file) { return std::make_shared<Picture>(file.Read()); }, true);
  }
  // Resources outlive the test, so they must not go on pointing at a folder that is about to be
  // removed.
  ~ResourcesTest() override { Resources::Open("assets"); }
  TemporaryFolder folder;
};

TEST_F(ResourcesTest, AreFoundByNameAndType) {
  EXPECT_EQ(Resources::Load<TextAsset>("levels/0.bin")->text, "\xEF\xBB\xBFlevel") << "bytes stay as they are";
  EXPECT_EQ(Resources::Load<TextAsset>("words")->text, "words");
  // A text needs its whole path, while the pictures below are found by their name alone.
  EXPECT_FALSE(Resources::Load<TextAsset>("0.bin"));
  EXPECT_FALSE(Resources::Load<TextAsset>("art/rose")) << "a picture is no text";
  // There is no folder UI/Common here, so the last part of the path has to be enough to find
  // art/common/black.
  EXPECT_EQ(Resources::Load<Picture>("UI/Common/black").Name(), "black");
  EXPECT_EQ(Resources::Load<Picture>("black"), Resources::Load<Picture>("art/common/black"));
  // What is missing gives an empty asset, and using it throws instead of following a null pointer.
  EXPECT_THROW(Resources::Load<Picture>("tulip")->drawing.clear(), engine::MissingObject);
}

TEST_F(ResourcesTest, AnotherFolderCanStandInForSome) {
  const TemporaryFolder other;
  other.Write("words.txt", "other words");
  // The second folder is asked first. It has no rose, which therefore still comes from the first,
  // through the loader that the fixture has added.
  Resources::Open(folder.Path(), other.Path());
  EXPECT_EQ(Resources::Load<TextAsset>("words")->text, "other words");
  EXPECT_EQ(Resources::Load<Picture>("rose")->drawing, "<rose/>");
}

TEST_F(ResourcesTest, RecordsBringTheirAssetsAlong) {
  auto summer = Resources::Load<Album>("albums/Summer");
  ASSERT_TRUE(summer);
  EXPECT_EQ(summer->pictures.at(1)->drawing, "<rose/>");
  // Assets are written with their path but without the ending, whatever short name the record
  // used.
  EXPECT_EQ(engine::ToJsonText(*summer), R"({"title":"Summer","pictures":["art/common/black","art/rose"]})");

  std::vector<std::string> names;
  // Of the four records Torn drops out because there is no tulip, and Other because of its type.
  for (const auto& album : Resources::LoadAll<Album>("albums")) names.push_back(album.Name());
  EXPECT_THAT(names, testing::ElementsAre("Autumn", "Summer")) << "neither the damaged one nor another record";
}

TEST_F(ResourcesTest, StayWhileSomebodyHoldsThem) {
  auto summer = Resources::Load<Album>("albums/Summer");
  // The album alone holds its two pictures, and that has to be enough to keep them.
  Resources::FreeUnused();
  EXPECT_EQ(Picture::count, 2);
  const auto rose = summer->pictures.at(1);
  // With the album gone nobody holds black, while rose is still held by the variable above.
  summer = nullptr;
  Resources::FreeUnused();
  EXPECT_EQ(Picture::count, 1);
}

// A coroutine of its own, because co_await cannot stand in the body of a test.
Task<Asset<Picture>> LoadRose() { co_return co_await Resources::LoadAsync<Picture>("rose"); }

TEST_F(ResourcesTest, InMemoryNeedNoWaiting) {
  engine::World world;
  auto first = LoadRose();
  // No frame has run yet, so the load cannot have finished.
  EXPECT_FALSE(first.IsDone());
  world.Step(0.1);
  world.Step(0.1);
  EXPECT_TRUE(first.IsDone());
  // The rose is in memory by now, so the task runs to its end without a single frame.
  EXPECT_TRUE(LoadRose().IsDone());
}

}  // namespace
