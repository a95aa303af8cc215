#pragma once

#include "outgame/PlateBanner.h"

namespace engine {
class Text;
}

// How many levels in a row were won, of those that count.
class WinningStreakBanner : public PlateBanner {
 public:
  void ForceRefresh() override;
  void OnClickBanner();

 private:
  Ref<engine::Text> count;
  Ref<engine::Image> fill;
  BOOST_DESCRIBE_CLASS(WinningStreakBanner, (PlateBanner), (OnClickBanner), (), (count, fill))
};
