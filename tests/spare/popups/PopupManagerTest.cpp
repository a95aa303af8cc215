/*
 * Drives PopupManager through opening, queueing, closing and reopening, and compares its stack
 * with what the popups note, what the world holds and who listens for the back key. NotingPopup
 * writes each stage of its life into a shared list, which the tests take and compare. Time moves
 * only in steps of the World, so a popup without motion can be checked within the call and a slow
 * one in the middle of its change. A random test mixes all these calls and checks the same
 * agreements after each act that leaves the manager at rest. The rest covers scene changes, the
 * motions themselves and the back key above the lobby.
 */
#include "spare/popups/PopupManager.h"

#include <gmock/gmock.h>

#include "engine/draw/Canvas.h"
#include "foundation/ScreenLock.h"
#include "spare/popups/EngineSceneManager.h"
#include "spare/popups/PopupMotions.h"
#include "tests/LobbyTest.h"
#include "tests/TemplateFolder.h"
#include "utilities/ObjectPoolManager.h"

namespace {

using testing::ElementsAre;

// Says what happens to it.
class NotingPopup : public PopupHandler {
 public:
  // Shared by all popups, so that the order between different ones is kept. It outlives a test and
  // has to be emptied before the next comparison.
  static inline std::vector<std::string> notes;

  void OnWillEnter(const UIParameter& param) override {
    // A parameter must hold an int, since any_cast throws on any other type.
    Note(param.has_value() ? "enters with " + std::to_string(std::any_cast<int>(param)) : "enters");
  }
  void OnDidEnter(const UIParameter&) override { Note("is there"); }
  void OnWillLeave() override { Note("leaves"); }
  void OnDidLeave() override { Note("is gone"); }
  void OnEscape() override {
    Note("escapes");
    if (closesOnEscape) PopupManager::Instance().Close();
  }
  bool closesOnEscape = false;

 private:
  void Note(const std::string& what) { notes.push_back(GetName() + " " + what); }
  BOOST_DESCRIBE_CLASS(NotingPopup, (PopupHandler), (), (), ())
};

// True while anything is still held: a lock on the back key, a lock on the screen or a change of
// popups. Once the manager rests, a leftover here would leave the player stuck.
bool IsAnythingLocked() {
  return EscapeButtonHandler::Instance()->LockCount() != 0 || ScreenMultiLock::IsLock() ||
         PopupManager::Instance().IsChanging();
}

// Quick and Other are there at once, Slow takes its time.
class PopupManagerTest : public testing::Test {
 protected:
  PopupManagerTest() {
    engine::Register<NotingPopup>("NotingPopup");
    engine::Register<ScaleAnimation>("ScaleAnimation");
    for (const char* name : {"Quick", "Other"}) templates.Write(name, R"({ "class": "NotingPopup" })");
    // Leaving takes Slow 0.2 seconds, which is four steps of Run, so the tests can act while it is
    // still moving.
    templates.Write("Slow", R"({ "class": {
      "NotingPopup": {}, "ScaleAnimation": { "root": ".", "curtain": null, "outDuration": 0.2 } } })");
    NotingPopup::notes.clear();
  }
  // Short steps let motions and waiting tasks go through several frames. Run(0.1), for example,
  // makes two.
  void Run(double seconds) {
    for (double time = 0; time < seconds; time += 0.05) world.Step(0.05);
  }
  std::vector<std::string> TakeNotes() { return std::exchange(NotingPopup::notes, {}); }

  TemplateFolder templates;
  World world;
  PopupManager& popups = PopupManager::Instance();
};

TEST_F(PopupManagerTest, OneWithoutMotionIsThereWithinTheCall) {
  int answer = 0;
  popups.Show("Quick", 3, [&](const UIParameter& value) { answer = std::any_cast<int>(value); });
  EXPECT_THAT(TakeNotes(), ElementsAre("Quick enters with 3", "Quick is there"));
  popups.Show("Slow");
  EXPECT_TRUE(popups.IsChanging());
  // Slow is still on its way in, so both this Close and the Show after it are refused, not put off
  // until later.
  popups.Close();
  popups.Show("Other");
  Run(0.5);
  EXPECT_EQ(popups.CurrentPopup()->GetName(), "Slow") << "while it came, others were refused";
  // Quick lies under Slow and is closed by name from there. Its callback gets the 5 before the
  // call returns, and it also leaves the list of escape listeners.
  popups.CloseByName("Quick", 5);
  EXPECT_EQ(answer, 5);
  EXPECT_EQ(popups.GetPopupStackCount(), 1);
  EXPECT_THAT(EscapeButtonHandler::Instance()->GetListenerNames(), ElementsAre("Slow"));
}

