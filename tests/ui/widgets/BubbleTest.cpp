/*
 * Opens bubbles over a tapped row and checks when they close and whether their action runs. Each
 * action appends its team to one string, so a missing, wrong or repeated call shows up there.
 */
#include "ui/widgets/Bubble.h"

#include "engine/controls/Input.h"
#include "engine/draw/Text.h"
#include "tests/TemplateFolder.h"

namespace {

class BubbleTest : public testing::Test {
 protected:
  BubbleTest() {
    engine::Register<Bubble>("Bubble");
    templates.Write("kit/look", R"({ "texts": { "body": { "size": 32 } } })");
    templates.Write("Bubble",
                    R"({ "class": { "Bubble": { "words": "Label" } }, "active": false, "Label": { "text": "" } })");
    tapped.MakeRect();
  }
  Ref<Bubble> Make() { return engine::Templates::Make("Bubble")->Get<Bubble>(); }
  void Open(const Ref<Bubble>& bubble, const std::string& team) {
    bubble->Open(&tapped, team, [this, team] { chosen += team; });
  }
  void Run(double seconds) {
    // The small margin keeps rounding in the sum of 0.05s from adding a step, which matters this
    // close to the two seconds.
    for (double time = 0; time < seconds - 1e-6; time += 0.05) world.Step(0.05);
  }
  static bool IsOpen(const Ref<Bubble>& bubble) { return bubble->Object().IsActive(); }

  TemplateFolder templates;
  World world;
  SceneObject& tapped = world.Make("row");
  std::string chosen;
};

TEST_F(BubbleTest, StaysForTwoSecondsAlone) {
  const Ref<Bubble> one = Make(), other = Make();
  Open(one, "Owls");
  Run(1);
  Open(other, "Foxes");
  Run(0.3);
  // After 1.3 seconds its own time isn't over; opening the other one closed it.
  EXPECT_FALSE(IsOpen(one));
  Open(other, "Bees");
  // Opening again starts the two seconds anew: 0.3 + 1.9 = 2.2 since "Foxes" would be too long,
  // but 1.9 since "Bees" is not.
  Run(1.9);
  EXPECT_TRUE(IsOpen(other));
  EXPECT_EQ(other->Object().Find("Label")->Get<engine::Text>()->GetText(), "Bees");
  Run(0.4);
  EXPECT_FALSE(IsOpen(other));
  EXPECT_EQ(chosen, "");
}

TEST_F(BubbleTest, ATapDoesWhatItHoldsAndOneBesideItNothing) {
  const Ref<Bubble> bubble = Make();
  Open(bubble, "Owls");
  bubble->OnClick();
  bubble->OnClick();
  // The second click finds the action used up, or this would be "OwlsOwls".
  EXPECT_EQ(chosen, "Owls");
  Open(bubble, "Foxes");
  engine::Input::Current().Tap({5, 5});
  Run(0.3);
  EXPECT_FALSE(IsOpen(bubble));
  EXPECT_EQ(chosen, "Owls");
}

}  // namespace
