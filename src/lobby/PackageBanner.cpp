#include "lobby/PackageBanner.h"

#include <array>

#include "engine/data/Preferences.h"
#include "engine/data/Text.h"
#include "net/ServerTime.h"
#include "outgame/OpenAndCollect.h"
#include "rewards/TimerTypeImpl.h"
#include "rewards/Weekend.h"
#include "store/purchase/UserGradeInfo.h"

using engine::Preferences;
using engine::TimeSpan;

namespace {

TimeSpan Until(engine::Date end) { return end - ServerTime::Instance().GetServerTime(); }

// The offer bears the name of its end, in milliseconds since 1970.
TimeSpan VictoriousLeft() {
  const std::string offer = Preferences::GetText("VictoriousPopupOpenUId");
  const auto end = engine::ParseLong(offer);
  return end && Preferences::GetText("BuyVictoriousBundle") != offer ? Until(engine::Date::FromUnixMilliseconds(*end))
                                                                     : TimeSpan{};
}

TimeSpan EpisodeMasterLeft() {
  return Until(TimerManager::Instance().GetEndTime(TimerTypeImpl::EpisodeMasterPackage_Remain));
}

struct Kind {
  const char* (*screen)();
  bool (*stands)();
  TimeSpan (*timeLeft)();  // nothing for one that shows none
};
constexpr std::array kinds{
    Kind{[] { return "BeginnerPopup"; }, [] { return Preferences::GetText("buyBeginner") != "true"; }, nullptr},
    Kind{[] { return "VictoriousPackagePopup"; }, [] { return VictoriousLeft().ticks > 0; }, VictoriousLeft},
    Kind{PackageBanner::WeekendScreen, WeekendSystem::IsWeekendDay, nullptr},
    Kind{[] { return "EpisodeMasterPackagePopup"; }, [] { return EpisodeMasterLeft().ticks > 0; }, EpisodeMasterLeft}};

const Kind& KindOf(PackageBanner::Package package) { return kinds.at(static_cast<std::size_t>(package)); }

}  // namespace

const char* PackageBanner::WeekendScreen() {
  return UserGradeInfo::GetUserGrade() == USER_GRADE::VVIPS ? "NiceWeekendBundlePopup" : "WeekendPopup";
}

bool PackageBanner::IsNeeded() const {
  return BannerBase::IsOffered(KindOf(package).screen(), KindOf(package).stands());
}

std::optional<TimeSpan> PackageBanner::TimeLeft() const {
  const auto left = KindOf(package).timeLeft;
  return left ? std::optional(left()) : std::nullopt;
}

void PackageBanner::OnClickBanner() {
  OpenAndCollect(OfferQuestion{.screen = KindOf(package).screen(), .referrer = "Banner"}).Forget();
}
