/*
 * Checks rewarded videos, interstitials and banners against a network whose ads are scripted.
 * Videos go from RewardAd through AdManager to the network and come back as a ChanceResult, while
 * the counts kept in the preferences enforce daily limits. Interstitials appear when the player
 * returns to the game, unless a rule keeps them away. The remaining tests cover consent, age and
 * country, which shape the requests, and the settings that arrive from afar. Time passes only
 * through Run, so waits and intervals are measured in game seconds.
 */
#include <gmock/gmock.h>

#include "ads/AdManagerWrapper.h"
#include "ads/NetworkPrivacy.h"
#include "ads/RewardAd.h"
#include "ads/RunAds.h"
#include "consent/UmpHelper.h"
#include "consent/UmpPrivacySignal.h"
#include "engine/device/Alerts.h"
#include "engine/device/LifeCycle.h"
#include "engine/net/Http.h"
#include "foundation/ScreenLock.h"
#include "platform/Platform.h"
#include "platform/TaskManager.h"
#include "session/AdBreak.h"
#include "store/purchase/Mercan.h"
#include "tests/Ads.h"
#include "tests/SceneTest.h"
#include "tests/engine/data/TemporaryFolder.h"
#include "wallet/Items.h"
#include "wallet/Wallet.h"

using engine::AdStandIn;
using engine::Preferences;
using testing::Contains;
using testing::ElementsAre;
using ChanceResult = LogHelperDataSource::ChanceResult;

namespace {

constexpr const char* countKey = "AdLimitManager_TodayVideoExposureCount";

// A network with bad days: ads fail in the moment in which they are to show, or nobody tells when they are over.
class MoodyNetwork : public AdStandIn {
 public:
  enum Mood { Fine, Falls, Silent } mood = Fine;
  void Show(int ad, engine::AdListener listener) override {
    if (mood == Falls) throw std::runtime_error("the network has fallen");
    // A silent network gets an empty listener in place of the game's, so the ad runs but no news
    // of it gets back.
    AdStandIn::Show(ad, mood == Silent ? engine::AdListener() : std::move(listener));
  }
};

class AdsTest : public SceneTest {
 protected:
  AdsTest() : SceneTest("OutgameV2") {
    engine::Services::Reset();
    auto made = std::make_unique<MoodyNetwork>();
    // The services own the network; this pointer stays good until they are reset in the
    // destructor.
    network = made.get();
    engine::Services::Current().ads = std::move(made);
    // A script describes the ad that a kind of request will get. Resetting it, as some tests do
    // with the one for videos, means that no ad is found.
    network->interstitial = network->banner = AdStandIn::Script{};
    engine::DeviceFacts& facts = engine::Device::Current().facts;
    facts.androidLevel = 33;
    facts.readsAstc = true;
    facts.memoryMegabytes = 8000;
  }
  ~AdsTest() override { engine::Services::Reset(); }

  void Start() {
    StartAds();
    Run(1);
  }
  // What comes of a life for a video.
  ChanceResult Watch(double seconds = 2) {
    Task<ChanceResult> video = RewardAd::ShowVideoAds("HeartStorePopup");
    Run(seconds);
    EXPECT_TRUE(video.IsDone());
    EXPECT_FALSE(ScreenLock::IsLock());
    // A video that is not over by then fails the check above and counts as None, so no unfinished
    // task is read.
    return video.IsDone() ? video.await_resume() : ChanceResult::None;
  }
  // The player was told why there was no video, and has read it.
  bool WasTold() {
    // Reading the notice also closes it, so the next call starts from an empty stack.
    if (Stack().CurrentUICount() == 0) return false;
    EXPECT_EQ(Top(), "RewardAdFailPopup");
    Click("Ok");
    Run(1);
    return true;
  }
  // The player leaves the game and returns. Whether an ad comes then.
  bool GreetsWithAd() {
    int covers = 0;
    engine::LifeCycle& life = engine::LifeCycle::Current();
    life.SetPaused(true);
    life.SetPaused(false);
    // Added after the player's own pause, so it counts only the pauses an ad causes by covering
    // the game. Adding a bool counts the pauses and not the returns.
    const int listener = life.pauseChanged.Add([&](bool paused) { covers += paused; });
    Run(0.9);
    EXPECT_EQ(covers, 0) << "the player finds back first";
    Run(3);
    // The listener refers to a local variable, so it has to go before the function returns.
    life.pauseChanged.Remove(listener);
    EXPECT_FALSE(ScreenLock::IsLock());
    return covers > 0;
  }

