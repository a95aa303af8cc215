/*
 * Plays effects and music by name and checks what can be heard after stretches of simulated time.
 * The helper's sources are children of one object, which Sources counts, while Heard looks through
 * the world for those that play with a volume above zero. A source faded down to nothing therefore
 * counts as silent even while it plays.
 */
#include <gtest/gtest.h>

#include "engine/data/Preferences.h"
#include "foundation/ZDSound.h"
#include "foundation/ZDSoundHelper.h"

namespace {

class ZDSoundTest : public testing::Test {
 protected:
  ZDSoundTest() { engine::Preferences::DeleteAll(); }

  void Run(double seconds) {
    // Goes in tenths of a second, so that fades pass through their middle: Run(0.3) makes three
    // steps.
    for (int i = 0; i < seconds * 10; ++i) world.Step(0.1);
  }
  int Sources() const { return static_cast<int>(world.Find("+ZDSound")->Children().size()); }
  // Names and volumes of all that can be heard.
  std::string Heard() const {
    std::string heard;
    for (const Ref<engine::SoundSource>& source : world.FindAll<engine::SoundSource>())
      if (source->IsPlaying() && source->Volume() > 0) heard += source->clip->Name() + " ";
    return heard;
  }

  World world;
};

TEST_F(ZDSoundTest, AnEffectMayOverlapItselfUpToItsCap) {
  for (int i = 0; i < 3; ++i) ZDSoundHelper::Play("block");
  EXPECT_EQ(Sources(), 3);
  // Setting the cap makes both sources at once, before a bomb has sounded: 3 + 2 = 5. The third
  // bomb below finds no free one and is not heard, and PlayOnce adds no fourth block while others
  // sound.
  ZDSoundHelper::SetMaxChannelForClip("bomb", 2);
  EXPECT_EQ(Sources(), 5);
  for (int i = 0; i < 3; ++i) ZDSoundHelper::Play("bomb");
  ZDSoundHelper::PlayOnce("block");
  EXPECT_EQ(Sources(), 5);
  EXPECT_EQ(Heard(), "block block block bomb bomb ");
  ZDSoundHelper::Play("no such sound");
  Run(10);
  EXPECT_EQ(Heard(), "");
  ZDSoundHelper::Play("block");  // an idle source serves again
  EXPECT_EQ(Sources(), 5);
}

TEST_F(ZDSoundTest, OnePieceOfMusicFadesIntoTheNext) {
  ZDSoundHelper::PlayBGM("main");
  Run(1);
  EXPECT_EQ(Heard(), "main ");
  ZDSoundHelper::PlayBGM("play");
  Run(0.3);
  EXPECT_EQ(Heard(), "main ");
  Run(0.4);
  // The pieces do not overlap: 0.7 seconds into the change the old one is down to nothing and the
  // new one is not yet audible.
  EXPECT_EQ(Heard(), "");
  Run(0.3);
  EXPECT_EQ(Heard(), "play ");

  const Ref<engine::SoundSource> source = world.Find("+ZDSound/play_0")->Get<engine::SoundSource>();
  int stops = 0;
  // Looks in each frame, because a restart between two looks at Heard would go unnoticed. It keeps
  // counting after the check below, so the check has to come before the music changes.
  world.arranges.Add([&] { stops += !source->IsPlaying(); });
  ZDSoundHelper::PlayBGM("play");  // plays on
  Run(2);
  EXPECT_EQ(stops, 0);
  ZDSoundHelper::PlayBGM("no such music");
  EXPECT_EQ(Heard(), "play ");
  ZDSoundHelper::PlayBGM("main");
  // Two pieces are involved at this moment, and neither the one that fades out nor the one that is
  // due may be left sounding.
  ZDSoundHelper::StopBGM();  // in the middle of the change
  Run(3);
  EXPECT_EQ(Heard(), "");
  ZDSoundHelper::PlayBGM("play");
  Run(1);
  ZDSoundHelper::SetEnableBGM(false);
  ZDSoundHelper::PlayBGM("main");
  Run(1);
  EXPECT_EQ(Heard(), "");
}

TEST_F(ZDSoundTest, SettingsOutliveTheProgram) {
  // A stored 2 reads as off, whereas a setting that was not stored, like that of the effects
  // below, reads as on.
  engine::Preferences::SetInt("Sound.enableHaptic", 2);
  EXPECT_TRUE(ZDSoundHelper::EnableSFX());
  EXPECT_FALSE(ZDSoundHelper::EnableHaptic());
  ZDSoundHelper::SetVolumeBGM(0.25f);
  ZDSoundHelper::SetEnableSFX(false);
  ZDSoundHelper::Play("block");
  EXPECT_EQ(Heard(), "");
  EXPECT_EQ(engine::Preferences::GetFloat("Sound.volumeBGM"), 0.25f);
  EXPECT_EQ(engine::Preferences::GetInt("Sound.enableSFX"), 0);
}

}  // namespace
