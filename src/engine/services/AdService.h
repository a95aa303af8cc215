#pragma once

#include <functional>
#include <string>

namespace engine {

enum class AdKind { Banner, Interstitial, Rewarded };

struct AdRequest {
  AdKind kind = AdKind::Interstitial;
  std::string unit;
  bool personalized = false;
};

struct AdLoad {
  int ad = 0;  // 0 when none was found
  std::string network, responseId, sourceId;
  std::string error;
};

// What happens to one ad on the screen. Opened comes before the end; Closed or Failed ends it, once.
struct AdListener {
  std::function<void()> onOpened, onClicked, onRewarded, onClosed;
  std::function<void(double micros, const std::string& currency)> onPaid;
  std::function<void(const std::string& error)> onFailed;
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
  virtual void Show(int ad, AdListener listener) = 0;
  virtual void Hide(int banner) = 0;
  virtual void Discard(int ad) = 0;
  virtual int BannerHeight() const = 0;  // pixels
};

}  // namespace engine
