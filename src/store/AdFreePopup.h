#pragma once

#include "gamelog/Offer.h"
#include "store/OfferQuestions.h"

// Sells a game without advertisements in between, once and for good.
class AdFreePopup : public OfferScreen<OfferQuestion> {
 public:
  void OnBackButton(bool&) override {}

  Routine BuyAdFree();
  void OnClickNo() { Close(); }

 private:
  void OnOpen(const OfferQuestion& question) override;

  BOOST_DESCRIBE_CLASS(AdFreePopup, (UIBase), (BuyAdFree, OnClickNo), (), ())
};
