/*
 * Takes levels and their index through the binary format and back, and checks what the loader lets
 * into the game. The first tests work on bytes in memory with DataBuilder. LevelLoading writes a
 * level file into a temporary folder and points the shared Resources at it, so that the real
 * loader reads it. The last test walks through the shipped index and loads each level it lists.
 */
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

#include "engine/core/Guard.h"
#include "engine/data/Codecs.h"
#include "engine/data/Resources.h"
#include "puzzle/level/DataBuilder.h"
#include "puzzle/level/LevelGameDataLoader.h"
#include "puzzle/level/LevelIndex.h"

using namespace std::string_literals;

namespace {

// A valid level of two cells, with one entry for each cell in the layer, block and direction
// lists. The loader accepts it as it is, so a test that changes one thing knows what a refusal is
// due to. Zeros inside lists and a negative position are there because a writer could easily lose
// them.
Data::LevelGameData SmallLevel() {
  Data::LevelGameData level;
  level.key = "levelData.3";
  level.stage = 3;
  level.touchLimit = 20;
  level.width = 2;
  level.height = 1;
  level.dynamicRate = 0;
  level.layerInfo = {{+LayerType::CAGE, 1, 0}, {0, 0, +LayerType2::SINKERHOLE}};
  level.blockInfo = {{+BlockType::BLOCKER, 30, 2, 0}, {+BlockType::NORMAL, 0, 0, +BlockColor::RED}};
  level.directionInfo = {{1, 1}, {0, 0}};
  level.missionInfo = {{.missionType = 1, .type = 4, .detailType = 1, .missionCount = 8}};
  level.spawnInfo = {{.blockType = 4, .max = 3, .cols = {0, 4}, .spawnColor = 1}};
  level.rate = {0, 5};
  level.starCondition = {100, 200, 300};
  level.tutorial.resize(1);
  level.tutorial[0].message = "Tap!";
  level.tutorial[0].tutorialType = Data::TutorialModel::TutorialDetailType::MISSION;
  level.tutorial[0].position = -1.5f;
  level.tutorial[0].pointArray = {{1, 0}};
  return level;
}

// A folder of assets with one level file.
class LevelLoading : public testing::Test {
 protected:
  void SetUp() override {
    std::filesystem::create_directories(folder / "levels");
    engine::Resources::Open(folder.string());
  }
  void TearDown() override {
    // Resources are shared by the whole process, and other tests here read the real assets through
    // them. They go back before the folder is deleted.
    engine::Resources::Open("assets");
    std::filesystem::remove_all(folder);
  }
  std::optional<Data::LevelGameData> Load(const std::string& bytes) {
    // The stream is a temporary that closes at the end of this statement, so the file is complete
    // before the folder is opened again and read.
    std::ofstream(folder / "levels" / "0.bin.bytes", std::ios::binary) << bytes;
    engine::Resources::Open(folder.string());
    return Data::LevelGameDataLoader::LoadLevelGameData(0);
  }

  // A new name for each test object keeps tests that run side by side out of each other's files.
  const std::filesystem::path folder = std::filesystem::temp_directory_path() / engine::NewGuid();
};

}  // namespace

TEST(LevelFile, KeepsEveryFieldAndEveryByte) {
  const Data::LevelGameData level = SmallLevel();
  const std::string bytes = DataBuilder::Serialize(level);
  Data::LevelGameData read;
  DataBuilder::Deserialize(bytes, read);
  EXPECT_EQ(read, level);
  // Equal bytes also catch what comparing levels cannot, such as a changed order of the fields.
  EXPECT_EQ(DataBuilder::Serialize(read), bytes);
}

TEST(LevelFile, ReadsWhatOthersWrote) {
  Data::LevelGameData level;
  // stage 7, rate packed, an unknown field, width left out
  DataBuilder::Deserialize("\x08\x07\x42\x02\x01\x09\xA0\x06\x01"s, level);
  EXPECT_EQ(level.stage, 7);
  EXPECT_EQ(level.rate, (std::vector<int>{1, 9}));
  // A member that the bytes do not mention keeps the value it was built with.
  EXPECT_EQ(level.width, 9);

  Data::LevelIndex index;
  DataBuilder::Deserialize("\x12\x02\x10\x14\x52\x04\xA2\x06\x01k"s, index);
  EXPECT_EQ(index.itemUnlockLevel, (Data::ItemUnlockLevel{.drill = 7, .row = 20, .col = 15, .shuffle = 18}));
  EXPECT_EQ(index.options.key, "k");
}

