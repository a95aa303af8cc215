#pragma once

#include <functional>
#include <string>

#include "ads/AdMediation.h"
#include "engine/data/Date.h"

// How a video ended.
enum class VideoResult : int {
  COMPLETE_SHOW,
  USER_CANCELED,
  SHOW_FAILED,
  NOT_POSSIBLE_TO_SHOW,
  LOAD_TIMEOUT,
  DAILY_LIMIT_REACHED
};
BOOST_DESCRIBE_ENUM(VideoResult, COMPLETE_SHOW, USER_CANCELED, SHOW_FAILED, NOT_POSSIBLE_TO_SHOW, LOAD_TIMEOUT,
                    DAILY_LIMIT_REACHED)

enum class InterstitialResult : int { CLICKED, CLOSED, SHOW_FAILED, NOT_POSSIBLE_TO_SHOW, NOT_LOADED };

namespace promotion {

// A place of the studio's in the ad network. It holds one ad at a time.
class AdUnit : public engine::Living {
 public:
  AdUnit(AdMediation& mediation, AdType type, std::string key);
  ~AdUnit() override;

  const AdType type;

  // Not while one is on its way or on the screen.
  void Load();
  bool IsLoaded() const { return status_ == Status::Loaded; }
  // Ads grow old.
  bool IsAvailable() const;
  // Drops the ad.
  void Destroy();
  std::string GetNetworkAdapterName() const { return source_.network.empty() ? "unknown" : source_.network; }

 protected:
  enum class Status { Idle, Loading, Loaded, Showing };

  virtual engine::AdRequest Wanted() const;
  // In half a minute, if there is none by then.
  void Retry();
  // The load has ended one way or the other.
  virtual void OnLoadEnded(const engine::AdLoad& load, engine::TimeSpan duration) = 0;
  void ReportPaid(const engine::AdPayment& payment) const;

  // What hears of the network only as long as this lives.
  template <class Action>
  auto Mine(Action action) {
    return [self = Ref<AdUnit>(this), action](const auto&... values) {
      if (self) action(values...);
    };
  }

  AdMediation& mediation_;
  const std::string key_;
  Status status_ = Status::Idle;
  int ad_ = 0;
  engine::AdSource source_;

 private:
  void Request();

  bool isRetryPlanned_ = false;
};

// One whose ads take the whole screen. It fetches the next behind each show, and half a minute after none was found.
class FullScreenAd : public AdUnit {
 public:
  using AdUnit::AdUnit;

  // Whether there is one to show. One that has grown old makes room for the next.
  bool IsReady();
  // The end of its show will never be told.
  void GiveUp();

 protected:
  void OnLoadEnded(const engine::AdLoad& load, engine::TimeSpan duration) override;
  // Throws if the network does; the unit is ready for the next ad then.
  void Play(const std::string& zone, engine::AdListener listener);
  void End();
  // "chance", "delay", "success" or "fail", and what belongs to it.
  template <class... T>
  void LogImpression(const char* step, const T&... values) const;
  void LogOutcome(bool isSuccess) const;
  // What hears of the ad that is loaded now, and of no later one.
  template <class Action>
  auto Shown(Action action) {
    return [self = Ref<FullScreenAd>(this), ad = ad_, action](const auto&... values) {
      if (self && self->ad_ == ad) action(values...);
    };
  }
  double Elapsed() const;  // seconds since the show began

  std::string zone_;

 private:
  double begunAt_ = 0;
};

class Interstitial : public FullScreenAd {
 public:
  Interstitial(AdMediation& mediation, std::string key)
      : FullScreenAd(mediation, AdType::INTERSTITIAL, std::move(key)) {}

  void Show(const std::string& zone, std::function<void(InterstitialResult)> onClosed);

 private:
  bool didClicked_ = false;
};

// It earns the reward once the network says so, pays for it, or has had the player for five seconds.
class Video : public FullScreenAd {
 public:
  Video(AdMediation& mediation, std::string key) : FullScreenAd(mediation, AdType::VIDEO, std::move(key)) {}

  virtual void Show(const std::string& zone, std::function<void(VideoResult)> onClosed);

  int videoNumber = 0;  // among those of one order, from 1 on

 protected:
  void OnLoadEnded(const engine::AdLoad& load, engine::TimeSpan duration) override;

 private:
  void OnPaid(const engine::AdPayment& payment);
  void OnClosed(const std::function<void(VideoResult)>& onClosed);
  void LogSequence() const;

  std::optional<double> rewarded_, paid_, closed_;  // when, in seconds since the show began
};

// A band at the bottom of the screen. It shows as soon as it is loaded, unless it was hidden before.
class Banner : public AdUnit {
 public:
  Banner(AdMediation& mediation, std::string key, engine::AdSize size)
      : AdUnit(mediation, AdType::BANNER, std::move(key)), size_(size) {}

  void Show();
  void Hide();
  void Reload();

 private:
  engine::AdRequest Wanted() const override;
  void OnLoadEnded(const engine::AdLoad& load, engine::TimeSpan duration) override;

  const engine::AdSize size_;
  bool isHidden_ = false;
};

}  // namespace promotion
