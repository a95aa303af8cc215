#include "consent/Controllers.h"
#include "consent/PrivacyPolicyNotice.h"
#include "consent/PrivacyPolicyPopup.h"
#include "consent/StartConsent.h"
#include "consent/UmpHelper.h"
#include "consent/UmpPrivacySignal.h"
#include "consent/ZDConsentHelper.h"
#include "engine/controls/Button.h"
#include "engine/data/Preferences.h"
#include "engine/data/Resources.h"
#include "engine/device/Alerts.h"
#include "engine/device/Device.h"
#include "engine/draw/Text.h"
#include "engine/services/StandIns.h"
#include "engine/ui/Templates.h"
#include "foundation/Guard.h"
#include "foundation/ScreenLock.h"
#include "platform/GroundFloor.h"
#include "platform/Platform.h"
#include "startup/Classes.h"
#include "tests/Assets.h"
#include "tests/analytics/EventLog.h"
#include "ui/screens/TSNToggle.h"

using engine::Alert;
using engine::Preferences;
using engine::Services;
using testing::ElementsAre;

namespace {

// The questions of the start, as AppEntryPoint asks them.
Task<> AskEverything(bool* isOver) {
  // Each question waits for the one before. The age comes first because the result decides which
  // of the others a minor is asked.
  co_await AgeSignals::Controllers::CheckAgeAsync();
  co_await ZDConsentHelper::BeginAsyncWithSystemAlert();
  co_await ZDConsentHelper::BeginCmpAsync();
  co_await ZDConsentHelper::BeginATTAsync();
  co_await PrivacyPolicyNotice::ShowIfNeededAsync();
  *isOver = true;
}

class ConsentTest : public testing::Test {
 protected:
  ConsentTest() {
    // Drawings and classes are registered once for the whole program, however many tests build
    // this fixture.
    static const bool isReady = (OpenDrawings(), RegisterClasses(), true);
    (void)isReady;
    Preferences::Open();
    BeginRun("FR", "fr");
  }
  ~ConsentTest() override { Services::Reset(); }

  // The program anew, with what it has kept.
  void BeginRun(const char* country, const char* language) {
    world.emplace();
    Services::Reset();
    engine::DeviceFacts& facts = engine::Device::Current().facts;
    facts.country = country;
    facts.language = language;
    facts.company = "Example Studio";
    facts.version = "2608.1.0";
    // Reads agreesToTerms when the alert appears, so a test may change it after BeginRun. The
    // first 24 bytes are enough to tell the alerts and their language apart.
    engine::Alerts::Current().answerer = [this](const Alert& alert) {
      asked.push_back(alert.message.substr(0, 24));
      return agreesToTerms;
    };
    GroundFloor::StartServices();
    StartConsent();
    isOver = false;
  }
  void Start() {
    AskEverything(&isOver).Forget();
    Run(1);
  }
  void Run(double seconds) {
    for (double time = 0; time < seconds; time += 0.05) world->Step(0.05);
  }
  // Gives an empty reference when no button has the name, which the tests use to see that a window
  // is closed.
  Ref<engine::Button> Find(const std::string& name) {
    for (const Ref<engine::Button>& button : world->FindAll<engine::Button>())
      if (button->Object().name == name) return button;
    return {};
  }
  void Click(const std::string& name) {
    // A failed ASSERT leaves only this helper, not the test that called it. The second after the
    // click gives the window time to close and the next question time to appear.
    ASSERT_TRUE(Find(name)) << "there is no button " << name;
    Find(name)->TakeClick();
    Run(1);
  }

