/*
 * Loads ads, shows them and fetches the next, one per unit. Load passes the consent gate, Request
 * asks the network, and OnLoadEnded decides by kind what follows: a banner shows itself, a
 * full-screen ad plans another attempt if none came. A show runs through Play, and its callbacks
 * lead to End, which drops the ad and starts the next load before the caller hears the result.
 * Callbacks wrapped in Mine need only a living unit; those in Shown also need ad_ to be unchanged,
 * so they fall silent after End.
 */
#include "ads/AdUnits.h"

#include <fmt/format.h>

#include "ads/AdReports.h"
#include "analytics/AnalyticsHelper.h"
#include "engine/data/Codecs.h"
#include "engine/services/Services.h"
#include "foundation/Assertion.h"
#include "foundation/TSNLogger.h"
#include "platform/Platform.h"
#include "platform/TaskManager.h"

namespace promotion {

static constexpr float retryInterval = 30;
static constexpr double secondsThatEarn = 5;
// The reward may come a little behind the end.
static constexpr float patience = 0.5f;

static engine::AdService& Network() { return *engine::Services::Current().ads; }
static double Now() { return World::Current().clock.Real(); }

static engine::AdKind KindOf(AdType type) {
  if (type == AdType::BANNER) return engine::AdKind::Banner;
  return type == AdType::VIDEO ? engine::AdKind::Rewarded : engine::AdKind::Interstitial;
}

// ---- one ad at a time ----

AdUnit::AdUnit(AdMediation& mediation, AdType type, std::string key)
    : type(type), mediation_(mediation), key_(std::move(key)) {
  Assertion::Check(!key_.empty(), "an ad unit needs a key");
}

AdUnit::~AdUnit() { Vacate(); }

void AdUnit::Load() {
  if (status_ == Status::Loading || status_ == Status::Showing) return;
  // An ad that is loaded but not shown is given up here, so calling this on a loaded unit replaces
  // its ad.
  Destroy();
  status_ = Status::Loading;
  mediation_.DoWithInitSafety(Mine([this] { Request(); }), Mine([this] {
                                // Must be Idle before the retry is planned, since the planned
                                // attempt loads in no other state.
                                status_ = Status::Idle;
                                Retry();
                              }));
}

// One attempt is planned, whoever asks for it how often.
void AdUnit::Retry() {
  if (std::exchange(isRetryPlanned_, true)) return;
  TaskManager::DoSecondsAfter(Mine([this] {
                                isRetryPlanned_ = false;
                                // Another call may have brought an ad in the meantime, and Load
                                // would throw that one away.
                                if (status_ == Status::Idle) Load();
                              }),
                              retryInterval);
}

engine::AdRequest AdUnit::Wanted() const { return AdMediation::Request(KindOf(type), key_); }

void AdUnit::Request() {
  const engine::Date begun = engine::Date::UtcNow();
  Network().Load(Wanted(), Mine([this, begun](const engine::AdLoad& load) {
                   // Destroy during a load leaves the unit Idle; the ad that arrives afterwards
                   // goes straight back to the network.
                   if (status_ != Status::Loading) return Network().Discard(load.ad);  // nobody wants it any more
                   ad_ = load.ad;
                   source_ = load.source;
                   // An ad number of 0 means that none was found. The status is set before
                   // OnLoadEnded because a banner shows itself from there, and only if it is
                   // loaded.
                   status_ = load.ad != 0 ? Status::Loaded : Status::Idle;
                   OnLoadEnded(load, engine::Date::UtcNow() - begun);
                 }));
}

bool AdUnit::IsAvailable() const { return IsLoaded() && Network().CanShow(ad_); }

void AdUnit::Destroy() {
  // ad_ is cleared before the network hears of it, so a callback that comes during Discard no
  // longer matches in Shown.
  if (ad_ != 0) Network().Discard(std::exchange(ad_, 0));
  status_ = Status::Idle;
}

void AdUnit::ReportPaid(const engine::AdPayment& payment) const { ReportPayment(type, payment, source_); }

// ---- on the whole screen ----

void FullScreenAd::OnLoadEnded(const engine::AdLoad& load, engine::TimeSpan) {
  if (load.ad == 0) Retry();
}

bool FullScreenAd::IsReady() {
  // Load drops the old ad, so availability is asked again below instead of being remembered.
  if (IsLoaded() && !IsAvailable()) Load();
  return IsAvailable();
}

double FullScreenAd::Elapsed() const { return Now() - begunAt_; }

template <class... T>
void FullScreenAd::LogImpression(const char* step, const T&... values) const {
  AnalyticsHelper::LogEvent("impression", step, zone_, GetNetworkAdapterName(), NameOf(type), values...);
}

void FullScreenAd::LogOutcome(bool isSuccess) const {
  LogImpression(isSuccess ? "success" : "fail", source_.responseId, source_.sourceId);
}

// The status and the start time are set before the network is called, as its callbacks rely on
// them. If anything throws, the ad is dropped, the next load begins and the caller gets the
// exception.
void FullScreenAd::Play(const std::string& zone, engine::AdListener listener) try {
  zone_ = zone;
  LogImpression("chance", source_.responseId, source_.sourceId);
  status_ = Status::Showing;
  begunAt_ = Now();
  SaveAsLastViewed(type == AdType::VIDEO ? "video" : "interstitial", source_);
  listener.onOpened = Shown([this] {
    LogImpression("delay", static_cast<float>(Elapsed()));
    if (type == AdType::VIDEO) Platform::SetRecoverPoint("rewardvideoads");
  });
  Network().Show(ad_, std::move(listener));
} catch (...) {
  End();
  throw;
}

void FullScreenAd::End() {
  // Also resets the status: Load would return at once while it is still Showing.
  Destroy();
  Load();
}

void FullScreenAd::GiveUp() {
  // Once the show has ended, the unit may already hold or fetch the next ad, which must not be
  // dropped. After giving up, late callbacks of the old ad are ignored and onClosed is not called.
  if (status_ == Status::Showing) End();
}

void Interstitial::Show(const std::string& zone, std::function<void(InterstitialResult)> onClosed) {
  // Answers a frame later, so the caller's callback does not run inside its own call.
  if (!IsAvailable()) return TaskManager::DoNextFrame([onClosed] { onClosed(InterstitialResult::NOT_LOADED); });
  didClicked_ = false;
  const auto end = [this, onClosed](InterstitialResult result) {
    // Logged before End, because the next load overwrites source_. Success here means that the
    // player clicked.
    LogOutcome(didClicked_);
    End();
    onClosed(result);
  };
  Play(zone,
       {.onClicked = Shown([this] { didClicked_ = true; }),
        .onClosed = Shown([this, end] { end(didClicked_ ? InterstitialResult::CLICKED : InterstitialResult::CLOSED); }),
        .onPaid = Mine([this](const engine::AdPayment& payment) { ReportPaid(payment); }),
        .onFailed = Shown([end](const engine::AdError&) { end(InterstitialResult::SHOW_FAILED); })});
}

// ---- videos ----

static std::string ToTheMillisecond(double seconds) { return fmt::format("{:.3f}", seconds); }

// As many whole letters of a text as fit into an event.
static std::string Detail(const std::string& given, const char* fallback, std::size_t room) {
  // Room is counted in escaped bytes and spent letter by letter. With "aé" and room for 6, "a"
  // takes 1 and leaves 5; "é" needs 6 as %C3%A9, so only "a" is returned.
  const std::string text = given.empty() ? fallback : given;
  std::size_t length = 0;
  for (std::size_t end = 1; end <= text.size(); ++end) {
    // In UTF-8 each byte after the first of a letter has 10 as its top bits.
    if (end < text.size() && (text[end] & 0xC0) == 0x80) continue;  // within a letter
    const std::size_t escaped = engine::UrlEscape(std::string_view(text).substr(length, end - length)).size();
    if (escaped > room) break;
    room -= escaped;
    length = end;
  }
  return text.substr(0, length);
}

void Video::OnLoadEnded(const engine::AdLoad& load, engine::TimeSpan duration) {
  const std::string place = fmt::format("{}-{}", key_, videoNumber);
  const engine::AdError& error = load.error;
  if (load.ad != 0)
    AnalyticsHelper::LogEvent("VideoLoadResult", ANALYTICS_TYPE::FLETCHEL, "AdMob", place, "Success", duration.Text(),
                              "Success");
  else
    AnalyticsHelper::LogEvent(
        "VideoLoadResult", ANALYTICS_TYPE::FLETCHEL, "AdMob", place, "Fail", duration.Text(),
        error.message.empty() ? "Unexpected Error" : error.message, error.code,
        Detail(error.domain, "Unknown Domain", 100), Detail(error.cause, "No Underlying Cause", 300),
        Detail(error.response, "No Response Info", 800), Detail(error.message, "Unexpected Error", 400));
  FullScreenAd::OnLoadEnded(load, duration);
}

void Video::Show(const std::string& zone, std::function<void(VideoResult)> onClosed) {
  if (!IsAvailable()) return TaskManager::DoNextFrame([onClosed] { onClosed(VideoResult::SHOW_FAILED); });
  // Times of an earlier show would otherwise earn this one its reward.
  rewarded_ = paid_ = closed_ = std::nullopt;
  Play(zone, {.onRewarded = Shown([this] {
                rewarded_ = Elapsed();
                LogSequence();
              }),
              .onClosed = Shown([this, onClosed] {
                closed_ = Elapsed();
                LogSequence();
                // The verdict waits half a second: closed at 3.0 and rewarded at 3.2 still counts
                // as complete at 3.5. Shown wraps the wait too, so a unit that is given up
                // meanwhile stays silent.
                TaskManager::DoSecondsAfter(Shown([this, onClosed] { OnClosed(onClosed); }), patience);
              }),
              .onPaid = Mine([this](const engine::AdPayment& payment) { OnPaid(payment); }),
              .onFailed = Shown([this, onClosed](const engine::AdError& error) {
                TSNLogger::Log("[Promotion] a video could not be shown: " + error.message);
                LogOutcome(false);
                End();
                onClosed(VideoResult::SHOW_FAILED);
              })});
}

void Video::OnPaid(const engine::AdPayment& payment) {
  paid_ = Elapsed();
  LogSequence();
  const float revenue = ReportPayment(type, payment, source_);
  AnalyticsHelper::RaiseUserProperty(Platform::IAARewardImp, "iaa_reward_imp", 1);
  AnalyticsHelper::RaiseUserProperty(Platform::IAARewardRevenue, "iaa_reward_revenue", revenue);
}

void Video::OnClosed(const std::function<void(VideoResult)>& onClosed) {
  // One of the three is enough. Without reward or payment, closing at 5.0 seconds is complete and
  // at 4.9 is canceled. closed_ is set before the wait that leads here.
  const bool isComplete = rewarded_ || paid_ || *closed_ >= secondsThatEarn;
  LogImpression(isComplete ? "success" : "fail", source_.responseId, source_.sourceId, ToTheMillisecond(*closed_));
  End();
  onClosed(isComplete ? VideoResult::COMPLETE_SHOW : VideoResult::USER_CANCELED);
}

// Once all three have come.
void Video::LogSequence() const {
  // Each of the three callbacks calls this after setting its time, so it is the last to arrive
  // that sends the event, whatever their order.
  if (!rewarded_ || !paid_ || !closed_) return;
  AnalyticsHelper::LogEvent("ad_callback_timing", ANALYTICS_TYPE::FLETCHEL,
                            rewarded_ < closed_ ? "REWARDED_BEFORE_CLOSED" : "REWARDED_AFTER_CLOSED",
                            ToTheMillisecond(*closed_), ToTheMillisecond(*rewarded_), ToTheMillisecond(*paid_));
}

// ---- banners ----

engine::AdRequest Banner::Wanted() const {
  engine::AdRequest request = AdUnit::Wanted();
  request.size = size_;
  return request;
}

void Banner::OnLoadEnded(const engine::AdLoad& load, engine::TimeSpan) {
  // Hidden while loading, the banner stays loaded and waits for Show.
  if (load.ad != 0 && !isHidden_) Show();
}

void Banner::Show() {
  // Noted even when nothing is loaded yet; OnLoadEnded then shows the ad on arrival. The status
  // stays Loaded while the banner is on the screen, which is how Hide finds it.
  isHidden_ = false;
  if (!IsLoaded()) return;
  Network().Show(ad_, {.onPaid = Mine([this](const engine::AdPayment& payment) { ReportPaid(payment); })});
}

void Banner::Hide() {
  isHidden_ = true;
  if (IsLoaded()) Network().Hide(ad_);
}

void Banner::Reload() {
  // Needed first because Load does nothing while a load is under way. isHidden_ is left alone, so
  // a hidden banner is renewed without appearing.
  Destroy();
  Load();
}

}  // namespace promotion
