/*
 * Checks how the player's records are counted, saved, loaded and compared, and how a data set is
 * drawn and remembered. The fixture gives each test a world and a root of five level entries, with
 * preferences opened for the tests that store texts. One test puts an in-memory file system in
 * place of the usual one, and takes it out again at the end.
 */
#include <gmock/gmock.h>

#include <map>

#include "engine/core/Log.h"
#include "engine/core/World.h"
#include "engine/data/Preferences.h"
#include "engine/device/Device.h"
#include "player/DataSetLoader.h"
#include "player/JsonFileSystem.h"
#include "player/Root.h"

using engine::Preferences;

namespace {

// What tools install to write the root's texts.
class TextsInMemory : public ResourceFileSystem {
 public:
  // The map is static because the test hands the object itself over to JsonFileSystem and still
  // has to look at the texts. The transparent comparison lets find take a string_view without
  // making a string.
  static inline std::map<std::string, std::string, std::less<>> texts;

  std::string Read(std::string_view name) override { return texts.find(name)->second; }
  void Write(std::string_view name, std::string_view content) override { texts[std::string(name)] = content; }
};

class PlayerRecords : public testing::Test {
 protected:
  PlayerRecords() { Preferences::Open(); }

  engine::World world;
  Data::Root root{Data::LevelIndex(5)};
};

}  // namespace

TEST_F(PlayerRecords, CountLevelsAndStars) {
  EXPECT_EQ(root.LastLevel(), 0);
  EXPECT_EQ(root.LastClearLevelIndex(), -1);
  // The gap at 2 matters. The last level is the first one not cleared, 2, and the last clear index
  // stops just before it at 1, although 3 is cleared too.
  for (const int cleared : {0, 1, 3}) root.levelData[static_cast<std::size_t>(cleared)].record().isClear = true;
  root.levelData[0].record().starCount = 3;
  root.levelData[1].record().starCount = 2;
  EXPECT_EQ(root.LastLevel(), 2);
  EXPECT_EQ(root.LastClearLevelIndex(), 1);
  EXPECT_EQ(root.StarCount(), 5);
  EXPECT_EQ(root.ThreeStarCount(), 1);
  for (auto& level : root.levelData) level.record().isClear = true;
  // With all five cleared there is no next level, so the answer stays at the last index, 4, rather
  // than going on to 5.
  EXPECT_EQ(root.LastLevel(), 4);
  EXPECT_EQ(root.LastClearLevelIndex(), 4);
}

TEST_F(PlayerRecords, LastUnderTheirKeys) {
  // Saving before anything has asked for the record writes nothing. The later call of record() is
  // what makes the next save write a text.
  root.gamedata.SaveContext();
  EXPECT_FALSE(Preferences::Has("gamedata")) << "nobody has read it";

  root.gamedata.record().carrotLevel = 2;
  root.gamedata.SaveContext();
  // The whole text is compared, so the names, order and defaults of the members are all fixed
  // here, as is null for an empty postSystem.
  EXPECT_EQ(Preferences::GetText("gamedata"),
            R"({"isPlaying":false,"postSystem":null,"carrotLevel":2,"carrotUpdateIndex":0,"isLastLevelPlay":true,)"
            R"("isCarrotUnlock":false,"lastHotTimeReceiveDate":0,"takenPosts":[]})");

  Preferences::SetText("gamedata", R"({"carrotLevel":3,"from a later version":1})");
  EXPECT_TRUE(root.gamedata.LoadContext());
  EXPECT_EQ(root.gamedata.record().carrotLevel, 3);
  EXPECT_TRUE(root.gamedata.record().isLastLevelPlay) << "older texts leave the default";
}

TEST_F(PlayerRecords, SetAsideWhatDoesNotFit) {
  std::vector<std::string> log;
  // The listener writes into a local vector by reference, so it has to be removed before this
  // function ends.
  const int listener = engine::Log::AddListener([&](const engine::Log::Line& line) { log.emplace_back(line.text); });
  const std::string torn = "{\"piggyBankCoin\":12",
                    bad = R"({"piggyBankCoin":12,"isConvertEvent":[],"teamChestPrevStarCount":3})";
  // The first text breaks off before its closing brace; the second is complete but has a list
  // where isConvertEvent expects something else. Loading the second one twice must keep only one
  // copy of it.
  for (const std::string& text : {torn, bad, bad}) {
    Preferences::SetText("userdata", text);
    root.userdata.LoadContext();
  }
  EXPECT_EQ(root.userdata.record().piggyBankCoin, 12) << "one bad member costs no other";
  EXPECT_EQ(root.userdata.record().teamChestPrevStarCount, 3);
  root.userdata.SaveContext();
  // Looked up after a save of the record, so the unreadable texts have to stand under keys of
  // their own, numbered from 1.
  EXPECT_EQ(Preferences::GetText("userdata.unreadable-1"), torn);
  EXPECT_EQ(Preferences::GetText("userdata.unreadable-2"), bad);
  EXPECT_FALSE(Preferences::Has("userdata.unreadable-3")) << "each start would add one";
  EXPECT_THAT(
      log, testing::Contains(testing::AllOf(testing::HasSubstr("'userdata'"), testing::HasSubstr("isConvertEvent"))));
  engine::Log::RemoveListener(listener);
}

