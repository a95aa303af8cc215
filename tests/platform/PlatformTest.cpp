/*
 * Checks how the platform starts, what it remembers of the player's consent, and how it tells
 * others of pauses and returns. The fixture owns a World and a list of events, to which modules,
 * handlers and listeners add lines, so most tests compare one order of events. Platform::InitAsync
 * only begins the start; frames must run before it is complete. Consent and dates live in
 * Preferences, which lets a test write what an older version left behind.
 */
#include "platform/Platform.h"

#include <gmock/gmock.h>

#include "engine/data/Preferences.h"
#include "engine/device/Device.h"
#include "engine/device/LifeCycle.h"
#include "platform/Module.h"
#include "platform/PlatformContext.h"
#include "platform/PublisherTransfer.h"

using engine::Device;
using engine::LifeCycle;
using engine::Preferences;
using testing::ElementsAre;
using enum Platform::CONSENT;

namespace {

struct PlatformTest : testing::Test {
  // The World member already exists when this body runs, and Preferences and the device facts are
  // set before any test starts the platform.
  PlatformTest() {
    Preferences::Open();
    Device::Current().facts.version = "1.0.0";
    Device::Current().facts.deviceId = "phone";  // or a file is made for one
  }
  void Run(double seconds) {
    for (double time = 0; time < seconds; time += 0.05) world.Step(0.05);
  }
  void Start(Progress progress = {}) {
    // Forget lets the task go on alone, and the half second of frames after it carries the start
    // to its end.
    Platform::InitAsync(std::move(progress)).Forget();
    Run(0.5);
  }

  World world;
  std::vector<std::string> events;
};

class Named : public IModuleContext {
 public:
  Named(std::vector<std::string>& started, std::string name) : started_(started), name_(std::move(name)) {}
  void Initialize() override {
    // An empty name stands for a module that fails to start.
    if (name_.empty()) throw std::runtime_error("a module that cannot start");
    started_.push_back(name_);
  }