TEST(LevelFile, RefusesDamage) {
  Data::LevelGameData level;
  const std::string bytes = DataBuilder::Serialize(SmallLevel());
  // Without its last three bytes the data must throw, not pass as a shorter level.
  EXPECT_THROW(DataBuilder::Deserialize(bytes.substr(0, bytes.size() - 3), level), std::exception);
  EXPECT_THROW(DataBuilder::Deserialize("\x7A\x02\x20\x02"s, level), std::exception) << "a touch type beyond the last";
}

TEST(LevelFile, OutlivesWhatTheFuzzerFound) {
  // The try is the body of the loop, so a seed that is refused does not keep the next ones from
  // being read. Refusing is a good answer here; a crash, or a level with fewer blocks than cells,
  // is not.
  for (const auto& seed : std::filesystem::directory_iterator("tests/puzzle/level/seeds")) try {
      std::ifstream file(seed.path(), std::ios::binary);
      const auto level = Data::LevelGameDataLoader::Read(std::string(std::istreambuf_iterator<char>(file), {}));
      EXPECT_GE(level.blockInfo.size(), static_cast<std::size_t>(level.width * level.height)) << seed.path();
    } catch (const std::exception&) {
    }
}

TEST_F(LevelLoading, GivesOnlyLevelsThatCanBePlayed) {
  EXPECT_FALSE(Data::LevelGameDataLoader::LoadLevelGameData(-1));
  EXPECT_EQ(Load(DataBuilder::Serialize(SmallLevel())), SmallLevel());

  // True only if no level comes back and exactly one error was caught on the way. The loader thus
  // reports the damage once and does not throw it at its caller.
  const auto refuses = [this](auto change) {
    Data::LevelGameData level = SmallLevel();
    change(level);
    const int before = engine::CaughtCount();
    return !Load(DataBuilder::Serialize(level)) && engine::CaughtCount() == before + 1;
  };
  EXPECT_TRUE(refuses([](auto& level) { level.blockInfo.pop_back(); }));
  EXPECT_TRUE(refuses([](auto& level) { level.directionInfo.pop_back(); }));
  // The two sides multiply to 2^40 cells, more than 32 bits hold, so a size check that multiplies
  // plain ints would overflow.
  EXPECT_TRUE(refuses([](auto& level) { level.width = level.height = 1 << 20; }));
  EXPECT_TRUE(refuses([](auto& level) { level.height = 0; }));
  EXPECT_TRUE(refuses([](auto& level) { level.directionInfo[0].directionType = 5; }));
  // The second cell becomes water and the list of directions is emptied as a whole, which is
  // another case than the list above that is one entry short.
  EXPECT_TRUE(refuses([](auto& level) {
    level.blockInfo[1].blockType = +BlockType::WATER;
    level.directionInfo.clear();
  })) << "water needs a flow of its own";
}

TEST(Levels, AllLoadWithTheirIndex) {
  const std::string bytes = engine::Resources::Load<engine::TextAsset>("Data.Root.MASTER.bin")->text;
  Data::LevelIndex index;
  DataBuilder::Deserialize(bytes, index);
  EXPECT_EQ(DataBuilder::Serialize(index), bytes);
  ASSERT_TRUE(index.itemUnlockLevel);
  EXPECT_EQ(index.gamedata.key, "gamedata");
  ASSERT_GE(index.levelData.size(), 20u);
  for (const Data::LevelEntry& entry : index.levelData) {
    EXPECT_EQ(entry.key, "levelData." + std::to_string(entry.stage));
    const auto level = Data::LevelGameDataLoader::LoadLevelGameData(entry.stage);
    ASSERT_TRUE(level) << entry.stage;
    // Goals are stored in the index as well as in the level file, and the two copies must agree.
    EXPECT_EQ(level->missionInfo, entry.missionInfo);
    EXPECT_EQ(level->rate.size(), 6u);
    EXPECT_EQ(level->easyRate.size(), 6u);
  }
}
