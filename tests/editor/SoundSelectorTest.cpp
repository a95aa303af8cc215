/*
 * Checks how a sound alias plays the candidate selected for it, and that the settings behind it
 * survive saving. A candidate is either one of the game's own sounds, played through
 * ZDSoundHelper, or a designer's file in the Sound folder, played by TemporarySoundPlayer on
 * sources that it keeps and uses again. The settings objects are shared by the process, so the
 * fixture opens the resources again before each test.
 */
#include "editor/SoundSelector.h"

#include <gtest/gtest.h>

#include <algorithm>

#include "editor/TemporarySoundPlayer.h"
#include "engine/data/Files.h"
#include "engine/data/Resources.h"
#include "foundation/ZDSoundHelper.h"
#include "puzzle/level/ZadiVarerConstant.h"
#include "tests/engine/data/TemporaryFolder.h"

namespace {

class SoundSelectorTest : public testing::Test {
 protected:
  SoundSelectorTest() {
    engine::Resources::Open("assets");  // as it stands in the file
    // Any recording does for a designer's file.
    engine::Files::Write("Sound/test_sound.wav",
                         engine::Files::Read(engine::Resources::Folder() + "/sounds/block.ogg").value());
  }

  // Gives the stored list itself, so a test can change a candidate in place.
  std::vector<SoundAdjustment>& Candidates() { return SoundSelector::Instance().soundPairList.at(0).adjustmentList; }
  std::vector<Ref<engine::SoundSource>> Sources() {
    return TemporarySoundPlayer::Instance().Object().GetAll<engine::SoundSource>();
  }

  World world;
};

TEST_F(SoundSelectorTest, AnAliasPlaysWhatIsSelected) {
  // An alias that is not in the list is passed over without an exception.
  SoundSelector::Play("unknown");
  SoundSelector::Play("testAlias");
  EXPECT_TRUE(ZDSoundHelper::IsPlaying("all_collect"));

  SoundSelector::Instance().soundPairList[0].selected = 1;
  SoundSelector::Play("testAlias");
  ASSERT_EQ(Sources().size(), 1U);
  // Candidate 1 is a file with a pitch of its own, and its source is the only one so far.
  EXPECT_EQ(Sources()[0]->Pitch(), 1.5f);
  EXPECT_TRUE(Sources()[0]->IsPlaying());

  SoundSelector::Instance().soundPairList[0].selected = 2;
  SoundSelector::Play("testAlias");
  SoundSelector::Instance().soundPairList[0].selected = 1;
  // The name leads out of the Sound folder. It is not played, and the count of sources stays at
  // one.
  Candidates()[1].runtimeSoundNameWithExtension = "../preferences.db";
  SoundSelector::Play("testAlias");
  EXPECT_EQ(Sources().size(), 1U) << "logged, no more";
}

TEST_F(SoundSelectorTest, FilesSoundTogetherUpToALimit) {
  // The player keeps at most 20 sources, so the 21st call adds none.
  for (int i = 0; i < 21; ++i) TemporarySoundPlayer::Instance().Play(Candidates()[1]);
  EXPECT_EQ(Sources().size(), 20U);
  // Five seconds are enough for the recording to end. The next call then takes a silent source
  // again, which leaves 20 sources with one playing.
  for (int i = 0; i < 50; ++i) world.Step(0.1);
  TemporarySoundPlayer::Instance().Play(Candidates()[1]);
  EXPECT_EQ(Sources().size(), 20U);
  EXPECT_EQ(std::ranges::count_if(Sources(), [](const auto& source) { return source->IsPlaying(); }), 1);
}

// So that git shows what somebody has edited, and nothing else.
TEST(ToolsSettings, AreSavedAsTheyStand) {
  World world;
  const TemporaryFolder assets;
  const auto text = [](const std::string& folder, std::string_view name) {
    return engine::Files::Read(folder + "/" + std::string(name) + ".asset").value();
  };
  const std::string project = std::filesystem::current_path() / "assets";
  // Works on copies, so that Save cannot touch the project's own files.
  for (const std::string_view name : {SoundSelector::assetPath, ZadiVarerConstant::assetPath})
    assets.Write(std::string(name) + ".asset", text(project, name));
  engine::Resources::Open(assets.Path());
  EXPECT_TRUE(SoundSelector::Instance().Save() && ZadiVarerConstant::Instance().Save());
  // Both tables must come out character for character as they were read.
  for (const std::string_view name : {SoundSelector::assetPath, ZadiVarerConstant::assetPath})
    EXPECT_EQ(text(assets.Path(), name), text(project, name));
  engine::Resources::Open("assets");
}

}  // namespace
