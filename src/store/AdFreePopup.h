#pragma once

#include "store/OfferQuestions.h"
#include "store/Sale.h"
#include "ui/screens/Question.h"

// Sells a game without advertisements in between, once and for good.
class AdFreePopup : public Screen<OfferQuestion> {
 public:
  void OnPreExit() override;
  void OnBackButton(bool&) override {}

  Routine BuyAdFree();
  void OnClickNo() { Close(); }

 private:
  void OnOpen(const OfferQuestion& question) override;

  Sale sale_;
  BOOST_DESCRIBE_CLASS(AdFreePopup, (UIBase), (BuyAdFree, OnClickNo), (), ())
};