  MoodyNetwork* network;
};

TEST_F(AdsTest, AVideoPaysOnceAndOnlyIfItRan) {
  Start();
  EXPECT_TRUE(RewardAd::IsAdInterstitialReward("HeartStorePopup"));
  EXPECT_EQ(Watch(), ChanceResult::Success);
  EXPECT_EQ(Preferences::GetInt(countKey), 1);
  network->script->earnsReward = false;
  EXPECT_EQ(Watch(), ChanceResult::Cancel);
  EXPECT_FALSE(WasTold()) << "who closes a video knows";
  network->mood = MoodyNetwork::Falls;
  EXPECT_EQ(Watch(), ChanceResult::Cancel);
  EXPECT_TRUE(WasTold());
  network->mood = MoodyNetwork::Fine;
  network->script->isBroken = true;
  EXPECT_EQ(Watch(), ChanceResult::Cancel);
  EXPECT_TRUE(WasTold());
  // Four videos were asked for, but only the first earned its reward. A cancelled, fallen or
  // broken one leaves both counts as they are.
  EXPECT_EQ(Preferences::GetInt(countKey), 1);
  EXPECT_EQ(Preferences::GetInt("HeartStorePopup_ADREWARD_COUNT"), 1);
  EXPECT_GT(Platform::IAARewardRevenue.Get(), 0);
}

TEST_F(AdsTest, ALostNetworkKeepsVideosFromBeginningNotFromPaying) {
  Start();
  Task<ChanceResult> video = RewardAd::ShowVideoAds("HeartStorePopup");
  // The network goes after the video was asked for, so that one still pays. The next is turned
  // down before it begins.
  engine::SetReachability(engine::Reachability::None);
  Run(2);
  EXPECT_EQ(video.await_resume(), ChanceResult::Success);
  EXPECT_EQ(Watch(), ChanceResult::Connection_Error);
  EXPECT_TRUE(WasTold());
  engine::SetReachability({});
}

TEST_F(AdsTest, NobodyWaitsForAnEndThatIsNeverTold) {
  Start();
  network->mood = MoodyNetwork::Silent;
  // Each round needs a free unit, so one whose end was never told has to be given back for later
  // videos.
  for (int video = 1; video <= 4; ++video) {  // more than there are units
    EXPECT_EQ(Watch(3), ChanceResult::Success);
    EXPECT_EQ(Preferences::GetInt(countKey), video);
  }
}

// A unit that tells the end of its show twice, and takes it for a cancelled one.
class Stubborn : public promotion::Video {
 public:
  using Video::Video;
  void Show(const std::string&, std::function<void(VideoResult)> onClosed) override {
    // Both calls come after more than 30 seconds, so the first counts as earned in spite of its
    // USER_CANCELED. The second, a second later, must not pay again.
    for (const float seconds : {40.0f, 41.0f})
      TaskManager::DoSecondsAfter([=] { onClosed(VideoResult::USER_CANCELED); }, seconds);
  }
};

TEST_F(AdsTest, WhoWatchesForHalfAMinuteHasEarnedItOnce) {
  StartAds();
  // Without a script the regular units find nothing. The script returns just in time for the
  // stubborn video, while the others still wait for their next try, so Watch can only get this
  // one.
  network->script.reset();
  Run(1);
  EXPECT_FALSE(AdManager::Instance()->IsPossibleToShowVideo());
  promotion::AdMediation mediation;
  auto video = std::make_unique<Stubborn>(mediation, "stubborn");
  network->script = AdStandIn::Script{};
  video->Load();
  Run(0.2);
  AdManager::Instance()->AddVideo(std::move(video));
  // 45 seconds take in both reports, at 40 and at 41.
  EXPECT_EQ(Watch(45), ChanceResult::Success);
  EXPECT_EQ(Preferences::GetInt(countKey), 1);
}

TEST_F(AdsTest, VideosComeAsSoonAsThePlayerHasAnswered) {
  auto& form = dynamic_cast<engine::ConsentStandIn&>(*engine::Services::Current().consent);
  form.status = engine::ConsentStatus::Required;
  Start();
  EXPECT_FALSE(AdManager::Instance()->IsPossibleToShowVideo());
  // The task is left to itself and moves on while Run steps the world.
  UmpHelper::ShowConsentAgain().Forget();
  Run(1);
  EXPECT_TRUE(AdManager::Instance()->IsPossibleToShowVideo());
}

TEST_F(AdsTest, VideosComeAfterAConsentServiceThatAnswersLate) {
  auto& form = dynamic_cast<engine::ConsentStandIn&>(*engine::Services::Current().consent);
  form.status = engine::ConsentStatus::Required;
  Start();
  form.status = engine::ConsentStatus::Obtained;
  // Nobody opens the form again here. The game has to notice the new status by itself within these
  // 31 seconds.
  Run(31);
  EXPECT_TRUE(AdManager::Instance()->IsPossibleToShowVideo());
}

TEST_F(AdsTest, AVideoThatIsNotFoundIsTriedAgain) {
  StartAds();
  network->script.reset();
  Run(1);
  EXPECT_EQ(Watch(1), ChanceResult::Failed_to_Ads_Load);
  EXPECT_TRUE(WasTold());
  network->script = AdStandIn::Script{};
  // Start, video and notice took about a second each, so this ends near second 29, still without a
  // video. Three seconds later the next try has brought one.
  Run(26);
  EXPECT_FALSE(RewardAd::IsAdInterstitialReward("HeartStorePopup"));
  Run(3);
  EXPECT_TRUE(RewardAd::IsAdInterstitialReward("HeartStorePopup"));
}

// Who plays for hours is still offered videos.
TEST_F(AdsTest, AVideoThatGrewOldMakesRoomForAnother) {
  Start();
  for (int ad = 1; ad <= 9; ++ad) network->Discard(ad);
  EXPECT_FALSE(AdManager::Instance()->IsPossibleToShowVideo());
  // A discarded ad is replaced almost at once, unlike one that was not found, which waits for
  // about half a minute.
  Run(0.2);
  EXPECT_EQ(Watch(), ChanceResult::Success);
}

TEST_F(AdsTest, ADayHasItsLimits) {
  Start();
  Preferences::SetInt("admanager_reward_daily_limit", 6);
  std::string told;
  engine::Alerts::Current().answerer = [&](const engine::Alert& alert) { return told = alert.title, true; };
  // Two limits meet: the popup stops offering after 5 videos, the day ends after 6. The sixth
  // therefore still pays when asked for directly, and the seventh is cancelled with an alert.
  for (int video = 0; video < 5; ++video) {
    EXPECT_TRUE(RewardAd::IsAdInterstitialReward("HeartStorePopup"));
    Watch();
  }
  EXPECT_FALSE(RewardAd::IsAdInterstitialReward("HeartStorePopup"));
  EXPECT_EQ(Watch(), ChanceResult::Success) << "the popup's own limit only keeps it from offering";
  EXPECT_EQ(told, "");
  EXPECT_EQ(Watch(), ChanceResult::Cancel);
  EXPECT_EQ(told, "Reward Ad Limit Reached Today");
  told.clear();
  // A caller who passes a callback gets the numbers there, and no alert appears.
  AdManager::Instance()->ShowVideo("HeartStorePopup", {}, [&](const promotion::AdShowStatusResult& status) {
    told = std::to_string(status.todayAdExposureCount) + "/" + std::to_string(status.maxAdExposureCount);
  });
  Run(0.2);
  EXPECT_EQ(told, "6/6") << "whoever asks may tell it in words of its own";

  world.clock.SetUtc(engine::Date::UtcNow().AddDays(1).ticks);
  EXPECT_TRUE(RewardAd::IsAdInterstitialReward("HeartStorePopup"));
  EXPECT_EQ(Preferences::GetInt("HeartStorePopup_ADREWARD_COUNT"), 0);

  // The device's date was ahead for a while.
  Preferences::SetText("HeartStorePopup_ADREWARD_TIME", "2099/01/01");
  Preferences::SetInt("HeartStorePopup_ADREWARD_COUNT", 5);
  EXPECT_TRUE(RewardAd::IsAdInterstitialReward("HeartStorePopup"));
}

TEST_F(AdsTest, FreeCoinsAreCountedWhateverTheRecordHolds) {
  std::string& info = Root::Data().userdata.record().dailyFreeCoinCountInfo;
  const std::string today = engine::Date::Today().Text("yyyy-MM-dd|");
  // In turn: no number, nothing behind the bar, a negative number, another day and an empty
  // record. Each reads as 0, and the next coin writes a clean "today|1" instead of adding to the
  // damage.
  for (const std::string& damaged : {today + "x", today, today + "-4", std::string("2020-01-01|3"), std::string()}) {
    info = damaged;
    EXPECT_EQ(RewardAd::GetDailyFreeCoinCount(), 0);
    RewardAd::AddDailyFreeCoinCount();
    EXPECT_EQ(info, today + "1");
  }
}

TEST_F(AdsTest, AnInterstitialGreetsWhoeverComesBack) {
  Start();
  EXPECT_FALSE(GreetsWithAd()) << "nothing has begun";
  // Eleven cleared stages lie above the default trigger level of 10; before that no interstitial
  // comes.
  for (int stage = 0; stage < 11; ++stage) Record(stage).isClear = true;
  RunAds().Forget();
  Run(1);
  EXPECT_TRUE(GreetsWithAd());
  EXPECT_FALSE(GreetsWithAd()) << "once a minute";
  Run(60);
  AdBreak::Begin(5);
  // A greeting takes 3.9 seconds in all, so it falls within the break of 5.
  EXPECT_FALSE(GreetsWithAd());
  Run(5);
  AdManager::Instance()->SkipInterstitialOnce();
  EXPECT_FALSE(GreetsWithAd());
  EXPECT_TRUE(GreetsWithAd());
  EXPECT_EQ(Watch(), ChanceResult::Success);
  // More than a minute has passed, so the interval cannot be what holds the ad back; it is the
  // video watched before.
  Run(61);
  EXPECT_FALSE(GreetsWithAd()) << "the first return behind a video";
  network->interstitial->isBroken = true;
  // A broken ad neither covers the game nor leaves the screen locked.
  EXPECT_FALSE(GreetsWithAd());
  EXPECT_FALSE(ScreenLock::IsLock());
}

// Who reads the privacy policy in the browser comes back to the question, not to an ad.
TEST_F(AdsTest, NoInterstitialComesOverALockedScreen) {
  Start();
  for (int stage = 0; stage < 11; ++stage) Record(stage).isClear = true;
  RunAds().Forget();
  Run(1);
  engine::LifeCycle& life = engine::LifeCycle::Current();
  const auto comeBack = [&] {
    life.SetPaused(true);
    life.SetPaused(false);
    Run(0.3);
  };
  {
    // The lock lasts until the end of this block, so the player returns while a question is open.
    const ScreenLock question;
    comeBack();
    Run(3);
    EXPECT_TRUE(ScreenLock::IsLock());
  }
  comeBack();
  comeBack();  // before the first ad has come
  int covers = 0;
  life.pauseChanged.Add([&](bool paused) { covers += paused; });
  Run(5);
  // One ad for two quick returns. Had one been shown behind the question, the interval of a minute
  // would have left this at zero.
  EXPECT_EQ(covers, 1);
}

TEST_F(AdsTest, PayersGetNoInterstitials) {
  for (int stage = 0; stage < 11; ++stage) Record(stage).isClear = true;
  Start();
  RunAds().Forget();
  Run(1);
  Wallet::Gain(Item::Coins, 100);  // what they have bought
  Mercan::SetIsRich(true);
  EXPECT_FALSE(GreetsWithAd());
  // Being rich only takes the interstitials away; videos, which the player chooses, stay.
  EXPECT_TRUE(AdManager::Instance()->IsPossibleToShowVideo());
}

TEST_F(AdsTest, TheBannerStaysHiddenUntilItIsWanted) {
  const auto isSeen = [] { return engine::Cards::Current().strip.has_value(); };
  Start();
  AdManager& ads = *AdManager::Instance();
  // Hidden before anything runs, so the banner loads without being seen until ShowBanner.
  ads.HideBanner();
  EXPECT_FALSE(ads.Run(274));
  EXPECT_TRUE(ads.Run(AdManager::BannerAds));
  Run(0.2);
  EXPECT_FALSE(isSeen());
  EXPECT_FALSE(ads.IsPossibleToShowVideo()) << "a mode without videos takes them away";
  ads.ShowBanner();
  EXPECT_TRUE(isSeen());
  ads.Stop();
  EXPECT_FALSE(isSeen());
  EXPECT_TRUE(ads.Run(AdManager::BannerAds));
  EXPECT_FALSE(ads.Run(AdManager::BannerAds)) << "it runs already";
  Run(0.2);
  EXPECT_TRUE(isSeen());
  ads.Stop();
  // Stopped in the same frame in which it was started, so the banner arrives after the stop and
  // has to stay off the screen.
  ads.Run(AdManager::BannerAds);
  ads.Stop();
  Run(0.2);
  EXPECT_FALSE(isSeen()) << "it was stopped while it loaded";
}

class AdsForAges : public AdsTest, public testing::WithParamInterface<engine::AgeSignal::Kind> {};

TEST_P(AdsForAges, SpareWhomTheLawProtects) {
  engine::Device::Current().facts.country = "BR";
  auto store = std::make_unique<engine::AgeStandIn>();
  store->answer = {.kind = GetParam(), .id = "7"};
  // The store has to be in place before Start, as its answer decides how the ads are requested.
  engine::Services::Current().ageSignals = std::move(store);
  Start();
  EXPECT_TRUE(AdManager::Instance()->IsPossibleToShowVideo());
  // Videos are there for both kinds; only the supervised player's are requested as directed at
  // children.
  EXPECT_EQ(network->isChildDirected, GetParam() == engine::AgeSignal::Kind::Supervised);
}
INSTANTIATE_TEST_SUITE_P(, AdsForAges,
                         testing::Values(engine::AgeSignal::Kind::Verified, engine::AgeSignal::Kind::Supervised));

// The law protects from targeted ads who has not agreed to them.
TEST_F(AdsTest, RequestsSayWhatThePlayerAllows) {
  const auto isPersonalized = [] {
    return promotion::AdMediation::Request(engine::AdKind::Rewarded, "unit").personalized;
  };
  EXPECT_TRUE(isPersonalized());
  // In the US, ads are personalized without an explicit agreement. In France they are not until
  // Targeting_Ads_Agreed is set, and each new request looks at the current state.
  engine::Device::Current().facts.country = "FR";
  EXPECT_FALSE(isPersonalized());
  Platform::SetConsentAgree(Platform::CONSENT::Targeting_Ads_Agreed, true);
  EXPECT_TRUE(isPersonalized());
}

TEST_F(AdsTest, WhatIsSetFromAfarWins) {
  std::optional<promotion::Configuration> configuration = promotion::Configuration::GetConfig();
  ASSERT_TRUE(configuration);
  int updates = 0;
  promotion::RuntimeAdConfig::Current().ZoneUpdaters.Add([&] { ++updates; });
  // The settings keep looking at this configuration: the 7 written to it below shows up at once,
  // so it has to outlive them.
  const promotion::PromotionSettings settings(configuration);
  EXPECT_EQ(settings.RewardDailyLimit(), 999);
  EXPECT_EQ(settings.InterstitialTriggerLevel(), 10);
  configuration->RewardDailyLimit = 7;
  EXPECT_EQ(settings.RewardDailyLimit(), 7);
  // The remote 5 beats the local 7, while the trigger level, which is not mentioned, keeps its 10.
  // The zones listed under "us" apply because the device is in the US, whatever the case of the
  // letters.
  settings.ApplyRemote(engine::FromJsonText<promotion::RemotePromotion>(
      R"({"rewardDailyLimit":5, "interstitialBlockedCountries":["FR"],
          "interstitialZonesByCountry":{"us":[{"Name":"shop","When":2,"Interval":9}]}})"));
  EXPECT_EQ(settings.RewardDailyLimit(), 5);
  EXPECT_EQ(settings.InterstitialTriggerLevel(), 10);
  EXPECT_THAT(settings.InterstitialBlockedCountries(), ElementsAre("FR"));
  EXPECT_TRUE(configuration->GetZoneByCondition("shop", false));
  EXPECT_FALSE(configuration->GetZoneByCondition("shop", true));
  EXPECT_EQ(updates, 1);

  // They last, until there are none; what cannot be read is dropped.
  EXPECT_TRUE(promotion::Configuration::GetConfig()->GetZoneByCondition("shop", false));
  // An empty list of zones takes the remote ones away again, and the game's own "resume" zone is
  // back.
  settings.ApplyRemote({.interstitialZones = promotion::InterstitialZones()});
  EXPECT_TRUE(configuration->GetZoneByCondition("resume", true));
  // Text that is no valid JSON must not leave the game without zones: the built-in ones are used
  // and the stored text is deleted.
  Preferences::SetText("InterstitialZoneRemote", "[");
  EXPECT_TRUE(promotion::Configuration::GetConfig()->GetZoneByCondition("resume", true));
  EXPECT_FALSE(Preferences::Has("InterstitialZoneRemote"));
}

TEST_F(AdsTest, ZonesMayDifferByCountryAndTest) {
  const TemporaryFolder files;
  for (const std::string name : {"FR", "FR_B"})
    files.Write("InterstitialZone_" + name + ".json", R"([{"Name": ")" + name + R"(", "When": "IN", "Interval": 1}])");
  engine::Resources::Open("assets", files.Path());
  using Case = std::array<const char*, 3>;
  // The most specific file wins: FR with B takes FR_B, FR with the unknown C falls back to FR, and
  // the US, for which there is no file, gets the zones of the assets.
  for (const auto& [country, variant, zone] :
       {Case{"US", "B", "resume"}, Case{"FR", "", "FR"}, Case{"FR", "B", "FR_B"}, Case{"FR", "C", "FR"}}) {
    engine::Device::Current().facts.country = country;
    promotion::RuntimeAdConfig::Current().InterstitialTestVariant = variant;
    Preferences::Delete("InterstitialZone");  // as after an update of the game
    EXPECT_TRUE(promotion::Configuration::GetConfig()->GetZoneByCondition(zone, true)) << country << variant;
  }
  engine::Resources::Open("assets");
}

TEST_F(AdsTest, NetworksHearWhatThePlayerAsksOfThem) {
  // Started ahead of the age check, so its result reaches the networks as well.
  NetworkPrivacy::Start();
  AgeSignals::Controllers::CheckAgeAsync().Forget();
  Run(0.2);
  EXPECT_THAT(network->privacy, Contains("Mintegral SetCoppaStatus=true"));
  UmpPrivacySignal::Publish(UsOptOutState::OptedOut);
  Platform::SetConsentAgree(Platform::CONSENT::TOS_Agreed, true);
  // The opt-out given just before outweighs the agreement to the terms, so the value sent is
  // false.
  EXPECT_EQ(network->privacy.back(), "LiftoffMonetize SetCCPAStatus=false") << "agreeing to the terms sells nothing";
  engine::Device::Current().facts.country = "DE";
  // The same agreement, now given in Germany, is passed on under GDPR instead of CCPA, because the
  // country decides which rule is reported.
  Platform::SetConsentAgree(Platform::CONSENT::TOS_Agreed, true);
  EXPECT_EQ(network->privacy.back(), "LiftoffMonetize SetGDPRStatus 1.0.0=true");
}

}  // namespace