TEST_F(PopupManagerTest, QueuedOnesComeOneByOneAndAllWhoWaitAreAnswered) {
  popups.Show("Quick");
  const Task<UIParameter> slow = popups.QueueAsync("Slow"), other = popups.QueueAsync("Other");
  // An unknown name and a popup that is already open can never be shown. Their tasks must end all
  // the same, or whoever awaits them would wait for ever.
  const Task<UIParameter> missing = popups.ShowAsync("NoSuchPopup"), twice = popups.ShowAsync("Quick");
  Run(0.1);
  EXPECT_TRUE(missing.IsDone() && twice.IsDone());
  EXPECT_FALSE(IsAnythingLocked());
  // Closing Quick lets the first of the queue come. The task of Slow ends only when Slow is
  // closed, not when it appears.
  popups.Close();
  Run(0.5);
  EXPECT_EQ(popups.CurrentPopup()->GetName(), "Slow");
  EXPECT_FALSE(slow.IsDone());
  popups.CloseImmediate();
  Run(0.1);
  EXPECT_EQ(popups.GetPopupStackCount(), 0);
  EXPECT_TRUE(slow.IsDone() && other.IsDone()) << "what was queued is dropped";
}

TEST_F(PopupManagerTest, OneThatItsOwnEndOpensAnewStays) {
  // The callback shows the same popup again while its closing is being finished. The rest of that
  // closing must not take away the one just opened, and the steps below give it time to try.
  popups.Show("Quick", {}, [&](const UIParameter&) { popups.Show("Quick"); });
  popups.Close();
  Run(0.2);
  EXPECT_TRUE(popups.CurrentPopup()->IsActivePopup());
}

TEST_F(PopupManagerTest, SomeBelongToTheSceneOrToAPool) {
  // Made inactive, so that the popup and its handlers are complete before SetActive wakes them
  // together.
  SceneObject &parent = world.Make("Popups", nullptr, false), &chest = world.Make("Chest", &parent);
  const engine::Canvas& canvas = chest.Add<engine::Canvas>();
  chest.Add<CanvasPopupHandler>();
  parent.Add<PopupParent>();
  parent.SetActive(true);
  // CanvasPopupHandler hides a popup by switching off its canvas and leaves the object active.
  EXPECT_FALSE(canvas.IsEnabled());
  popups.Show("Chest");
  EXPECT_TRUE(canvas.IsEnabled());
  popups.CloseImmediate();
  EXPECT_FALSE(canvas.IsEnabled());
  EXPECT_TRUE(chest.IsActive()) << "it stays awake";

  // The pool gets a ready-made Quick under the name by which the popup is shown. With the pool
  // policy, closing returns it there, so the second Show must yield the very same object.
  ObjectPoolManager::Instance()->RegisterPool("Quick", engine::Templates::Make("Quick"));
  popups.MemoryPolicy = std::make_unique<PopupPoolPolicy>();
  popups.Show("Quick");
  const Ref<PopupHandler> quick = popups.CurrentPopup();
  ASSERT_TRUE(quick);
  popups.Close();
  Run(0.1);
  popups.Show("Quick");
  EXPECT_EQ(popups.CurrentPopup(), quick) << "lent again";
}

TEST_F(PopupManagerTest, TheFifthThatGoesFreesWhatAllHeld) {
  struct Picture {};
  // A weak pointer, so that the test does not itself keep the picture alive. It expires as soon as
  // the resources let go of it.
  std::weak_ptr<Picture> held;
  engine::Resources::AddLoader<Picture>({".json"}, [&](const auto&) {
    const auto picture = std::make_shared<Picture>();
    held = picture;
    return picture;
  });
  engine::Resources::Load<Picture>("fonts");
  for (int gone = 0; gone < 5; ++gone) {
    // Checked before each round: with gone = 4, four popups have left and the picture is still
    // held. Only the fifth departure frees it.
    EXPECT_FALSE(held.expired()) << gone;
    popups.Show("Quick");
    popups.Close();
    Run(0.3);
  }
  EXPECT_TRUE(held.expired());
}

