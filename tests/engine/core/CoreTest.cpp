/*
 * Checks the world and its frame: component hooks, routines, tasks, tweens, scenes, events and
 * rects, mostly by the order in which things happen. Probe writes its hooks and the progress of
 * its routines into the global list events; the tests step the world by hand and compare the list
 * with the one they expect. The CoreTest fixture empties the list at the start, and many tests
 * clear it again after their setup to be rid of the notes about creation.
 */
#include <gtest/gtest.h>

#include <atomic>
#include <thread>

#include "engine/core/Beside.h"
#include "engine/core/Log.h"
#include "engine/core/World.h"

using namespace engine;

namespace {

std::vector<std::string> events;
void Note(std::string event) { events.push_back(std::move(event)); }
using Events = std::vector<std::string>;

// Notes its hooks under its tag and holds the routines and tasks that the tests start. Through
// onTick and onLateTick a test can act from inside a frame.
class Probe : public Component {
 public:
  std::string tag = "p";
  int field = 0;
  std::function<void()> onTick, onLateTick;

  void Created() override { Note(tag + " created"); }
  void Enabled() override { Note(tag + " enabled"); }
  void Started() override { Note(tag + " started " + std::to_string(field)); }
  void Tick() override {
    if (onTick) onTick();
  }
  void LateTick() override {
    if (onLateTick) onLateTick();
  }
  void Disabled() override { Note(tag + " disabled"); }
  void Destroyed() override { Note(tag + " destroyed"); }
  void Hear(int number) { Note(tag + " heard " + std::to_string(number)); }

