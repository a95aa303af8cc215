/*
 * Runs several bundle popups from one table. OnOpen finds the row by the question's screen name,
 * and the other methods read the product, deadline, reporting and closing step from it, so OnOpen
 * has to come first. A click reports, sells and closes with the goods that fly home; OnPreExit
 * hands the outcome to the row's closing step.
 */
#include "store/BundlePopup.h"

#include <fmt/format.h>

#include <algorithm>

#include "analytics/AnalyticsHelper.h"
#include "engine/draw/Text.h"
#include "outgame/CountdownText.h"
#include "player/Root.h"
#include "store/BundleView.h"
#include "store/Sale.h"
#include "store/VictoriousOffer.h"
#include "store/purchase/UserGradeInfo.h"
#include "time/TimerTypeImpl.h"
#include "time/Weekend.h"
#include "ui/screens/PressSound.h"
#include "wallet/MercanScriptable.h"

using engine::TimeSpan;
using Zone = LogHelperDataSource::ChanceZone;

// A null field turns its part off: without reportedAs no events are sent, without timeLeft the
// countdown is hidden, without closed nothing more happens at the end.
struct BundlePopup::Kind {
  const char *screen, *product, *picture;
  Zone zone;
  const char* reportedAs = nullptr;  // to those who compare bundles
  TimeSpan (*timeLeft)() = nullptr;
  void (*closed)(bool isBought) = nullptr;
  bool ignoresBackKey = false;
};

static TimeSpan WeekendLeft() { return WeekendSystem::WeekEndTime() - engine::Date::Now(); }

TimeSpan BundlePopup::EpisodeMasterLeft() {
  return TimerManager::Instance().TimeLeft(TimerTypeImpl::EpisodeMasterPackage_Remain);
}

// In minutes, as AddTimer takes them: 180 for VIPS, 720 for ROOKIES, 1440 for all others.
static int PauseAfterPurchase() {
  constexpr int hour = 60;
  switch (UserGradeInfo::GetUserGrade()) {
    case USER_GRADE::VIPS: return 3 * hour;
    case USER_GRADE::ROOKIES: return 12 * hour;
    default: return 24 * hour;
  }
}

// The next hard levels leave the player in peace for a while.
static void PauseHardLevelOffer(bool isBought) {
  constexpr int pauseAfterRefusal = 15;
  TimerManager& timers = TimerManager::Instance();
  // A purchase adds to both timers. A refusal adds its 15 minutes only when no block is running,
  // so opening and refusing again does not lengthen the pause.
  if (isBought) {
    timers.AddTimer(TimerTypeImpl::HardLevelPackage_Banner, PauseAfterPurchase());
    timers.AddTimer(TimerTypeImpl::HardLevelPackage_Block, PauseAfterPurchase());
  } else if (!timers.IsRunning(TimerTypeImpl::HardLevelPackage_Block)) {
    timers.AddTimer(TimerTypeImpl::HardLevelPackage_Block, pauseAfterRefusal);
  }
}

// Rows are filled by position, so a skipped field needs a nullptr before a later one can be set:
// the hard level row has two of them to reach closed.
const std::vector<BundlePopup::Kind> BundlePopup::kinds{
    {"BeginnerPopup", "beginner", "img_beginnerBundle_shop", Zone::Iap_Beginner},
    {"WeekendPopup", "newweekend", "img_weekendBundle_shop", Zone::Iap_Weekend, "WeekendPopup", WeekendLeft},
    {"NiceWeekendBundlePopup", "niceweekend", "img_weekendBundle_shop", Zone::Iap_NiceWeekend, "NiceWeekendBundlePopup",
     WeekendLeft},
    {"VezaveBundlePopup", "vezave", "img_vezaveBundle", Zone::Iap_Vezave, "VezaveBundlePopup", nullptr, nullptr, true},
    {"DazBundlePopup", "daz", "img_dazBundle", Zone::Iap_Daz, "DazBundlePopup", nullptr, nullptr, true},
    {"EpisodeMasterPackagePopup", "episodemaster", "img_episodeMasterPackage", Zone::Iap_EpisodeMaster,
     "EpisodeMasterBundle", EpisodeMasterLeft},
    {"VictoriousPackagePopup", "newvictorious", "img_victoriousPackage", Zone::Iap_Victorious, "VictoriousBundle",
     VictoriousOffer::TimeLeft},
    {"HardLevelPackagePopup", "hardlevel", "img_hardLevelPackage", Zone::Iap_HardLevel, nullptr, nullptr,
     PauseHardLevelOffer},
};

static std::string TitleOf(const std::string& product) {
  if (product == "episodemaster")
    return fmt::format("Master of Episode{}", Root::Data().userdata.record().episodeMasterPackageLastEpisode);
  return MercanScriptable::Instance().ShopItemOf(product).name;
}

void BundlePopup::OnOpen(const OfferQuestion& question) {
  kind_ = &*std::ranges::find(kinds, std::string_view(question.screen), &Kind::screen);
  referrer_ = question.referrer;
  isBought_ = false;
  // Comes before the countdown below, which reads VictoriousOffer::TimeLeft for that bundle.
  if (!question.offerId.empty()) VictoriousOffer::Show(question.offerId);
  bundle->Show(kind_->product, kind_->picture);
  title->SetText(TitleOf(kind_->product));
  timeLeft->SetActive(kind_->timeLeft);
  if (kind_->timeLeft) remainTimeText->Count(kind_->timeLeft);
  Report("Show");
  offer_.Begin(kind_->zone, Offer::TypeOf(referrer_), kind_->product);
}

Routine BundlePopup::OnClickBuy() {
  Report("Click");
  // The time may run out while the popup is open. Comparing the function pointer picks out the
  // episode row; at zero or less the click ends here, reported but without a sale.
  if (kind_->timeLeft == EpisodeMasterLeft && EpisodeMasterLeft() <= TimeSpan{}) co_return;
  // The popup may be gone by the time the sale calls back, so the lambda holds a Ref and tests it
  // before it reports.
  const Goods goods = co_await Sell(offer_, kind_->screen, kind_->product, referrer_, [self = Ref(this)] {
    if (self) self->Report("Buy");
  });
  // Set before Close, so that OnPreExit passes on the right outcome. Whoever leaves without buying
  // keeps the false from OnOpen, which PauseHardLevelOffer takes as a refusal.
  isBought_ = !goods.empty();
  if (isBought_) Close(FlyingHome(goods));
}

void BundlePopup::OnBackButton(bool&) {
  if (kind_->ignoresBackKey) return;
  const PressSound sound;
  OnClickNo();
}

void BundlePopup::OnPreExit() {
  if (kind_->closed) kind_->closed(isBought_);
  OfferScreen::OnPreExit();
}

void BundlePopup::Report(const char* step) const {
  if (kind_->reportedAs) AnalyticsHelper::LogEvent("IapBundlePopup", kind_->reportedAs, step, referrer_);
}