  std::optional<World> world;
  std::vector<std::string> asked;  // by the system's alert
  bool agreesToTerms = true, isOver = false;
};

TEST_F(ConsentTest, AsksANewPlayerInEuropeOnceAndNeverAgain) {
  Start();
  // The alert with the terms is answered by itself, then the window about advertisements holds the
  // start and locks the screen until Agree is clicked.
  EXPECT_THAT(asked, ElementsAre("En appuyant sur \"OK\", vo"));
  EXPECT_TRUE(ScreenLock::IsLock());
  EXPECT_FALSE(isOver);
  Click("Agree");
  EXPECT_TRUE(isOver && Platform::IsTOSAgreed() && Platform::IsTargetingAdsAgreed());
  EXPECT_FALSE(ScreenLock::IsLock());

  BeginRun("FR", "fr");
  Start();
  EXPECT_TRUE(isOver);
  // Still the one alert of the first run: the second found both answers in the preferences.
  EXPECT_EQ(asked.size(), 1u);

  // The settings open the question again although it was answered, and a refusal replaces the
  // earlier consent.
  ZDConsentHelper::ShowOptOutAdsSettingAsync().Forget();
  Run(1);
  Click("Refuse");
  EXPECT_FALSE(Platform::IsTargetingAdsAgreed());
  EXPECT_TRUE(ZDConsentHelper::IsGdprRejected());
  EXPECT_FALSE(ScreenLock::IsLock());
}

TEST_F(ConsentTest, KeepsWhatTheFormOfAServiceWasAnswered) {
  // The preferences are not cleared between the passes, so the refusal of the second must
  // overwrite the consent of the first.
  for (const bool isAgreed : {true, false}) {
    BeginRun("FR", "fr");
    auto form = std::make_unique<engine::ConsentStandIn>();
    // Required makes the service show its form, even when an earlier answer is kept.
    form->status = engine::ConsentStatus::Required;
    form->isAgreed = isAgreed;
    Services::Current().consent = std::move(form);
    Start();
    EXPECT_TRUE(isOver);
    EXPECT_EQ(Platform::IsTargetingAdsAgreed(), isAgreed);
    EXPECT_EQ(ZDConsentHelper::IsGdprRejected(), !isAgreed);
  }
}

TEST_F(ConsentTest, ARefusedAlertComesBackAtTheNextStart) {
  agreesToTerms = false;
  // The constructor's run is never started, so each pass adds exactly one alert.
  for (int run = 0; run < 2; ++run) {
    BeginRun("KR", "ko");
    Start();
    EXPECT_TRUE(isOver);
  }
  EXPECT_EQ(asked.size(), 2u);
  EXPECT_FALSE(Platform::IsTOSAgreed());
}

// Without a form, and with a service that is silent or fails, the game starts all the same.
TEST_F(ConsentTest, NothingThatFailsKeepsTheGameFromStarting) {
  struct Silent : engine::ConsentStandIn {
    // Never calls back, so only the time limit can end the wait.
    void Update(bool, Answer) override {}
  };
  struct Broken : engine::ConsentStandIn {
    void Update(bool, Answer) override { throw std::runtime_error("no service"); }
  };
  Services::Current().consent = std::make_unique<Silent>();
  Start();
  // Start has already run one second, so this makes 29, still within the limit; the next two make
  // 31 and are past it.
  Run(28);
  EXPECT_FALSE(isOver);
  Run(2);
  EXPECT_TRUE(isOver);

  BeginRun("FR", "fr");
  Services::Current().consent = std::make_unique<Broken>();
  Start();
  EXPECT_TRUE(isOver);

  BeginRun("FR", "fr");
  const std::string assets = engine::Resources::Folder();
  // With no templates to build from, the window cannot be shown. The folder is kept above so that
  // it can be opened again for later tests.
  engine::Templates::Open("no such folder");
  Start();
  EXPECT_TRUE(isOver);
  engine::Templates::Open(assets);
  EXPECT_FALSE(Platform::IsShownTargetingAdsAgreed());
}

TEST_F(ConsentTest, ASupervisedPlayerIsAskedWhatTheLawOfTheCountryLeaves) {
  struct Case {
    const char* country;
    std::size_t alerts;
  };
  // A supervised player in Brazil still gets the alert with the terms, one in the US gets none.
  for (const auto& [country, alerts] : {Case{"BR", 1}, Case{"US", 0}}) {
    Preferences::DeleteAll();
    asked.clear();
    BeginRun(country, "en");
    auto store = std::make_unique<engine::AgeStandIn>();
    store->answer = {.kind = engine::AgeSignal::Kind::Supervised, .id = "7"};
    Services::Current().ageSignals = std::move(store);
    EventLog events;
    Start();
    EXPECT_TRUE(isOver);
    EXPECT_EQ(asked.size(), alerts) << country;
    // The tracking question of the system must not have been put to a minor, so no event may tell
    // of its end.
    for (const std::string& event : events.Take()) EXPECT_FALSE(event.starts_with("tsn_finish_att")) << country;
  }
}

TEST_F(ConsentTest, PlayersInTheUSForbidTheSaleOfTheirDataAndThatIsToldOnce) {
  BeginRun("US", "en");
  EventLog events;
  Start();
  ASSERT_TRUE(isOver && UmpHelper::IsUsPrivacyOptionsRequired());
  // Drops the events of the start, so that only those of the two choices are compared below.
  events.Take();
  // Each call turns the toggle over from what was saved last: the first opts out, the second takes
  // that back.
  const auto choose = [&] {
    UmpHelper::ShowPrivacyOptionsAsync().Forget();
    Run(1);
    world->FindFirst<TSNToggle>()->TakeClick();
    Click("Save");
  };
  choose();
  EXPECT_EQ(UmpPrivacySignal::UsOptOut(), UsOptOutState::OptedOut);
  choose();
  EXPECT_THAT(events.Take(),
              ElementsAre(R"(tsn_us_optout {"v1":"opted_out"})", R"(tsn_us_optout {"v1":"not_opted_out"})"));

  BeginRun("US", "en");
  EventLog later;
  Start();
  EXPECT_EQ(UmpPrivacySignal::UsOptOut(), UsOptOutState::NotOptedOut);
  // The kept state is read at the new start but not reported a second time.
  EXPECT_THAT(later.Take(), testing::Each(testing::Not(testing::StartsWith("tsn_us_optout"))));
}

TEST_F(ConsentTest, TellsOfAnotherPrivacyPolicyUntilItIsAccepted) {
  // An install this old makes the notice about the changed policy necessary.
  Preferences::SetText("InstallVersion", "1.0.0");
  BeginRun("NO", "de");
  Start();
  ASSERT_TRUE(Find("GotIt"));
  // The notice closes by itself within this time. That is not an acceptance, so it returns in the
  // next run.
  Run(30);
  EXPECT_TRUE(isOver) << "nobody has to answer";
  EXPECT_FALSE(Find("GotIt"));

  BeginRun("NO", "de");
  Start();
  Click("ViewPolicy");
  // Reading the policy is no answer; only GotIt ends the notice for good.
  EXPECT_FALSE(isOver);
  Click("GotIt");
  EXPECT_TRUE(isOver);
  EXPECT_FALSE(PrivacyPolicyNotice::NeedsNotice());

  struct Case {
    const char *installed, *accepted;
    bool isNeeded;
  };
  // An install of 2608.0.3 needs no notice though nothing was accepted. An older one that accepted
  // 2608.0.2 needs it, and so does one whose version cannot be read, even with 2608.0.3 accepted.
  for (const auto& [installed, accepted, isNeeded] :
       {Case{"2608.0.3", "", false}, Case{"2607.9.9", "2608.0.2", true}, Case{"no version", "2608.0.3", true}}) {
    Preferences::SetText("InstallVersion", installed);
    Preferences::SetText("PrivacyPolicyNoticeVersion", accepted);
    EXPECT_EQ(PrivacyPolicyNotice::NeedsNotice(), isNeeded) << installed;
  }
}

TEST_F(ConsentTest, ANoticeStaysAsLongAsItsCallerWants) {
  int views = 0;
  // With the automatic opening off, a click on the policy only calls back, as often as it is
  // clicked, and the window stays.
  const auto answer = PrivacyPolicyPopup::Show({.ShowCloseButton = false,
                                                .OpenPolicyUrlAutomatically = false,
                                                .OnViewPolicy = [&] { ++views; },
                                                .KeepAcrossScenes = true});
  Run(1);
  Click("ViewPolicy");
  Click("ViewPolicy");
  EXPECT_EQ(views, 2);
  // KeepAcrossScenes lets the window and its waiting task outlive the change of scene.
  world->LoadScene("another");
  Run(1);
  EXPECT_FALSE(answer.IsDone());
  Click("GotIt");
  EXPECT_TRUE(answer.IsDone());
}

// The terms can also stand in the game's own look: what the region asks must be ticked first.
TEST_F(ConsentTest, AWindowLetsGoOnceItIsTicked) {
  struct Case {
    const char* country;
    bool hasService;
    std::size_t ticks, required;
  };
  // Korea shows three ticks, of which two are required. France shows two without a consent service
  // but one with it, as the service then asks about advertisements itself.
  for (const auto& [country, hasService, ticks, required] :
       {Case{"KR", true, 3, 2}, Case{"FR", false, 2, 1}, Case{"FR", true, 1, 1}, Case{"NO", false, 1, 1}}) {
    Preferences::DeleteAll();
    BeginRun(country, "en");
    if (!hasService) Services::Current().consent.reset();
    auto answer = ZDConsentHelper::BeginAsync();
    Run(1);
    const auto toggles = world->FindAll<TSNToggle>();
    ASSERT_EQ(toggles.size(), ticks) << country;
    // Only the required ticks are set, and they come first among the toggles. Start must stay
    // locked before each of them.
    for (std::size_t i = 0; i < required; ++i) {
      EXPECT_FALSE(Find("Start")->IsInteractable()) << country;
      toggles[i]->TakeClick();
    }
    Click("Start");
    EXPECT_TRUE(answer.IsDone() && Platform::IsTOSAgreed());
    // Where an optional tick was shown, the question counts as asked, though leaving it empty
    // agrees to nothing.
    EXPECT_EQ(Platform::IsShownTargetingAdsAgreed(), ticks > required);
    EXPECT_FALSE(Platform::IsTargetingAdsAgreed());
  }
}

// Every text of the windows has its row in the table, and the table is full.
TEST_F(ConsentTest, TheWindowsSpeakTheLanguageOfTheDevice) {
  const auto words = [&](const char* window, const char* language) {
    // The country stays the same, so only the language can make the texts differ.
    BeginRun("DE", language);
    std::vector<std::string> all;
    for (const Ref<engine::Text>& text : engine::Templates::Make(window)->GetBelow<engine::Text>(true))
      all.push_back(text->GetText());
    return all;
  };
  for (const char* window : {"ConsentForm", "ConsentPrivacyOptions", "PrivacyPolicyPopup", "ConsentKR", "ConsentEU",
                             "ConsentWorld", "ConsentTargetingAds"}) {
    const std::vector<std::string> english = words(window, "en");
    for (const char* language : {"de", "fr", "es", "pt", "ko", "ja"}) {
      const std::vector<std::string> translated = words(window, language);
      for (std::size_t i = 0; i < english.size(); ++i) {
        // A text without a translation would come out in English and be equal here; at() throws if
        // the translated window has fewer texts.
        EXPECT_NE(translated.at(i), english[i]) << window << " " << language;
        // The font must also have the characters of the translation.
        EXPECT_TRUE(engine::Text::CanShow(translated[i])) << translated[i];
      }
    }
  }
}

}  // namespace