  Routine CoWait(float seconds, std::string name) {
    co_await Seconds(seconds);
    Note(name);
  }
  // Only the innermost call waits for a frame. All those above it must then end in that same
  // frame, however deep they are stacked.
  Routine CoNested(int depth) {
    if (depth == 0) {
      co_await NextFrame();
      co_return;
    }
    co_await CoNested(depth - 1);
  }
  // The wait of 100 seconds is far longer than the test runs, so the note comes only if the end of
  // the other component ends the wait.
  Routine CoAwait(Ref<Probe> other, std::string name) {
    co_await other->CoWait(100, "never");
    Note(name);
  }
  Routine CoFirst() {
    const Routine slow = CoWait(5, "slow"), fast = CoWait(0.2f, "fast");
    co_await FirstOf(slow, fast);
    Note("first");
  }
  // Destroy takes effect at the end of the frame, so the code runs on to its next wait and can
  // still read the field. What stands behind that wait is not reached.
  Routine CoEndSelf() {
    World::Current().Destroy(Object());
    Note("still here " + std::to_string(field));
    co_await NextFrame();
    Note("never");
  }
  Routine CoThrow() {
    co_await NextFrame();
    throw std::runtime_error("broken");
  }
  Routine CoEndOfFrame(std::string name) {
    co_await EndOfFrame();
    Note(name);
  }
  // Outlives the component: `this` must stay readable, the object must not.
  Task<int> ReadLater() {
    co_await Seconds(1);
    Note("task read " + std::to_string(field));
    co_return field;
  }
  Task<int> Fail() {
    co_await NextFrame();
    throw std::runtime_error("no answer");
  }
  RaisingTask<int> Raise() {
    co_await NextFrame();
    throw std::runtime_error("raised");
  }
  // A Task that throws still gives its awaiter a value, and the code goes on. A RaisingTask hands
  // the exception over, hence the try around it.
  Task<> AwaitAll() {
    Note("failed with " + std::to_string(co_await Fail()));
    try {
      co_await Raise();
    } catch (const std::exception& error) {
      Note(error.what());
    }
    Note("read " + std::to_string(co_await ReadLater()));
  }
  // The player reads as long before he answers.
  Task<> Ask(float reading, float work) {
    co_await Unhurried(Seconds(reading));
    co_await Seconds(work);
  }
  Routine CoAsk(float reading, float work) { co_await Ask(reading, work); }
  Task<> Offer(float before, float reading, float work) {
    co_await Seconds(before);
    co_await CoAsk(reading, work);
  }
  Task<> WaitWhileAlive() {
    // The token ends the wait when this component is destroyed, so the note behind it is never
    // written.
    co_await Seconds(100, CancelToken::DestructionOf(Ref<Probe>(this)));
    Note("never");
  }
};

class CoreTest : public testing::Test {
 protected:
  CoreTest() { events.clear(); }
  void Steps(int count, double seconds = 0.1) {
    for (int i = 0; i < count; ++i) world.Step(seconds);
  }
  World world;
};

TEST_F(CoreTest, HooksRunOnlyOnceTheObjectIsActive) {
  SceneObject& parent = world.Make("parent", nullptr, false);
  world.Make("first", &parent).Add<Probe>();
  // Destroyed before its parent was ever active, the first probe gets no hook at all, not even
  // Destroyed.
  world.Destroy(*parent.Children()[0]);
  world.Step(0.1);
  EXPECT_TRUE(events.empty());

  Probe& second = world.Make("second", &parent).Add<Probe>();
  parent.SetActive(true);
  // Set after Enabled but before the next step, which calls Started: that hook can rely on what
  // was set up after Add.
  second.field = 5;
  EXPECT_EQ(events, (Events{"p created", "p enabled"}));
  world.Step(0.1);
  EXPECT_EQ(events.back(), "p started 5");
}

TEST_F(CoreTest, ADestroyedBlockIsReadableUntilTheFrameEnds) {
  Ref<Probe> target = &world.Make("b").Add<Probe>();
  target->field = 7;
  int read = 0, after = 0;
  Probe& reader = world.Make("a").Add<Probe>();
  reader.onTick = [&] {
    if (target) world.Destroy(target->Object());
    // From the call of Destroy on, the Ref tests as false, yet until the frame ends it still leads
    // to readable fields.
    EXPECT_FALSE(target);
    read = target->field;
  };
  world.Make("c").Add<Probe>().onTick = [&] { ++after; };
  world.Step(0.1);
  EXPECT_EQ(read, 7);
  const int caught = CaughtCount();
  read = 0;
  world.Step(0.1);
  // In the next frame the same access throws before the assignment. The fault is caught and
  // counted once, and the other probe ticks all the same, which makes its 2.
  EXPECT_EQ(read, 0);
  EXPECT_EQ(CaughtCount(), caught + 1);
  EXPECT_EQ(after, 2);
}

TEST_F(CoreTest, WhatComesToADestroyedObjectEndsWithIt) {
  Ref<SceneObject> target = &world.Make("a");
  CountTo(target, 0, 1, 1, [&](float) { EXPECT_TRUE(target); });
  world.Make("b").Add<Probe>().onTick = [&] {
    if (!target) return;
    SceneObject& object = *target;
    world.Destroy(object);
    // A routine begun on an object already marked for its end must not reach its throw in the next
    // frame. The unchanged count of caught faults proves it.
    object.Add<Probe>().CoThrow();
  };
  const int caught = CaughtCount();
  Steps(3);
  EXPECT_EQ(CaughtCount(), caught);
}

TEST_F(CoreTest, OneFrameRunsInOrder) {
  Ref<Probe> probe = &world.Make("a").Add<Probe>();
  Ref<Probe> dying = &world.Make("b").Add<Probe>();
  // Gets Started out of the way, so that the list below holds the measured frame alone.
  world.Step(0.1);
  events.clear();
  probe->CoWait(0.1f, "wait");
  FadeTo(&probe->Object(), 0, 0.1f).OnComplete([] { Note("tween"); });
  probe->CoEndOfFrame("end of frame");
  probe->onTick = [&] { Note("tick"), world.Destroy(dying->Object()); };
  probe->onLateTick = [] { Note("late tick"); };
  world.Post([] { Note("click"); });
  world.Step(0.1);
  // The object destroyed in the tick hears of it only after the end-of-frame routines.
  EXPECT_EQ(events,
            (Events{"click", "tick", "tween", "wait", "late tick", "end of frame", "p disabled", "p destroyed"}));
}

TEST_F(CoreTest, ATweenAndAWaitOfEqualLengthEndInOneFrame) {
  Ref<Probe> probe = &world.Make("a").Add<Probe>();
  Ref<SceneObject> target = &world.Make("target");
  probe->onTick = [&] {
    // Both begin inside a tick and last 0.4f, which is a little more than four steps of 0.1. Such
    // rounding must not push either into a later frame, and the tween still ends before the wait.
    if (world.clock.Frame() != 10) return;
    probe->CoWait(0.4f, "wait");
    FadeTo(target, 0, 0.4f).OnComplete([&] { Note("tween"), world.Destroy(*target); });
  };
  Steps(13);
  events.clear();
  world.Step(0.1);
  EXPECT_EQ(events, (Events{"tween", "wait"}));
  EXPECT_FALSE(target);
}

TEST_F(CoreTest, ASecondIsASecondAtEveryFrameRate) {
  for (const int rate : {30, 60, 90, 120, 144}) {
    World own;
    Ref<Probe> probe = &own.Make("a").Add<Probe>();
    own.Step(1.0 / rate);
    events.clear();
    probe->CoWait(1, "second");
    int frames = 0;
    while (events.empty()) own.Step(1.0 / rate), ++frames;
    // Adding up 1/144 does not give exactly 1, but the wait must take 144 frames, not 143 or 145.
    EXPECT_EQ(frames, rate);
  }
}

TEST_F(CoreTest, AFasterGameHasMoreFramesButNoMorePictures) {
  int frames = 0, pictures = 0;
  world.arrives.Add([&] { ++frames; });
  world.draws.Add([&] { ++pictures; });
  struct Second {
    float speed;
    bool isSteady;
    int pictures, frames;
  };
  // Unsteady, the frames follow the pictures: 120 at speed 1, and 15 for each of 60 pictures at
  // speed 15. Steady, there are 60 frames to a second of the game: 900 at speed 15 from only 30
  // pictures, and 60 at speed 1, where every other picture brings no frame.
  for (const auto& [speed, isSteady, shown, expected] :
       {Second{1, false, 120, 120}, Second{15, false, 60, 900}, Second{15, true, 30, 900}, Second{1, true, 120, 60}}) {
    world.clock.timeScale = speed;
    world.clock.isSteady = isSteady;
    frames = pictures = 0;
    const double begin = world.clock.GameSeconds();
    // One call is one picture, whether it runs several frames or none.
    for (int i = 0; i < shown; ++i) world.StepShown(1.0 / shown);
    EXPECT_NEAR(frames, expected, 1);
    EXPECT_EQ(pictures, shown);
    EXPECT_NEAR(world.clock.GameSeconds() - begin, speed, 0.02);
  }
}

TEST_F(CoreTest, ATaskThatTookLongSaysSo) {
  // Static, because the lambda below captures nothing and could not reach a local variable.
  static std::vector<std::string> slow;
  WarnThrough([](std::string_view line) {
    const char* who = line.find("Offer(") == line.npos ? "Ask" : "Offer";
    // Keeps the piece from " took" up to the last point of the line, put behind the name of the
    // task.
    slow.push_back(who + std::string(line.substr(line.find(" took"), line.rfind('.') - line.find(" took"))));
  });
  struct Case {
    float before, reading, work;
    std::vector<std::string> expected;
  };
  // A total of 9 seconds passes in silence and 11 warns. Reading time does not count towards that,
  // but it is in the number told: 9 + 100 + 9 = 118. When Ask itself took too long, only Ask
  // speaks, though Offer around it took at least as long.
  for (const Case& one : std::vector<Case>{{0, 0, 9, {}},
                                           {0, 100, 9, {}},
                                           {0, 0, 11, {"Ask took 11"}},
                                           {9, 0, 11, {"Ask took 11"}},
                                           {9, 0, 9, {"Offer took 18"}},
                                           {9, 100, 9, {"Offer took 118"}}}) {
    slow.clear();
    Ref<Probe> probe = &world.Make("a").Add<Probe>();
    probe->Offer(one.before, one.reading, one.work).Forget();
    // 500 × 0.25 = 125 seconds, enough for the longest case of 118.
    Steps(500, 0.25);
    EXPECT_EQ(slow, one.expected) << one.before << ", " << one.reading << ", " << one.work;
  }
  WarnThrough(Log::Warning);
}

TEST_F(CoreTest, NobodyWaitsForEver) {
  Ref<Probe> a = &world.Make("a").Add<Probe>();
  Ref<Probe> b = &world.Make("b").Add<Probe>();
  Routine deep = a->CoNested(1000);
  a->CoAwait(b, "went on");
  a->CoFirst();
  world.Step(0.1);
  EXPECT_FALSE(deep.IsRunning());  // nesting costs no frame
  events.clear();
  world.Destroy(b->Object());
  EXPECT_TRUE(events.empty());  // never inside the call that destroys
  world.Step(0.1);
  // The routine that waited on the destroyed probe goes on in the next step, and the hooks follow
  // at the end of that frame. "fast" ends there too, after 0.2 seconds, and frees CoFirst without
  // the slow one.
  EXPECT_EQ(events, (Events{"went on", "fast", "first", "p disabled", "p destroyed"}));

  const int caught = CaughtCount();
  Routine broken = a->CoThrow();
  world.Step(0.1);
  EXPECT_FALSE(broken.IsRunning());
  // The fault ends its own routine and is counted, but does not come out of Step.
  EXPECT_EQ(CaughtCount(), caught + 1);
}

TEST_F(CoreTest, ARoutineThatEndsItselfRunsToItsNextWait) {
  Ref<Probe> probe = &world.Make("a").Add<Probe>();
  probe->field = 3;
  events.clear();
  probe->CoEndSelf();
  Steps(3);
  EXPECT_EQ(events, (Events{"still here 3", "p disabled", "p destroyed"}));

  SceneObject& off = world.Make("off", nullptr, false);
  // On an object that is not active, a routine does not stay running at all.
  EXPECT_FALSE(off.Add<Probe>().CoWait(0.1f, "never").IsRunning());
  Steps(3);
  EXPECT_NE(events.back(), "never");
}

TEST_F(CoreTest, ATaskOutlivesItsComponentAndFailsWithItsValue) {
  Ref<Probe> probe = &world.Make("a").Add<Probe>();
  probe->field = 9;
  probe->AwaitAll().Forget();
  probe->WaitWhileAlive().Forget();
  // Fail and Raise take a frame each, so by now AwaitAll is waiting inside ReadLater.
  Steps(3);
  world.Destroy(probe->Object());
  events.clear();
  Steps(15);
  // The task reads its field after the component has been destroyed and hands the 9 to its
  // awaiter. The wait with the token has ended without a note.
  EXPECT_EQ(events, (Events{"p disabled", "p destroyed", "task read 9", "read 9"}));
}

// Both the result and the exception of the work come back through co_await, so the notes are
// written here and not by the other thread.
Task<> WorkBeside() {
  const auto main = std::this_thread::get_id();
  Note(co_await Beside([main] { return std::string(main == std::this_thread::get_id() ? "here" : "beside"); }));
  try {
    co_await Beside([] { throw std::runtime_error("too long"); });
  } catch (const std::runtime_error& error) {
    Note(error.what());
  }
}

TEST_F(CoreTest, WorkBesideTheMainThreadTakesOneSteppedFrame) {
  events.clear();
  WorkBeside().Forget();
  // The step has to wait for work that has begun. Otherwise the number of frames would depend on
  // how fast the other thread is.
  world.Step(0.1);
  EXPECT_EQ(events, (Events{"beside"}));
  world.Step(0.1);
  EXPECT_EQ(events, (Events{"beside", "too long"}));
}

TEST(WorldTest, WorkThatHasBegunIsDoneBeforeItEnds) {
  // Shared and atomic, as the pieces may count from other threads, and each holds its own copy of
  // the pointer.
  const auto done = std::make_shared<std::atomic<int>>(0);
  {
    World world;
    for (int piece = 0; piece < 3; ++piece) Beside([done] { ++*done; }).Forget();
  }
  // No step was ever run, so the end of the world itself has to wait for the three pieces.
  EXPECT_EQ(*done, 3);
}

// A player who leaves while something is asked must not set off what comes behind the question.
TEST(WorldTest, NothingGoesOnWhenItEnds) {
  {
    World world;
    world.Make("left waiting").Add<Probe>().AwaitAll().Forget();
    events.clear();
  }
  // AwaitAll was still waiting for its first answer. The end of the world must drop it there,
  // without running the notes behind the wait.
  EXPECT_EQ(events, (Events{"p disabled", "p destroyed"}));
}

TEST_F(CoreTest, ASequenceRunsWhatALongFrameCrossesInOrder) {
  // The parts last 0.1 + 0.2 = 0.3 seconds, with A between them and B at the end.
  const auto make = [this] {
    Ref<SceneObject> object = &world.Make("object");
    Sequence::Begin()
        .AppendPause(0.1f)
        .AppendCall([] { Note("A"); })
        .Append(ScaleTo(object, 3, 0.2f))
        .AppendCall([] { Note("B"); })
        .Named("all");
    return object;
  };
  Ref<SceneObject> object = make();
  world.Step(0.01);
  // From 0.01 to 0.31 in one step: it crosses the pause, both calls and the whole scaling, and
  // must leave none out.
  world.Step(0.3);
  EXPECT_EQ(events, (Events{"A", "B"}));
  EXPECT_EQ(object->Scale().x, 3);

  events.clear();
  make();
  // Kill finds the sequence by its name and drops it without making its calls.
  EXPECT_EQ(world.tweens.Kill("all"), 1);
  Steps(5);
  EXPECT_TRUE(events.empty());

  object = make();
  // Complete runs the rest at once, calls included, with no step needed.
  world.tweens.Complete("all");
  EXPECT_EQ(events, (Events{"A", "B"}));
  EXPECT_EQ(object->Scale().x, 3);
}

TEST_F(CoreTest, ASequenceKeepsItsPartsToItself) {
  Ref<SceneObject> a = &world.Make("a"), b = &world.Make("b");
  int completed = 0;
  Sequence::Begin().Append(MoveTo(a, {10, 0, 0}, 0.5f)).Join(MoveTo(b, {20, 0, 0}, 0.5f)).OnComplete([&] {
    ++completed;
  });
  Steps(2);
  // The move of a belongs to the sequence, so completing by target finds nothing and leaves it on
  // its way.
  EXPECT_EQ(world.tweens.Complete(a), 0);
  EXPECT_LT(a->Position().x, 10);
  // The loss of one target does not stop the sequence: b arrives, and the completion is reported
  // once.
  world.Destroy(*a);
  Steps(5);
  EXPECT_EQ(b->Position().x, 20);
  EXPECT_EQ(completed, 1);
}

TEST_F(CoreTest, AFaultInAForcedEndSilencesNoOtherTween) {
  const Tween faulty = CountTo(&world.Make("a"), 0, 1, 1, [](float) { throw std::runtime_error("fault"); });
  // The setter throws in the midst of the forced end. The tween must count as over even so, and
  // the sequence started next must still be run.
  faulty.Complete(false);
  EXPECT_FALSE(faulty.IsPlaying());
  Sequence::Begin().AppendCall([] { Note("called"); });
  Steps(2);
  EXPECT_EQ(events, (Events{"called"}));
}

TEST_F(CoreTest, LoopsSwingBackAddUpAndEnd) {
  Ref<SceneObject> swinging = &world.Make("a"), climbing = &world.Make("b"), endless = &world.Make("c");
  MoveTo(swinging, {10, 0, 0}, 0.1f).Eased(Ease::Linear).Looped(2, Loop::SwingBack);
  MoveTo(climbing, {10, 0, 0}, 0.1f).Eased(Ease::Linear).Looped(3, Loop::AddUp);
  const Tween forEver = MoveTo(endless, {10, 0, 0}, 0.4f).Eased(Ease::Linear).Looped(-1);
  world.Step(0.05);
  world.Step(0.1);
  // After 0.15 seconds both are halfway through their second round: one on its way back at 5, the
  // other at 10 + 5 = 15.
  EXPECT_FLOAT_EQ(swinging->Position().x, 5);
  EXPECT_FLOAT_EQ(climbing->Position().x, 15);
  Steps(3);
  EXPECT_FLOAT_EQ(swinging->Position().x, 0);
  EXPECT_FLOAT_EQ(climbing->Position().x, 30);
  forEver.Complete();
  // An endless tween has no end to jump to, so Complete stops it where it is: 0.45 seconds are
  // 0.05 into the second round of 0.4, an eighth of 10.
  EXPECT_FLOAT_EQ(endless->Position().x, 1.25f);
  EXPECT_FALSE(forEver.IsPlaying());
}

TEST(Ease, EveryEasingStartsAndEndsWhereItShould) {
  // The loop stops at InOutBounce; an easing listed behind it would go unchecked.
  for (int i = 0; i <= static_cast<int>(Ease::InOutBounce); ++i)
    for (const EaseShape shape : {EaseShape{}, EaseShape{0.1f, 0.15f}}) {
      EXPECT_NEAR(Eased(static_cast<Ease>(i), 0, shape), 0, 1e-5) << i;
      EXPECT_NEAR(Eased(static_cast<Ease>(i), 1, shape), 1, 1e-5) << i;
      EXPECT_TRUE(std::isfinite(Eased(static_cast<Ease>(i), 0.4f, shape))) << i;
    }
  // The first half is 2t²: 2 × 0.0625 = 0.125.
  EXPECT_FLOAT_EQ(Eased(Ease::InOutQuad, 0.25f), 0.125f);
}

TEST_F(CoreTest, AHeldSceneWaits) {
  Ref<Probe> old = &world.Make("old").Add<Probe>();
  SceneObject& kept = world.Make("kept");
  world.Keep(kept);
  int ticks = 0, done = 0;
  old->onTick = [&] { ++ticks; };
  // Add runs the first hooks before the tag is set, so the new probe is created and enabled as "p"
  // and only starts as "new".
  world.AddScene("next", [&] { world.Make("new").Add<Probe>().tag = "new"; });
  const SceneLoad load = world.LoadScene("next");
  load.Hold();
  load.OnDone().Add([&] { ++done; });
  Steps(20);
  // Held, the load stays at 0.9 while the old scene goes on ticking.
  EXPECT_EQ(load.Progress(), 0.9f);
  EXPECT_EQ(ticks, 20);
  load.Release();
  events.clear();
  world.Step(0.1);
  // The old scene goes before the new one is built, all within one step; the kept object outlives
  // the change.
  EXPECT_EQ(events, (Events{"p disabled", "p destroyed", "p created", "p enabled"}));
  EXPECT_EQ(done, 1);
  EXPECT_FALSE(old);
  EXPECT_TRUE(kept.IsAlive());
  world.Step(0.1);
  EXPECT_EQ(events.back(), "new started 0");
}

TEST_F(CoreTest, EventsRunOverACopyAndDropTheDead) {
  Event<int> event;
  Ref<Probe> probe = &world.Make("a").Add<Probe>();
  events.clear();
  event.Add(probe, &Probe::Hear);
  event.Add([&](int number) {
    Note("free " + std::to_string(number));
    // The call runs over a copy, so none of this is heard during event(1). Remove takes only the
    // newest of two equal listeners; the list ends as Hear, free, Hear, which event(2) shows.
    if (number == 1) event.Add(probe, &Probe::Hear), event.Remove(probe, &Probe::Hear), event.Add(probe, &Probe::Hear);
  });
  event(1);
  EXPECT_EQ(events, (Events{"p heard 1", "free 1"}));
  events.clear();
  event(2);
  EXPECT_EQ(events, (Events{"p heard 2", "free 2", "p heard 2"}));
  world.Destroy(probe->Object());
  events.clear();
  event(3);
  // Both entries of the destroyed probe are skipped, though nobody removed them.
  EXPECT_EQ(events, (Events{"free 3"}));
}

TEST_F(CoreTest, ARectFollowsItsParent) {
  SceneObject& panel = world.Make("panel");
  panel.MakeRect().SetSize({200, 100});
  SceneObject& child = world.Make("child", &panel);
  Rect& rect = child.MakeRect();
  rect.SetAnchors({0, 0}, {1, 1});
  rect.SetOffsets({10, 10}, {-30, -10});
  // Stretched over its parent, the rect has 200 - 10 - 30 = 160 by 100 - 10 - 10 = 80. It reaches
  // from -90 to 70, so its middle lies at -10.
  EXPECT_EQ(rect.Size(), (Vec2{160, 80}));
  EXPECT_EQ(child.Position(), (Vec3{-10, 0, 0}));
  panel.GetRect().SetSize({300, 100});
  EXPECT_EQ(rect.Size(), (Vec2{260, 80}));
  EXPECT_EQ(rect.OffsetMax(), (Vec2{-30, -10}));

  panel.SetPosition({5, 5, 0});
  panel.SetScale(2);
  SceneObject& other = world.Make("other");
  const Vec3 place = child.WorldPosition();
  // The place in the world stays, and the scale of 2 that came from the panel becomes the child's
  // own.
  child.SetParent(&other, SceneObject::Keep::World);
  EXPECT_EQ(child.WorldPosition(), place);
  EXPECT_EQ(child.Scale().x, 2);
}

}  // namespace
