#pragma once

#include <optional>
#include <vector>

#include "engine/data/Date.h"
#include "outgame/BannerBase.h"

class CountdownText;

// One of several signs that share a place, each for an offer. It may say how long that still stands.
class SubBannerBase : public TSNBehaviour {
 public:
  // Whether its offer stands now.
  virtual bool IsNeeded() const { return false; }
  // For an offer that ends; the sign counts down.
  virtual std::optional<engine::TimeSpan> TimeLeft() const { return {}; }

  void Enabled() override;
  // Another may take the place.
  void OnTimeOver();

 private:
  Ref<CountdownText> timeLeft;
  BOOST_DESCRIBE_CLASS(SubBannerBase, (), (OnTimeOver), (), (timeLeft))
};

// Shows the first of them whose offer stands, or nothing.
class BannerGroup : public BannerBase {
 public:
  void ForceRefresh() override;

 private:
  std::vector<Ref<SubBannerBase>> subBanners;  // the most welcome one first
  BOOST_DESCRIBE_CLASS(BannerGroup, (BannerBase), (), (), (subBanners))
};