 private:
  std::vector<std::string>& started_;
  std::string name_;
};

// A free function taking its needs as parameters, which live in the coroutine's frame; the
// captures of a lambda would last only as long as the lambda.
Task<> Slow(Progress progress, std::vector<std::string>* events) {
  co_await Seconds(0.2f);
  events->push_back("last step");
  progress(1);
}

TEST_F(PlatformTest, StartsStepByStepWhateverFails) {
  // The third module throws, so the fourth is never started, yet the step given to
  // OnCompleteInitialize still runs.
  for (const char* name : {"a", "b", "", "behind one that fails"})
    Module::AddModuleContext(std::make_unique<Named>(events, name));
  Platform::InitBAAS().Add([&] { events.push_back("services"); });
  Platform::OnCompleteInitialize([&](Progress progress) { return Slow(std::move(progress), &events); });
  std::vector<float> done;
  Platform::InitAsync([&](float share) { done.push_back(share); }).Forget();
  EXPECT_FALSE(Platform::IsInitialized());
  Run(0.5);
  EXPECT_TRUE(Platform::IsInitialized());
  EXPECT_THAT(events, ElementsAre("services", "a", "b", "last step"));
  // Progress may stand still but not go back, and it ends at 1.
  EXPECT_TRUE(std::ranges::is_sorted(done));
  EXPECT_FLOAT_EQ(done.back(), 1);
}

TEST_F(PlatformTest, ALongStepLetsAFramePass) {
  struct Work {
    static RaisingTask<> Step(std::vector<std::string>* events, float seconds) {
      if (seconds > 0) co_await Seconds(seconds);
      events->push_back(std::to_string(World::Current().clock.Frame()));
    }
  };
  // The first step waits 0.2 s and ends in frame 2. Having taken so long, it lets a frame pass
  // before the next, while the two quick ones share frame 3.
  AsyncUtility::RunActions("test", 3, [&](int i) { return Work::Step(&events, i == 0 ? 0.2f : 0); }).Forget();
  for (int i = 0; i < 4; ++i) world.Step(0.1);
  EXPECT_THAT(events, ElementsAre("2", "3", "3"));
}

TEST_F(PlatformTest, RemembersWhatThePlayerAgreedTo) {
  EXPECT_FALSE(Platform::IsTOSAgreed() || Platform::IsShownTargetingAdsAgreed());
  Preferences::SetInt("GDPR_Agreed", 1);  // by an older version
  EXPECT_TRUE(Platform::IsTOSAgreed());
  Platform::SetConsentAgree(TOS_Agreed, false);
  EXPECT_FALSE(Platform::IsTOSAgreed());

  world.clock.SetUtc(engine::Date(2026, 3, 5, 14, 7, 9).ToUtc().ticks);
  Platform::SetConsentAgree(Targeting_Ads_Agreed, true);
  Run(2);
  // Agreeing again two seconds later keeps the time of the first consent, 14:07:09.
  Platform::SetConsentAgree(Targeting_Ads_Agreed, true);
  EXPECT_EQ(Platform::GetTargetingAdsAgreedTime(), "03/05/2026 14:07:09");
  Platform::SetConsentAgree(Targeting_Ads_Agreed, false);
  EXPECT_EQ(Platform::GetTargetingAdsAgreedTime(), "");
  // A refusal wipes the time, but that the question was shown is still remembered.
  EXPECT_TRUE(Platform::IsShownTargetingAdsAgreed() && !Platform::IsTargetingAdsAgreed());
}

TEST_F(PlatformTest, TellsTheStoredConsentAtTheStart) {
  Platform::SetConsentAgree(TOS_Agreed, true);
  Platform::OnChangeConsentAgree().Add([&](Platform::CONSENT type, bool isAgree) {
    events.push_back((type == TOS_Agreed ? "terms " : "ads ") + std::to_string(isAgree));
  });
  Device::Current().facts.country = "NO";
  Start();
  Device::Current().facts.country = "DE";
  Start();
  // Norway gives the first "terms 1" alone; Germany gives the terms again and the ads, which count
  // as refused because nobody was asked.
  EXPECT_THAT(events, ElementsAre("terms 1", "terms 1", "ads 0"));
  EXPECT_TRUE(Platform::IsEU("GB"));
  // The country code has to be in capitals.
  EXPECT_FALSE(Platform::IsEU("CH") || Platform::IsEU("de") || Platform::IsEU(""));
}

TEST_F(PlatformTest, ANewPublisherAsksAgain) {
  const std::string key = "publishertransfer_before_publisher_key";
  Platform::SetConsentAgree(TOS_Agreed, true);
  // With no publisher stored, the first call only notes the present one and leaves the consent
  // alone; a different one stored takes the consent back.
  PublisherTransfer::Init();
  EXPECT_TRUE(Platform::IsTOSAgreed());
  EXPECT_EQ(Preferences::GetText(key), PlatformContext::ConfigurationTable().pubid);
  PublisherTransfer::Init();
  EXPECT_TRUE(Platform::IsTOSAgreed());
  Preferences::SetText(key, "another");
  PublisherTransfer::Init();
  EXPECT_FALSE(Platform::IsTOSAgreed());
}

// ---- coming and going ----

TEST_F(PlatformTest, TellsAReturnFromTheWayBackOutOfSomethingOpened) {
  Module::AddModuleContext(std::make_unique<PlatformContext>());
  Start();
  int returns = 0;
  Platform::OnEnterFromApplicationPause().Add([&] { ++returns; });
  const auto goAndComeBack = [] {
    LifeCycle::Current().SetPaused(true);
    LifeCycle::Current().SetPaused(false);
  };
  goAndComeBack();
  EXPECT_EQ(returns, 1);
  // A recover point excuses one return only: the next is not told, and the one after it is told
  // again.
  Platform::SetRecoverPoint("store");
  goAndComeBack();
  EXPECT_EQ(returns, 1);
  goAndComeBack();
  EXPECT_EQ(returns, 2);
}

TEST_F(PlatformTest, KeepsWhenItWasInstalledAndLastPlayed) {
  const engine::Date first(2026, 3, 5, 14, 7, 9), second = first.AddDays(2);
  world.clock.SetUtc(first.ticks);
  PlatformContext newPlayer;
  newPlayer.Initialize();
  EXPECT_TRUE(newPlayer.isFirstRun);
  // Going away at the first date is the last sign of play before the clock moves on two days.
  LifeCycle::Current().SetPaused(true);

  world.clock.SetUtc(second.ticks);
  PlatformContext again;
  again.Initialize();
  EXPECT_FALSE(again.isFirstRun);
  EXPECT_EQ(again.installed, first);
  EXPECT_EQ(again.lastPlayed, first);

  // As an older version wrote them, and as nobody can read them.
  Preferences::Delete("PC_DATETIME_COMPLETED_MIGRATION");
  Preferences::SetText("lastPlayed", "03/04/2026 05:06:07");
  Preferences::SetText("installed", "5 Mrz 26");
  PlatformContext older;
  older.Initialize();
  EXPECT_EQ(Preferences::GetText("lastPlayed"), "2026-03-04 05:06:07");
  // A date that cannot be read is replaced by the present moment, here the second date.
  EXPECT_EQ(older.installed, second);
}

// Notes each pause and return under its name, then runs onPause, but only on going away. The list
// is held by reference and belongs to the fixture.
class Listener : public IApplicationEventListener {
 public:
  Listener(std::vector<std::string>& events, std::string name, int order = 0)
      : events_(events), name_(std::move(name)), order_(order) {}
  int callbackOrder() const override { return order_; }
  void OnApplicationPause(bool paused) override {
    events_.push_back(name_ + (paused ? " goes" : " comes"));
    if (paused && onPause) onPause();
  }
  std::function<void()> onPause;

 private:
  std::vector<std::string>& events_;
  std::string name_;
  int order_;
};

TEST_F(PlatformTest, ListenersHearInTheirOrderForAsLongAsTheyLive) {
  Listener last(events, "last", 32), first(events, "first"), late(events, "late");
  auto gone = std::make_unique<Listener>(events, "gone");
  // The listener called last is added first, so its order of 32 decides and not its place; first
  // is added twice but hears once.
  for (Listener* listener : {&last, &first, gone.get(), &first}) ApplicationEventHelper::AddListener(*listener);
  // Changes the listeners in the middle of a round: gone dies before its turn and must not be
  // called, and late joins but hears nothing until the next round.
  first.onPause = [&] {
    gone.reset();
    ApplicationEventHelper::AddListener(late);
  };
  LifeCycle::Current().SetPaused(true);
  LifeCycle::Current().SetPaused(false);
  EXPECT_THAT(events, ElementsAre("first goes", "last goes", "first comes", "late comes", "last comes"));

  events.clear();
  ApplicationEventHelper::RemoveListener(late);
  first.onPause = [] { throw std::runtime_error("a listener that fails"); };
  LifeCycle::Current().SetPaused(true);
  LifeCycle::Current().SetPaused(false);
  // The exception ends that round, so "last goes" is missing, but the return that follows reaches
  // everyone still listening.
  EXPECT_THAT(events, ElementsAre("first goes", "first comes", "last comes"));
}

}  // namespace
