/*
 * Drives routines on a small behaviour that writes one letter per event, so that order and count
 * can be compared as text. Starting a routine runs it to its first yield at once; its later steps
 * come from the pass that world.Step sets off. Frame empties the letters before it steps, which
 * leaves out what the start itself wrote.
 */
#include "foundation/TSNBehaviour.h"
#include "foundation/TSNUpdater.h"

#include <gtest/gtest.h>

#include <string>

namespace {

class Bee : public TSNBehaviour {
 public:
  std::string events;

  void UpdateTick() override { events += 'u'; }
  void LateFrameTick() override { events += 'l'; }
  void DestroyImpl() override { events += 'd'; }

  MicroRoutine Start(MicroSteps steps) { return StartMicroRoutine(std::move(steps)); }
  void Stop(MicroRoutine routine) { StopMicroRoutine(routine); }

  MicroSteps CoWait(float seconds) {
    while (true) {
      events += '.';
      co_yield seconds;
    }
  }
  MicroSteps CoNothing() { co_return; }
  // Hands over to another when it ends, however that comes.
  MicroSteps CoRelay() {
    // The destructor runs when the routine's frame is destroyed, so stopping the relay at its
    // yield starts a new routine from inside the stop.
    struct Next {
      Bee& bee;
      ~Next() { bee.Start(bee.CoWait(1000)); }
    } next{*this};
    co_yield 0;
  }
  // Starts many others in one pass, which moves the list under the one that runs.
  MicroSteps CoSwarm() {
    co_yield 0;
    for (int i = 0; i < 100; ++i) StartMicroRoutine(CoWait(1000));
    co_yield 0;
    events += '!';
  }
  MicroSteps CoEndSelf() {
    co_yield 0;
    // DestroyImpl writes its 'd' during this call, while the routine is still running. The routine
    // then goes on to its next yield and must not be resumed, or '?' would follow.
    World::Current().DestroyNow(Object());
    events += '!';
    co_yield 0;
    events += '?';
  }
  MicroSteps CoThrow() {
    co_yield 0;
    throw std::runtime_error("broken");
  }
};

class TSNBehaviourTest : public testing::Test {
 protected:
  std::string Frame(double seconds = 0.1) {
    bee->events.clear();
    world.Step(seconds);
    return bee->events;
  }
  World world;
  Ref<TSNUpdater> updater = TSNUpdater::Instance();
  Ref<Bee> bee = &world.Make("bee").Add<Bee>();
};

TEST_F(TSNBehaviourTest, MicroRoutinesRunBetweenTheTicks) {
  Frame();
  bee->Start(bee->CoWait(0));
  EXPECT_EQ(Frame(), "u.l");
  bee->SetEnabled(false);  // ticks rest, routines go on
  EXPECT_EQ(Frame(), ".");
}

TEST_F(TSNBehaviourTest, AWaitCarriesItsOvershootIntoTheNext) {
  bee->SetEnabled(false);
  const MicroRoutine routine = bee->Start(bee->CoWait(1));
  std::string steps;
  for (int i = 0; i < 9; ++i) steps += Frame(0.4).empty() ? '-' : '.';
  // The first frame brings the second step, whatever the first yield asked. Then 3 * 0.4 = 1.2
  // passes the wait of 1 and leaves 0.2 over, so two frames are enough next time and three are
  // needed after that.
  EXPECT_EQ(steps, ".--.-.--.");
  bee->Stop(routine);
  bee->Stop(routine);
  for (int i = 0; i < 4; ++i) EXPECT_EQ(Frame(0.4), "");
  // A routine that ends within its first step leaves nothing to stop, so its handle is false.
  EXPECT_FALSE(bee->Start(bee->CoNothing()));
}

TEST_F(TSNBehaviourTest, ARoutineMayStartOthersFailOrEndItsOwner) {
  bee->SetEnabled(false);
  bee->Start(bee->CoSwarm());
  bee->Start(bee->CoThrow());
  EXPECT_EQ(Frame(), std::string(200, '.'));  // each its first step and, since the pass still runs, its second
  EXPECT_EQ(Frame(), "!");
  for (int i = 0; i < 20; ++i) bee->Stop(bee->Start(bee->CoRelay()));
  EXPECT_EQ(bee->events, "!" + std::string(20, '.'));
  bee->Start(bee->CoEndSelf());
  const Ref<Bee> gone = bee;
  std::string last;
  bee->events.clear();
  // Copies the letters while the step is still running, since the bee is destroyed in that step
  // and need not outlast it.
  const int number = world.arranges.Add([&] { last = gone->events; });
  world.Step(2000);
  world.arranges.Remove(number);
  EXPECT_EQ(last.substr(last.find('d')), "d!");
  world.Step(2000);
}

}  // namespace
