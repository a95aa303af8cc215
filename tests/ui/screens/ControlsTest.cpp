/*
 * Checks how a press on a button passes its blockers and makes its sound, and how toggles behave
 * in a group. Guard is a blocker that writes each question and message into a log, so a test can
 * compare their order with that of the click. TogglesTest notes the changes of its three toggles
 * in the same way.
 */
#include <gmock/gmock.h>

#include <algorithm>

#include "engine/data/Resources.h"
#include "engine/sound/SoundSource.h"
#include "foundation/ZDSoundHelper.h"
#include "ui/screens/PressSound.h"
#include "ui/screens/SelectableBlocker.h"
#include "ui/screens/TSNButton.h"
#include "ui/screens/TSNToggle.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// Refuses the control of one name and notes who asks and who acted.
class Guard : public Component, public ISelectableBlocker {
 public:
  // All guards of a test share one log, which gives one order across them. The caller has to keep
  // it alive.
  Guard(int priority, std::string refused, std::vector<std::string>& log)
      : priority_(priority), refused_(std::move(refused)), log_(log) {}
  void Created() override { SelectableBlockerManager::Instance().AddBlocker(this); }
  bool IsAllowSelectable(const std::string& name) override {
    log_.push_back(std::to_string(priority_) + " asked");
    return name != refused_;
  }
  void OnClicked(const std::string& name) override { log_.push_back(std::to_string(priority_) + " told " + name); }
  int GetPriority() const override { return priority_; }

 private:
  int priority_;
  std::string refused_;
  std::vector<std::string>& log_;
};

TEST(TSNButton, AsksTheBlockersInOrder) {
  World world;
  std::vector<std::string> log;
  // Made first but with priority 1, so the expected order shows that the priority counts and not
  // the order of making.
  Guard& tutorial = world.Make("Tutorial").Add<Guard>(1, "Shop", log);
  world.Make("Stack").Add<Guard>(0, "Play", log);
  const auto tap = [&](const char* name) {
    log.clear();
    TSNButton& button = world.Make(name).Add<TSNButton>();
    button.click.Add([&] { log.push_back("click"); });
    button.TakeClick();
    return log;
  };
  // Priority 0 refuses Play, and priority 1 is not even asked.
  EXPECT_THAT(tap("Play"), ElementsAre("0 asked"));
  EXPECT_THAT(tap("Shop"), ElementsAre("0 asked", "1 asked"));
  // Both have to agree before either is told, and both are told before the click is handled.
  EXPECT_THAT(tap("Team"), ElementsAre("0 asked", "1 asked", "0 told Team", "1 told Team", "click"));
  // Guard does not sign itself off, yet once destroyed it may not be asked again.
  world.DestroyNow(tutorial.Object());
  EXPECT_THAT(tap("Shop"), ElementsAre("0 asked", "0 told Shop", "click"));
}

TEST(TSNButton, IsHeardOnceUnlessThereWasNothingToDo) {
  World world;
  engine::Resources::Open("assets");
  const auto clicksOf = [&](std::function<void()> handler) {
    // What the last call left playing would be counted again.
    ZDSoundHelper::StopAll();
    TSNButton& button = world.Make("Play").Add<TSNButton>();
    button.click.Add(std::move(handler));
    button.TakeClick();
    return std::ranges::count_if(world.FindAll<engine::SoundSource>(), &engine::SoundSource::IsPlaying);
  };
  EXPECT_EQ(clicksOf([] {}), 1);
  // A sound made by the handler takes the place of the button's own, so one plays and not two.
  // Omit holds for a single click: the one after it is heard again.
  EXPECT_EQ(clicksOf([] { const PressSound ofTheBackKey; }), 1);
  EXPECT_EQ(clicksOf(PressSound::Omit), 0);
  EXPECT_EQ(clicksOf([] {}), 1);
}

class TogglesTest : public testing::Test {
 protected:
  TogglesTest() {
    for (const char* name : {"Home", "Team", "Rank"}) {
      TSNToggle& toggle = world.Make(name).Add<TSNToggle>();
      toggle.onValueChanged.Add([this, name](bool on) { changes.push_back(name + std::string(on ? " on" : " off")); });
      toggle.SetGroup(&group);
      toggles.push_back(&toggle);
    }
    // Home is on when a test begins, and the note about it is dropped.
    toggles[0]->Set(true);
    changes.clear();
  }

  World world;
  TSNToggleGroup& group = world.Make("tabs").Add<TSNToggleGroup>();
  std::vector<Ref<TSNToggle>> toggles;
  std::vector<std::string> changes;
};

TEST_F(TogglesTest, OneOfAGroupIsOn) {
  // A click cannot switch off the one that is on, since allowSwitchOff is false.
  toggles[0]->TakeClick();
  EXPECT_THAT(changes, IsEmpty());
  toggles[1]->TakeClick();
  EXPECT_THAT(changes, ElementsAre("Home off", "Team on"));
  changes.clear();
  // The silence covers this toggle alone; the one it displaces still reports.
  toggles[2]->SetIsOnWithoutNotify(true);
  EXPECT_THAT(changes, ElementsAre("Team off"));
  EXPECT_EQ(group.SelectedToggle(), toggles[2]);

  group.SetAllTogglesOff();
  EXPECT_FALSE(group.AnyTogglesOn());
  EXPECT_FALSE(group.allowSwitchOff);
}

TEST_F(TogglesTest, OutliveTheirGroup) {
  world.Destroy(group);
  world.Step(0.05);
  toggles[1]->Set(true);
  // Home goes unmentioned, as no group switches it off any more.
  EXPECT_THAT(changes, ElementsAre("Team on"));
}

TEST_F(TogglesTest, ShowsItsState) {
  SceneObject &sun = world.Make("sun"), &moon = world.Make("moon");
  toggles[1]->activateGraphics = {&sun};
  toggles[1]->inactivateGraphics = {&moon};
  // The change of graphics has to finish while the game's time stands still, within four steps or
  // 0.2 seconds.
  world.clock.timeScale = 0;
  toggles[1]->Set(true);
  for (int frame = 0; frame < 4; ++frame) world.Step(0.05);
  EXPECT_EQ(sun.alpha, 1);
  EXPECT_EQ(moon.alpha, 0);
}

}  // namespace
