/*
 * Declares a plate banner with a picture and a coin text, both filled anew by ForceRefresh; a
 * click leads to the popup.
 */
#pragma once

#include "outgame/PlateBanner.h"

namespace engine {
class Text;
}

// What the piggy bank holds.
class PiggyBankBanner : public PlateBanner {
 public:
  void ForceRefresh() override;
  void OnClickBanner();

 private:
  Ref<engine::Image> piggy;
  Ref<engine::Text> coinText;
  BOOST_DESCRIBE_CLASS(PiggyBankBanner, (PlateBanner), (OnClickBanner), (), (piggy, coinText))
};
