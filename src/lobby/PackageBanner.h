#pragma once

#include "outgame/BannerGroup.h"
#include "store/OfferQuestions.h"

// The sign of a bundle. Four share a place, in the order in which they stand here.
class PackageBanner : public SubBannerBase {
 public:
  enum class Package { Beginner, Victorious, Weekend, EpisodeMaster };
  BOOST_DESCRIBE_NESTED_ENUM(Package, Beginner, Victorious, Weekend, EpisodeMaster)

  // The weekend's has a better one for whoever buys most.
  static const char* WeekendScreen();

  bool IsNeeded() const override;
  std::optional<engine::TimeSpan> TimeLeft() const override;

  void OnClickBanner();

 private:
  Package package = Package::Beginner;
  BOOST_DESCRIBE_CLASS(PackageBanner, (SubBannerBase), (OnClickBanner), (), (package))
};
