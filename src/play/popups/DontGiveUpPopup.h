#pragma once

#include "gamelog/Offer.h"
#include "store/OfferQuestions.h"

class BundleView;

// The last offer to a player who gives a level up. Whoever has just taken one sees a larger one the next time.
class DontGiveUpPopup : public OfferScreen<DontGiveUpQuestion> {
 public:
  // Not again within a quarter of an hour, and not for hours after a purchase.
  static bool IsDue();

  void OnBackButton(bool& offPrevUI) override;

  Routine OnClickBuy();
  void OnClickNo();

 private:
  struct Volume;
  static const Volume volumes[2];

  void OnOpen(const DontGiveUpQuestion& question) override;

  const Volume* volume_ = nullptr;

  Ref<BundleView> bundle;
  BOOST_DESCRIBE_CLASS(DontGiveUpPopup, (UIBase), (OnClickBuy, OnClickNo), (), (bundle))
};
