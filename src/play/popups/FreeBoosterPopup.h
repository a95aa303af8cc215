#pragma once

#include "gamelog/Offer.h"

enum class READY_BOOSTER : int { ON, OFF };
template <>
struct engine::FailureOf<READY_BOOSTER> {
  static READY_BOOSTER Value() { return READY_BOOSTER::OFF; }
};

// After a lost level, before the next: a booster for a video.
struct FreeBoosterQuestion {
  using Answer = READY_BOOSTER;
  const char* screen = "FreeBoosterPopup";
  LogHelperDataSource::ChanceZone zone = LogHelperDataSource::ChanceZone::PlayScene;

  // Not in the first levels, and no more once the player has declined twice in a row.
  static bool IsDue();
};

class FreeBoosterPopup : public OfferScreen<FreeBoosterQuestion> {
 public:
  void OnBackButton(bool& offPrevUI) override;

  Routine OnClickVideoAD();
  void OnClickNoThanks();

 private:
  void OnOpen(const FreeBoosterQuestion& question) override;

  BOOST_DESCRIBE_CLASS(FreeBoosterPopup, (UIBase), (OnClickVideoAD, OnClickNoThanks), (), ())
};