// A motion for all popups that accepts only Slow, both coming and going, and counts how often it
// is played.
struct Fanfare : Component, IGlobalPopupAnimation {
  int heard = 0;
  bool CanAnimateIn(const std::string& popupName) override { return popupName == "Slow"; }
  bool CanAnimateOut(const std::string& popupName) override { return popupName == "Slow"; }
  Routine CoShowAnimation() override { return Play(); }
  Routine CoHideAnimation() override { return Play(); }
  Routine Play() {
    ++heard;
    // Without a co_return this would not be a coroutine. As nothing is awaited, the motion takes
    // no time.
    co_return;
  }
};

TEST_F(PopupManagerTest, OneMotionCanTakeThePlaceOfTheirOwn) {
  auto& fanfare = world.Make("fanfare").Add<Fanfare>();
  popups.GlobalAnimation = &fanfare;
  for (const char* name : {"Quick", "Slow"}) {
    popups.Show(name);
    // Slow would still be changing here with its own motion. The fanfare ends at once, so nothing
    // is left to wait for.
    EXPECT_FALSE(popups.IsChanging());
    popups.Close();
  }
  // Slow comes and goes with the fanfare, which makes 2. Quick is not accepted and adds nothing.
  EXPECT_EQ(fanfare.heard, 2);
}

// ---- whatever happens ----

class RandomPopupTest : public PopupManagerTest {
 public:
  using LivesLong = void;

 protected:
  // The name is taken by value because the coroutine outlives the caller's string. The counter
  // goes up before the wait and down after it, so a task that never ends leaves it above 0.
  Task<> Await(std::string name, bool queued) {
    ++waiting;
    queued ? co_await popups.QueueAsync(name) : co_await popups.ShowAsync(name);
    --waiting;
  }
  void Act() {
    const std::string name = std::vector{"Quick", "Other", "Slow", "Missing"}.at(Roll(4));
    const bool destroy = Roll(2) == 0;
    // Of twelve equal chances, showing and queueing with a wait get two each, and so does the
    // plain Close, through the default case for 10 and 11.
    switch (Roll(12)) {
      // The callback copies the name, since it may run long after Act has returned.
      case 0: return popups.Show(name, {}, [this, name](const UIParameter&) { Reopen(name); });
      case 1: return popups.Queue(name, {}, [this, name](const UIParameter&) { Reopen(name); });
      case 2:
      case 3: return Await(name, false).Forget();
      case 4:
      case 5: return Await(name, true).Forget();
      case 6: return popups.CloseByName(name, {}, destroy);
      case 7: return popups.CloseImmediate();
      case 8: return Roll(4) == 0 ? popups.CloseAll({}, destroy) : popups.CloseAllImmediate({}, destroy);
      case 9: return Roll(4) == 0 ? popups.Clear() : void(Roll(3) == 0 && (world.LoadScene("Another"), true));
      // One in four clears. Of the remaining three quarters, one in three loads another scene,
      // again a quarter in all. The other half of the time nothing happens.
      default: return popups.Close({}, destroy);
    }
  }
  // The result indexes the four names through at(), so Range must leave out its upper end: 0 to 3
  // for Roll(4).
  std::size_t Roll(int sides) { return static_cast<std::size_t>(random.Range(0, sides)); }
  void Reopen(const std::string& name) {
    if (Roll(3) == 0) popups.Show(name);
  }
  // Asks the world and not the manager, so that a popup left behind or lost on either side shows
  // up as a difference.
  std::vector<std::string> Visible() {
    std::vector<std::string> names;
    for (const Ref<NotingPopup>& popup : world.FindAll<NotingPopup>()) names.push_back(popup->GetName());
    return names;
  }

  // A fixed seed repeats the same acts in every run, so the act number in a failure can be reached
  // again.
  engine::Random random{9};
  int waiting = 0;
};

