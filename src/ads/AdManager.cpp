/*
 * Loads banners, interstitials and videos, and decides when one may be shown. Initialize must come
 * first: it reads the configuration, creates the ad units and begins to load videos, while Run
 * turns on the kinds that are wanted. Ads on the whole screen share one path: a check, a screen
 * lock, a close guard, and a callback from Once that unlocks the screen and passes on the result.
 * They also share lastDisplayTime_, so a video puts off the next interstitial.
 */
#include "ads/AdManager.h"

#include <algorithm>

#include "ads/AdReports.h"
#include "analytics/ActionEventManager.h"
#include "analytics/AnalyticsHelper.h"
#include "consent/UmpHelper.h"
#include "engine/data/Text.h"
#include "engine/device/Device.h"
#include "engine/services/Services.h"
#include "foundation/Assertion.h"
#include "foundation/ScreenLock.h"
#include "foundation/TSNLogger.h"
#include "platform/ApplicationUtil.h"
#include "platform/NativeInterface.h"
#include "platform/Platform.h"
#include "platform/Profile.h"
#include "platform/TaskManager.h"
#include "remote/TSBSRemoteConfig.h"
#include "session/AdBreak.h"

namespace promotion {

static constexpr int videosOfAnOrder = 3;
static constexpr int weakMegabytes = 2048;     // of a phone
static constexpr float scarceMegabytes = 100;  // that are free
static constexpr double watchedAnyway = 30;    // seconds
static constexpr float untilInterstitial = 1;  // seconds, in which the player finds back

static AdManager*& Current() { return World::Current().Own<AdManager*>(); }
AdManager* AdManager::Instance() { return Current(); }

static double Now() { return World::Current().clock.Real(); }

AdManager::AdManager() {
  // Added before Initialize has run, which is why ComeBack asks for Instance() first.
  Platform::OnEnterFromApplicationPause().Add([this] { ComeBack(); });
}

// ---- the start ----

void AdManager::Initialize() {
  Current() = this;
  const bool readsAstc = engine::Device::Current().facts.readsAstc;
  SetFirebaseCustomKey("device_astc_supported", readsAstc ? "True" : "False");
  SetFirebaseCustomKey("device_webview_version", NativeInterface::GetWebViewVersion());
  config_ = Configuration::GetConfig();
  // From here on a missing configuration and isProhibited_ go together. Code that has checked the
  // flag may use config_ without a test.
  if (!config_) return Prohibit("Configuration is null.");
  if (!readsAstc && ApplicationUtil::IsRuntimeGoogleStore()) return Prohibit("ASTC is not supported.");
  mediation_.TryInitialize();
  // The units need the configuration and the mediation from above, and RunVideoAds below goes
  // through the videos made here.
  CreateUnits();
  ApplicationEventHelper::AddListener(*this);
  RunVideoAds().Forget();
  AskForPromotion().Forget();
  // Consent decides whether ads can be fetched, so what failed to load before gets another chance
  // once it changes.
  UmpHelper::OnChangeConsent().Add([this](const UmpResult&) { LoadWhatIsMissing(); });
}

void AdManager::Prohibit(const std::string& reason) {
  isProhibited_ = true;
  TSNLogger::LogWarning("[Promotion] AdManager will not run because " + reason);
  SetFirebaseCustomKey("ads_status", "PROHIBITED");
}

// Phones of the Google store that are old or have little memory get units of their own, and fewer at once.
static bool IsLimitedDevice() {
  if (!ApplicationUtil::IsRuntimeGoogleStore()) return false;
  static constexpr int android11 = 30;
  const int memory = engine::Device::Current().facts.memoryMegabytes;
  // A reported memory of 0 counts as unknown, not as weak. So 1536 MB is limited, 4096 MB on level
  // 30 is not, and level 29 is limited whatever its memory.
  return (memory > 0 && memory < weakMegabytes) || NativeInterface::GetAndroidAPILevel() < android11;
}

void AdManager::CreateUnits() try {
  const bool isLimited = IsLimitedDevice();
  // Three videos per order are kept only with "admob" on a phone that is not limited; otherwise
  // one. Two video orders thus give six videos or two.
  const int videos = isLimited || !engine::IsSameWord(config_->mediation, "admob") ? 1 : videosOfAnOrder;
  std::string replaced;
  for (const Order& order : config_->order) {
    // An order without a usable key makes no unit, and its pointer stays null. That is why the
    // code tests banner_ and interstitial_ before use.
    if (order.primaryKey.empty() || engine::IsSameWord(order.primaryKey, "none")) continue;
    const bool takesFallback = isLimited && !order.lowMemoryKey.empty();
    if (takesFallback) replaced += " " + NameOf(order.adType);
    const std::string& key = takesFallback ? order.lowMemoryKey : order.primaryKey;
    // There is one interstitial and one banner, so a later order of the same kind replaces the
    // earlier. Videos add up instead.
    if (order.adType == AdType::INTERSTITIAL) interstitial_ = std::make_unique<Interstitial>(mediation_, key);
    if (order.adType == AdType::BANNER) banner_ = std::make_unique<Banner>(mediation_, key, config_->bannerSize);
    for (int number = 1; order.adType == AdType::VIDEO && number <= videos; ++number) {
      AddVideo(std::make_unique<Video>(mediation_, key));
      videos_.back()->videoNumber = number;
    }
  }
  if (!replaced.empty()) TSNLogger::LogWarning("[Promotion] A weak device gets other ad units for" + replaced);
  SetFirebaseCustomKey("ads_status", replaced.empty() ? "ALL" : "RESTRICTED");
}
FAILS_WITH()

void AdManager::AddVideo(std::unique_ptr<Video> video) { videos_.push_back(std::move(video)); }

// A weak device fetches one after the other.
Task<> AdManager::RunVideoAds() {
  static constexpr int looks = 20;
  static constexpr float secondsBetweenLooks = 5;
  for (std::size_t i = 0; i < videos_.size(); ++i) {
    videos_[i]->Load();
    const int memory = engine::Device::Current().facts.memoryMegabytes;
    // On a phone with more than 2048 MB the condition fails at once and the videos load together.
    // Otherwise the next one waits until this one is loaded, at most 20 * 5 = 100 seconds, and
    // then goes ahead regardless.
    for (int look = 0; memory <= weakMegabytes && look < looks && !videos_[i]->IsLoaded(); ++look)
      co_await Unhurried(Seconds(secondsBetweenLooks));
  }
}

static void LoadIfMissing(FullScreenAd* ad) {
  if (ad && !ad->IsLoaded()) ad->Load();
}

// Who answers the question about ads only in the settings has had none until then.
void AdManager::LoadWhatIsMissing() {
  for (const auto& video : videos_) LoadIfMissing(video.get());
  // The & binds tighter than &&, so this tests the one bit of mode_. Interstitials are fetched
  // only while they run; videos do not depend on that.
  if (running_ && mode_ & InterstitialAds) LoadIfMissing(interstitial_.get());
}

// Nothing of an ad outlives the game, and none keeps it from ending.
void AdManager::OnApplicationQuit() try {
  if (banner_) banner_->Destroy();
  if (interstitial_) interstitial_->Destroy();
  for (const auto& video : videos_) video->Destroy();
}
FAILS_WITH()

// ---- what the studio sets from afar ----

static void ApplyPromotion(const std::string& json, const PromotionSettings& settings) try {
  if (!json.empty()) settings.ApplyRemote(engine::FromJsonText<RemotePromotion>(json));
}
FAILS_WITH()

// Whatever comes of it, interstitials are free to come then.
Task<> AdManager::AskForPromotion() {
  static constexpr const char* key = "promotion";
  TSBSRemoteConfig& remote = TSBSRemoteConfig::GetInstance();
  // Fetches only if no value from the server is at hand. The value is read again afterwards, since
  // the fetch may have changed it.
  if (remote.GetValue(key).Source != remoteconfig::ValueSource::RemoteValue) co_await remote.FetchAndActivateAsync();
  ApplyPromotion(remote.GetValue(key).StringValue, settings_);
  // Must come before the flag is cleared: no interstitial can be on its way while the flag is set,
  // so the unit can be dropped without one still using it.
  DropInterstitialWhereBlocked();
  isPromotionPending_ = false;
}

void AdManager::DropInterstitialWhereBlocked() try {
  const std::vector<std::string> blocked = settings_.InterstitialBlockedCountries();
  if (std::ranges::find(blocked, NativeInterface::GetCurrentLocaleID()) != blocked.end()) interstitial_.reset();
}
FAILS_WITH()

// ---- which kinds run ----

bool AdManager::Run(int mode) {
  Assertion::Check(mode > 0 && mode <= (BannerAds | InterstitialAds | VideoAds), "such ads do not exist");
  Assertion::Check(!running_, "AdManager.Run Already Running!");
  // The same conditions as in the checks above, so that a wrong call changes nothing where a check
  // only reports.
  if (mode <= 0 || mode > (BannerAds | InterstitialAds | VideoAds) || running_) return false;
  if (isProhibited_ || Profile::IsBigMouth()) {
    TSNLogger::Log("AdManager.Run Failed - no ads for this device or player");
    return false;
  }
  mode_ = mode;
  running_ = true;
  // Initialize has begun to load videos before anyone said which kinds are wanted, so here they
  // are given back if not.
  if (!(mode & VideoAds))
    for (const auto& video : videos_) video->Destroy();
  if (mode & BannerAds && banner_) banner_->Load();
  if (mode & InterstitialAds) LoadIfMissing(interstitial_.get());
  return true;
}

void AdManager::Stop() {
  if (!running_) return TSNLogger::LogWarning("AdManager :: Stop :: AdManager is not running..");
  if (mode_ & BannerAds && banner_) banner_->Destroy();
  // This alone stops interstitials, as their check asks for running_. The video check does not, so
  // loaded videos can still be shown after Stop.
  running_ = false;
}

void AdManager::SetAdsMuted(bool muted) { engine::Services::Current().ads->SetMuted(muted); }

// ---- what both kinds on the whole screen have in common ----

// Where a phone is short of memory, an ad would end the game.
static bool HasMemoryFor(const char* question) {
  if (!ApplicationUtil::IsRuntimeGoogleStore()) return true;
  const float available = NativeInterface::GetAvailableMemoryByMegabytes();
  const std::string text = fmt::format("{}", available);
  // Zero or less means that the amount is not known, and the ad may come. Exactly 100 MB is
  // enough, 99.5 is not.
  if (available <= 0 || available >= scarceMegabytes) {
    SetFirebaseCustomKey("ads_runtime_memory", text);
    return true;
  }
  TSNLogger::LogWarning(fmt::format("[promotion] AdManager.{} false with low memory size: {}", question, text));
  AnalyticsHelper::LogEvent("memory_state", text, Profile::UsedMemory(),
                            engine::Device::Current().facts.memoryMegabytes, "", question);
  return false;
}

template <class Result>
static void CallNextFrame(const std::function<void(Result)>& callback, Result result) {
  // Put off by a frame so that the callback does not run inside the caller's own call. An empty
  // callback is skipped.
  if (callback) TaskManager::DoNextFrame([=] { Platform::SafeCallback(callback, result); });
}

template <class Result>
std::function<void(Result)> AdManager::Once(AdType type, CloseGuard& guard, std::function<Result(Result)> count,
                                            std::function<void(Result)> onClose) {
  // The network and the close guard hold copies of this callback. They share wasTold, so the first
  // to call decides the result and later calls do nothing. The guard is held by reference and must
  // outlive those copies.
  return [=, this, &guard, wasTold = std::make_shared<bool>(false)](Result result) {
    if (std::exchange(*wasTold, true)) return;
    guard.SetResolved();
    // The interval counts from the end of an ad, not its start, and a failed attempt that comes
    // through here sets it too.
    lastDisplayTime_ = Now();
    // Counting comes before onClose, as it may change the result the caller gets. Unlocking does
    // too, so that onClose can open something or take a lock of its own.
    result = count(result);
    ScreenLock::Unlock();
    Platform::SafeCallback(onClose, result);
    OnClosed(type);
  };
}

// ---- videos ----

// The one that was chosen last as long as it is loaded, else the next that is.
Video* AdManager::VideoInst() {
  for (std::size_t i = 0; i < videos_.size(); ++i) {
    // Goes round from the current one: with three videos and currentVideo_ at 2 it tries 2, 0, 1.
    // Without videos the loop is not entered, so nothing is divided by zero.
    const std::size_t index = (currentVideo_ + i) % videos_.size();
    if (!videos_[index]->IsReady()) continue;
    currentVideo_ = index;
    return videos_[index].get();
  }
  return nullptr;
}

bool AdManager::IsPossibleToShowVideo() {
  // VideoInst stands last because it may move currentVideo_ on, and the memory check before it may
  // log an event.
  return !isProhibited_ && HasMemoryFor("IsPossibleToShowVideo") && VideoInst();
}

AdShowStatusResult AdManager::GetVideoStatus() {
  AdShowStatusResult status = VideoLimitManager::GetStatus(settings_.RewardDailyLimit());
  // Having no video to show outweighs the daily limit, so ShowVideo speaks of the limit only when
  // a video was ready.
  if (!IsPossibleToShowVideo()) status.adShowStatus = AdShowStatus::NOT_SHOWABLE;
  return status;
}

void AdManager::ShowVideo(const std::string& zone, std::function<void(VideoResult)> onClose,
                          std::function<void(AdShowStatusResult)> onDailyLimitReached) {
  const AdShowStatusResult status = GetVideoStatus();
  switch (status.adShowStatus) {
    case AdShowStatus::NOT_SHOWABLE: return CallNextFrame(onClose, VideoResult::NOT_POSSIBLE_TO_SHOW);
    // VideoInst cannot be null here: SHOWABLE is left standing only after GetVideoStatus has found
    // a ready video.
    case AdShowStatus::SHOWABLE: return OpenVideo(*VideoInst(), zone, std::move(onClose));
    case AdShowStatus::DAILY_LIMIT_REACHED: break;
  }
  if (onDailyLimitReached)
    CallNextFrame(onDailyLimitReached, status);
  else
    VideoLimitManager::ShowDefaultAdLimitReachedDialog(status);
  // onClose is called on this path too, so a caller who waits for it alone is not left waiting.
  CallNextFrame(onClose, VideoResult::DAILY_LIMIT_REACHED);
}

void AdManager::OpenVideo(Video& video, const std::string& zone, std::function<void(VideoResult)> onClose) {
  OnPrevShow(AdType::VIDEO);
  ScreenLock::Lock(PlatformContext::appDisplayName());
  const auto close = Once<VideoResult>(
      AdType::VIDEO, videoGuard_,
      [this, &video, zone, begun = Now()](VideoResult result) { return CountVideo(result, video, zone, begun); },
      std::move(onClose));
  // Showing a video may pause the game. The flag lets ComeBack pass over one return, so that no
  // interstitial follows right after.
  videoAdShown_ = true;
  // If the guard acts before the network has answered, the player gets the reward. close comes
  // first, so whatever GiveUp sets off finds the result already told.
  videoGuard_.Watch([close, &video] {
    close(VideoResult::COMPLETE_SHOW);
    video.GiveUp();
  });
  try {
    video.Show(zone, close);
  } catch (...) {
    LogCaught(std::source_location::current());
    // Still inside the call of ShowVideo, so the result waits a frame. If Show had reported before
    // it threw, this second call does nothing.
    CallNextFrame<VideoResult>(close, VideoResult::SHOW_FAILED);
  }
}

// Whoever has watched for half a minute has earned it, whatever the network thinks.
VideoResult AdManager::CountVideo(VideoResult result, const Video& video, const std::string& zone, double begun) {
  // A video begun at 100 and cancelled at 130 gives 30 seconds and counts as complete; at 129 it
  // stays cancelled. Other results, such as a failure, are not turned.
  if (result == VideoResult::USER_CANCELED && Now() - begun >= watchedAnyway) {
    AnalyticsHelper::LogEvent("UserCanceledRewardAds", "USER_CANCELED", NameOf(video.type), zone,
                              video.GetNetworkAdapterName());
    result = VideoResult::COMPLETE_SHOW;
  }
  if (result != VideoResult::COMPLETE_SHOW) return result;
  ActionEventManager::AddValue("AEO_RVADS", 1);
  // Only completed videos count towards the daily limit.
  VideoLimitManager::IncrementVideoExposureCount(settings_.RewardDailyLimit());
  return result;
}

// ---- interstitials ----

bool AdManager::IsTimeToShow(const std::string& zone, bool isEnter) const {
  if (AdBreak::IsOn()) return false;
  const InterstitialZone* found = config_->GetZoneByCondition(zone, isEnter);
  // The interval must be exceeded: with 180 and the last ad closed at 1000, 1180 is too early and
  // 1181 is not. A zone that is not listed has no interstitials.
  return found && found->Interval < Now() - lastDisplayTime_;
}

// Whoever locked the screen, to ask the player or to wait for another ad, must find it locked: the end of this one
// would open it.
bool AdManager::IsPossibleToShowInterstitial(const std::string& zone, bool isEnter) {
  const bool mayCome = !isProhibited_ && running_ && mode_ & InterstitialAds && !isPromotionPending_ && interstitial_ &&
                       !ScreenLock::IsLock();
  // The order matters, for asking has an effect: skipInterstitial_ is used up here. It is cleared
  // only when zone and time would have let an ad come, so a skip is not wasted on a moment without
  // one. It is gone even if memory or loading then says no.
  return mayCome && IsTimeToShow(zone, isEnter) && !std::exchange(skipInterstitial_, false) &&
         HasMemoryFor("IsPossibleToShowInterstitial") && interstitial_->IsReady();
}

void AdManager::ShowInterstitial(const std::string& zone, bool isEnter,
                                 std::function<void(InterstitialResult)> onClose) {
  if (!IsPossibleToShowInterstitial(zone, isEnter))
    return CallNextFrame(onClose, InterstitialResult::NOT_POSSIBLE_TO_SHOW);
  OnPrevShow(AdType::INTERSTITIAL);
  videoAdShown_ = false;
  // Locked already during the second of waiting. The player cannot go on meanwhile, and another
  // ShowInterstitial is refused because the screen is locked.
  ScreenLock::Lock(PlatformContext::appDisplayName());
  TaskManager::DoSecondsAfter([=, this] { OpenInterstitial(zone, onClose); }, untilInterstitial);
}

static InterstitialResult CountInterstitial(InterstitialResult result) {
  // A click counts like a plain close; a failed show is not counted.
  if (result == InterstitialResult::CLICKED || result == InterstitialResult::CLOSED)
    ActionEventManager::AddValue("AEO_INADS", 1);
  return result;
}

void AdManager::OpenInterstitial(const std::string& zone, std::function<void(InterstitialResult)> onClose) {
  const auto close =
      Once<InterstitialResult>(AdType::INTERSTITIAL, interstitialGuard_, CountInterstitial, std::move(onClose));
  interstitialGuard_.Watch([this, close] {
    close(InterstitialResult::CLOSED);
    if (interstitial_) interstitial_->GiveUp();
  });
  try {
    interstitial_->Show(zone, close);
  } catch (...) {
    LogCaught(std::source_location::current());
    // Called directly, unlike in OpenVideo, because this already runs from a task and not inside
    // the call of whoever asked for the ad. It also opens the lock.
    close(InterstitialResult::SHOW_FAILED);
  }
}

// Only phones have ads that greet whoever comes back.
void AdManager::ComeBack() {
  const bool isPhone = ApplicationUtil::IsRuntimeGoogleStore() || ApplicationUtil::IsRuntimeAppleStore() ||
                       ApplicationUtil::IsRuntimeAmazonStore();
  // The exchange stands last so that the flag is used up only by a return that could have brought
  // an ad.
  if (!isPhone || !Instance() || std::exchange(videoAdShown_, false)) return;
  // It comes only if the zones list "resume" with IN, and it passes the same checks as other
  // interstitials.
  TaskManager::DoNextFrame([this] { ShowInterstitial("resume", true); });
}

// ---- the banner ----

void AdManager::ShowBanner() {
  if (banner_) banner_->Show();
}

void AdManager::HideBanner() {
  if (banner_) banner_->Hide();
}

void AdManager::BannerReload() {
  if (running_ && banner_) banner_->Reload();
}

int AdManager::GetBannerHeightInPixel() const {
  static constexpr float margin = 3, usualDensity = 160;
  const float scale = NativeInterface::GetScreenDPI() / usualDensity;
  if (!config_) return 0;
  // The margin grows with the density: 480 dpi gives 480 / 160 * 3 = 9 pixels, and 420 dpi gives
  // 7.875, cut to 7.
  return engine::Services::Current().ads->BannerHeight(config_->bannerSize) + static_cast<int>(scale * margin);
}

}  // namespace promotion
