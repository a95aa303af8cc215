#pragma once

#include <boost/describe/enum.hpp>
#include <cstdint>
#include <functional>
#include <string>

namespace engine {

enum class AdKind { Banner, Interstitial, Rewarded };
BOOST_DESCRIBE_ENUM(AdKind, Banner, Interstitial, Rewarded)

// How large a banner is. None leaves it to the network; an adaptive one is as wide as the screen.
enum class AdSize : int { None, Banner, MediumRectangle, IABBanner, Leaderboard, SmartBanner, AdaptiveBanner };
BOOST_DESCRIBE_ENUM(AdSize, None, Banner, MediumRectangle, IABBanner, Leaderboard, SmartBanner, AdaptiveBanner)

struct AdRequest {
  AdKind kind = AdKind::Interstitial;
  std::string unit;
  bool personalized = false;
  AdSize size = AdSize::None;  // of a banner
};

// Who served an ad. What the network does not know stays empty.
struct AdSource {
  std::string responseId, network;
  std::string sourceId, sourceName, adapter, instanceId, instanceName;
  int latency = -1;  // milliseconds
};

struct AdError {
  std::string message;  // empty: none
  int code = -1;
  std::string domain, cause, response;
};

struct AdLoad {
  int ad = 0;  // 0 when none was found
  AdSource source;
  AdError error;
};

enum class AdPrecision { Unknown, Estimated, PublisherProvided, Precise };
BOOST_DESCRIBE_ENUM(AdPrecision, Unknown, Estimated, PublisherProvided, Precise)

// What the studio earns with one ad, and how sure that is.
struct AdPayment {
  std::int64_t micros = 0;
  std::string currency;
  AdPrecision precision = AdPrecision::Unknown;
};

// What happens to one ad on the screen. Opened comes before the end; Closed or Failed ends it, once. The reward may
// come behind the end.
struct AdListener {
  std::function<void()> onOpened, onClicked, onRewarded, onClosed;
  std::function<void(const AdPayment&)> onPaid;
  std::function<void(const AdError&)> onFailed;
};

class AdService {
 public:
  virtual ~AdService() = default;
  virtual void Start(std::function<void()> onStarted) = 0;
  // Every later request asks for content that is fit for children.
  virtual void SetChildDirected() = 0;
  // Tells one of the networks behind the ads what the player's privacy asks of it.
  virtual void SetPrivacy(const std::string& network, const std::string& name, const std::string& value) = 0;
  virtual void SetMuted(bool muted) = 0;
  virtual void Load(const AdRequest& request, std::function<void(const AdLoad&)> onLoaded) = 0;
  // Loaded ads grow old.
  virtual bool CanShow(int ad) const = 0;
  virtual void Show(int ad, AdListener listener) = 0;
  virtual void Hide(int banner) = 0;
  virtual void Discard(int ad) = 0;
  virtual int BannerHeight(AdSize size) const = 0;  // pixels
  // A test network shows its banners even to a game that has no place for them.
  virtual bool InsistsOnBanner() const { return false; }
};

}  // namespace engine