TEST_F(RandomPopupTest, WhatIsSeenIsWhatIsOpenAndNobodyWaitsForEver) {
  for (int act = 0; act < 1000; ++act) {
    Act();
    // Between 0 and 7 frames. With 0, the next act falls into the same frame as the last one.
    for (std::size_t frames = Roll(8); frames > 0; --frames) world.Step(0.05);
    // While a popup comes or goes, the world and the stack may differ. They are compared only at
    // rest, and in any order.
    if (popups.IsChanging()) continue;
    std::vector<std::string> open;
    for (const Ref<PopupHandler>& popup : popups.GetOpenedPopups()) open.push_back(popup->GetName());
    ASSERT_THAT(Visible(), testing::UnorderedElementsAreArray(open)) << "act " << act;
    ASSERT_FALSE(IsAnythingLocked()) << "act " << act;
  }
  // One closing is not enough: callbacks may reopen a popup. So it goes on until the stack is
  // empty and nothing is changing.
  while (popups.GetPopupStackCount() > 0 || popups.IsChanging()) {
    popups.CloseImmediate();
    world.Step(0.05);
  }
  Run(1);
  EXPECT_EQ(waiting, 0);
  EXPECT_FALSE(IsAnythingLocked());
  EXPECT_EQ(EscapeButtonHandler::Instance()->Count(), 0);
}

// ---- scenes ----

struct Watcher : IChangeScene {
  // Keeps the latest progress only, which is enough to look at it halfway.
  float last = 0;
  bool isComplete = false;
  void OnChangeSceneUpdate(float progress) override { last = progress; }
  void OnChangeSceneComplete() override { isComplete = true; }
};

TEST_F(PopupManagerTest, ASceneComesAfterTwoSecondsOfProgress) {
  // Handed over by pointer to a task nobody awaits, so it has to live until the change is
  // complete. The runs below, 2.5 seconds together, go past that point.
  Watcher watcher;
  EngineSceneManager::Change("Another", &watcher).Forget();
  Run(1);
  // One second of two is half the way, with some room for the length of a step.
  EXPECT_NEAR(watcher.last, 0.5f, 0.1f);
  EXPECT_NE(world.SceneName(), "Another");
  Run(1.5);
  EXPECT_TRUE(watcher.isComplete);
  EXPECT_EQ(world.SceneName(), "Another");
}

// ---- motions ----

template <class Motion>
void ExpectThatItEndsInItsPlace(World& world) {
  SceneObject& panel = world.Make("Panel");
  panel.MakeRect();
  Motion& motion = panel.Add<Motion>();
  motion.root = &panel;
  // Comes, goes and comes again: the second coming must undo whatever the going did to size and
  // place. Forty frames of 0.05 allow each motion two seconds.
  for (const bool comes : {true, false, true}) {
    const Routine moving = comes ? motion.CoShowAnimation() : motion.CoHideAnimation();
    for (int frame = 0; frame < 40 && moving.IsRunning(); ++frame) world.Step(0.05);
    EXPECT_FALSE(moving.IsRunning());
  }
  EXPECT_NEAR(panel.Scale().x, 1, 1e-4);
  EXPECT_NEAR(panel.GetRect().AnchoredPosition().Length(), 0, 1e-3);
}

TEST_F(LobbyTest, EveryMotionBringsThePanelToItsPlace) {
  ExpectThatItEndsInItsPlace<DefaultAnimation>(world);
  ExpectThatItEndsInItsPlace<ScaleAnimation>(world);
  ExpectThatItEndsInItsPlace<SlideAnimation>(world);
}

// ---- the back key ----

TEST_F(LobbyTest, ThePopupAboveTheLobbyAloneHearsTheBackKey) {
  OpenAfter(3);
  auto& popup = world.Make("Chest", nullptr, false).Add<NotingPopup>();
  popup.closesOnEscape = true;
  // Given to the manager by name, so no template is needed for it.
  PopupManager::Instance().Add("Chest", Ref(&popup));
  PopupManager::Instance().Show("Chest");
  // Drops the notes of entering. The fixture of the lobby knows nothing of this list.
  NotingPopup::notes.clear();
  engine::Input::Current().KeyDown(engine::Key::Back);
  // The key is held for one step before it is let go, so that both the press and the release fall
  // into frames.
  Run(0.05);
  engine::Input::Current().KeyUp(engine::Key::Back);
  Run(1);
  EXPECT_THAT(NotingPopup::notes, ElementsAre("Chest escapes", "Chest leaves", "Chest is gone"));
  EXPECT_EQ(Top(), "OutgameMain") << "nobody asks whether to quit";
}

}  // namespace