TEST_F(PlayerRecords, OfTheChosenLevelStandInItsEntryAlone) {
  root.levelData[3].missionInfo.resize(2);
  Data::LevelGameData file;
  file.touchLimit = 25;
  file.missionInfo.resize(1);
  // The level is put together from both sources: the touch limit of 25 comes from the file, while
  // the two missions of the index entry replace the file's single one.
  root.currentLevel = {root.levelData[3], file};
  EXPECT_EQ(root.currentLevel.touchLimit, 25);
  EXPECT_EQ(root.currentLevel.missionInfo.size(), 2u) << "the index wins over the file";
  // Addresses are compared because the entry has to be the very one in the list; a copy would not
  // pass on changes.
  EXPECT_EQ(&root.CurrentEntry(), &root.levelData[3]);
}

TEST_F(PlayerRecords, OfTwoPlayersAreCompared) {
  Data::UserData other;
  EXPECT_TRUE(root.userdata == other);
  other.record().isNewHeartTimeUpdateRewarded = true;
  // The reward flag takes no part in the comparison, so records that differ in it alone are still
  // equal.
  EXPECT_TRUE(root.userdata == other);
  root.userdata.record().timers = {{1, 10, 20}};
  EXPECT_FALSE(root.userdata == other);
  // The comparison has a direction: each timer on the left must be found on the right, but extra
  // ones on the right are allowed. Swapping the sides therefore turns true into false.
  other.record().timers = {{1, 10, 20}, {2, 0, 0}};
  EXPECT_TRUE(root.userdata == other);
  EXPECT_FALSE(other == root.userdata);
  other.record().timers = {{1, 10, 20}};
  other.record().piggyBankCoin = 1;
  EXPECT_FALSE(root.userdata == other);
}

TEST_F(PlayerRecords, AreNamedByTheRootsTexts) {
  JsonFileSystem::SetFileSystem(std::make_unique<TextsInMemory>());
  Data::Root drawn(Data::LevelIndex(2));
  drawn.itemUnlockLevel = Data::ItemUnlockLevel{.drill = 3};
  Root::Save(drawn);
  // The root's text holds only the keys of the records, not their contents. On loading, each level
  // gets a key made of the list's name and its index, such as "levelData.1".
  EXPECT_EQ(
      TextsInMemory::texts["Data.Root"],
      R"({"levelData":"levelData","itemUnlockLevel":"itemUnlockLevel","options":{"key":"options"},)"
      R"("tutorialdata":{"key":"tutorialdata"},"gamedata":{"key":"gamedata"},"userdata":{"key":"userdata"},"pathEnd":0})");
  const auto read = Root::Load();
  ASSERT_TRUE(read);
  EXPECT_EQ(read->levelData.at(1).key, "levelData.1");
  EXPECT_EQ(read->itemUnlockLevel, drawn.itemUnlockLevel);
  // The file system is shared by the whole program, so the one in memory must not stay for later
  // tests.
  JsonFileSystem::SetFileSystem(nullptr);
}

TEST_F(PlayerRecords, DrawADataSetOnce) {
  engine::Device::Current().facts.deviceId = "this phone";
  // A reference is needed here, since the loader reads the shared list itself and would not see
  // changes to a copy.
  auto& shares = DataSetDistribution::Instance().probList;
  shares = {{"A", 100}};
  DataSetLoader::Load();
  EXPECT_EQ(Preferences::GetText("DataSet"), "A");
  EXPECT_EQ(Root::GetPostfix(), "A");

  // A fresh draw could give only B now, so getting A shows that the stored choice comes first,
  // even with a share of 0.
  shares = {{"B", 100}, {"A", 0}};
  DataSetLoader::Load();
  EXPECT_EQ(Root::GetPostfix(), "A") << "remembered as long as it is listed";
  DataSetLoader::Toggle();
  EXPECT_EQ(Root::GetPostfix(), "B");

  // With nothing listed the remembered name no longer counts, and the postfix falls back to
  // MASTER.
  shares.clear();
  DataSetLoader::Load();
  EXPECT_EQ(Root::GetPostfix(), "MASTER");
}
