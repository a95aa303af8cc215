/*
 * Checks components that work beside an Animator, on chests built from templates that each test
 * writes. One brings back the clip it was last asked for; the others turn calls inside a clip into
 * particles and into a method call on another object. The fixture's constructor registers the
 * class names, which has to happen before a template that uses them is made.
 */
#include "ui/widgets/AnimationHelpers.h"

#include <gmock/gmock.h>

#include "engine/draw/Particles.h"
#include "engine/ui/Animator.h"
#include "engine/ui/Templates.h"
#include "tests/TemplateFolder.h"
#include "ui/widgets/Widgets.h"

using testing::ElementsAre;

namespace {

class Listener : public Component {
 public:
  std::vector<int> heard;
  void OnOpened(int what) { heard.push_back(what); }
  // Describes OnOpened, so that a template can give it by name in receiveFuncName.
  BOOST_DESCRIBE_CLASS(Listener, (), (OnOpened), (), ())
};

class AnimationHelpers : public testing::Test {
 protected:
  AnimationHelpers() {
    RegisterWidgets();
    engine::Register<Listener>("Listener");
  }
  World world;
  TemplateFolder folder;
};

TEST_F(AnimationHelpers, AChestComesBackInItsState) {
  folder.Write("Chest", R"-({
    "world": true, "class": { "AnimatorContinuousPlayer": { "anim": "." } },
    "clips": { "closed": { "alpha": 0.5 }, "open": { "alpha": { "0": 0, "1": 1 } } }, "play": "closed"
  })-");
  SceneObject& chest = *engine::Templates::Make("Chest");
  const Ref<engine::Animator> animator = chest.Get<engine::Animator>();
  chest.Get<AnimatorContinuousPlayer>()->Play("open");
  world.Step(2);
  chest.SetActive(false);
  // Goes to the Animator directly while the chest is off, so the player has to put its own last
  // clip, "open", back when the chest returns.
  animator->Play("closed");
  chest.SetActive(true);
  EXPECT_EQ(animator->Current(), "open");
  // "open" starts over, with alpha 0 at time 0; "closed" would give 0.5 and the end of "open" 1.
  EXPECT_EQ(chest.alpha, 0);
}

TEST_F(AnimationHelpers, AClipStartsParticlesAndTellsAnother) {
  folder.Write("Chest", R"-({
    "world": true,
    "class": {
      "AnimatorParticleRunner": { "particles": ["One", "Two", "Three"] },
      "AnimatorEventReceiver": { "eventReceiver": "Owner", "receiveFuncName": "OnOpened" }
    },
    "Owner": { "class": "Listener" },
    "One": { "particles": { "burst": 1 } }, "Two": { "active": false, "particles": { "burst": 1 } }, "Three": { "particles": { "burst": 1 } },
    "clips": { "open": { "call": { "0.1": "PlayParticles(1, 0,7,2)", "0.2": "OnEventTrigger(7)" } } }, "play": "open"
  })-");
  SceneObject& chest = *engine::Templates::Make("Chest");
  world.Step(0.15);
  const auto plays = [&](const char* name) { return chest.Find(name)->Get<engine::Particles>()->IsPlaying(); };
  // The clip's call at 0.1 takes its numbers as places in the particles list, in the order
  // written: 1 starts Two and switches it on, 0 starts One, and 7 ends the call before 2 is
  // reached.
  EXPECT_TRUE(plays("One"));
  EXPECT_TRUE(plays("Two"));
  EXPECT_TRUE(chest.Find("Two")->IsActive());
  EXPECT_FALSE(plays("Three"));  // there is no particle 7, and the rest is off
  world.Step(0.1);
  EXPECT_THAT(chest.Find("Owner")->Get<Listener>()->heard, ElementsAre(7));
}

}  // namespace
