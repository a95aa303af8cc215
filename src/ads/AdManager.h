#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "ads/AdUnits.h"
#include "ads/CloseGuard.h"
#include "ads/PromotionSettings.h"
#include "ads/VideoLimitManager.h"
#include "platform/Module.h"

namespace promotion {

// All of the game's advertisements: which kinds may come on this device, when, and what follows from each. Videos that
// pay for something can be watched from the platform's start on; the others wait for Run.
class AdManager : public IModuleContext, public IApplicationEventListener {
 public:
  using LivesLong = void;
  // Nothing before the platform's start.
  static AdManager* Instance();

  AdManager();
  void Initialize() override;
  void OnApplicationQuit() override;

  // ---- which kinds run ----

  enum Mode : int { BannerAds = 1, InterstitialAds = 16, VideoAds = 256 };
  // Any of them together. False where there are no ads, for players who are to see none, and while it runs.
  bool Run(int mode);
  void Stop();
  bool Running() const { return running_; }
  static void SetAdsMuted(bool muted);
  int InterstitialTriggerLevel() const { return settings_.InterstitialTriggerLevel(); }

  // ---- videos ----

  bool IsPossibleToShowVideo();
  // The same, with how many more there will be today.
  AdShowStatusResult GetVideoStatus();
  // Calls back once, in a later frame, with the game as it was. A player who has seen enough for today is told so, by
  // the caller if that says how.
  void ShowVideo(const std::string& zone, std::function<void(VideoResult)> onClose,
                 std::function<void(AdShowStatusResult)> onDailyLimitReached = {});
  // One more to choose from.
  void AddVideo(std::unique_ptr<Video> video);

  // ---- interstitials ----

  bool IsPossibleToShowInterstitial(const std::string& zone, bool isEnter);
  void ShowInterstitial(const std::string& zone, bool isEnter, std::function<void(InterstitialResult)> onClose = {});
  // The next one whose time has come stays away. For so many seconds: AdBreak.
  void SkipInterstitialOnce() { skipInterstitial_ = true; }

  // ---- the banner ----

  void ShowBanner();
  void HideBanner();
  // Another ad in its place.
  void BannerReload();
  int GetBannerHeightInPixel() const;

  Event<AdType> OnPrevShow, OnClosed;

 private:
  void Prohibit(const std::string& reason);
  void CreateUnits();
  Task<> RunVideoAds();
  void LoadWhatIsMissing();
  Task<> AskForPromotion();
  void DropInterstitialWhereBlocked();
  void ComeBack();

  Video* VideoInst();
  void OpenVideo(Video& video, const std::string& zone, std::function<void(VideoResult)> onClose);
  VideoResult CountVideo(VideoResult result, const Video& video, const std::string& zone, double begun);
  void OpenInterstitial(const std::string& zone, std::function<void(InterstitialResult)> onClose);
  bool IsTimeToShow(const std::string& zone, bool isEnter) const;
  // Makes the end of a show that is told twice, or by the guard and then by the network, one.
  template <class Result>
  std::function<void(Result)> Once(AdType type, CloseGuard& guard, std::function<Result(Result)> count,
                                   std::function<void(Result)> onClose);

  std::optional<Configuration> config_;
  PromotionSettings settings_{config_};
  AdMediation mediation_;
  CloseGuard videoGuard_, interstitialGuard_;

  std::vector<std::unique_ptr<Video>> videos_;
  std::size_t currentVideo_ = 0;
  std::unique_ptr<Interstitial> interstitial_;
  std::unique_ptr<Banner> banner_;

  bool isProhibited_ = false, running_ = false;
  int mode_ = 0;
  bool isPromotionPending_ = true;  // what was set from afar may still keep interstitials away
  bool skipInterstitial_ = false;
  bool videoAdShown_ = false;  // the next return to the game brings no interstitial
  double lastDisplayTime_ = -1000;
};

}  // namespace promotion
using promotion::AdManager;
