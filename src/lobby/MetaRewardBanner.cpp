/*
 * Offers free coins while the server time is valid and the day's count is below the limit, and
 * opens the question on a click.
 */
#include "lobby/MetaRewardBanner.h"

#include "ads/RewardAd.h"
#include "store/OfferQuestions.h"
#include "time/ServerTime.h"
#include "ui/screens/Question.h"

using engine::Date;

bool MetaRewardBanner::IsNeeded() const {
  return BannerBase::IsOffered(
      FreeCoinQuestion{}.screen,
      ServerTime::Instance().IsValidServerTime() && RewardAd::GetDailyFreeCoinCount() < RewardAd::freeCoinsADay);
}

// At 22:30 this gives one hour and a half, the rest of the device's day.
std::optional<engine::TimeSpan> MetaRewardBanner::TimeLeft() const {
  return Date::Today() + engine::TimeSpan::OfDays(1) - Date::Now();
}

void MetaRewardBanner::OnClickBanner() { Ask(FreeCoinQuestion{.zone = LogHelperDataSource::ChanceZone::MainScene}); }
