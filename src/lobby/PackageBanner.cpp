/*
 * One banner class serves four bundles. The package field picks a row of the table, and the row
 * supplies the screen, the test whether the bundle stands, and the time left, if it shows any. A
 * new bundle therefore needs an enumerator and a row, not another branch in the methods.
 */
#include "lobby/PackageBanner.h"

#include <array>

#include "engine/data/Preferences.h"
#include "outgame/OpenAndCollect.h"
#include "store/BundlePopup.h"
#include "store/VictoriousOffer.h"
#include "store/purchase/UserGradeInfo.h"
#include "time/Weekend.h"

using engine::Preferences;
using engine::TimeSpan;

namespace {

// Functions rather than values, because purchases, the weekend and the clock change while the game
// runs; they are asked anew at each call.
struct Kind {
  const char* (*screen)();
  bool (*stands)();
  TimeSpan (*timeLeft)();  // nothing for one that shows none
};
// The order must follow the enum Package: Weekend is 2 and takes the third row. An enumerator
// without a row makes at() throw.
constexpr std::array kinds{
    Kind{[] { return "BeginnerPopup"; }, [] { return Preferences::GetText("buyBeginner") != "true"; }, nullptr},
    Kind{[] { return "VictoriousPackagePopup"; }, VictoriousOffer::IsOpen, VictoriousOffer::TimeLeft},
    Kind{PackageBanner::WeekendScreen, WeekendSystem::IsWeekendDay, nullptr},
    Kind{[] { return "EpisodeMasterPackagePopup"; }, [] { return BundlePopup::EpisodeMasterLeft().ticks > 0; },
         BundlePopup::EpisodeMasterLeft}};

const Kind& KindOf(PackageBanner::Package package) { return kinds.at(static_cast<std::size_t>(package)); }

}  // namespace

const char* PackageBanner::WeekendScreen() {
  return UserGradeInfo::GetUserGrade() == USER_GRADE::VVIPS ? "NiceWeekendBundlePopup" : "WeekendPopup";
}

bool PackageBanner::IsNeeded() const {
  return BannerBase::IsOffered(KindOf(package).screen(), KindOf(package).stands());
}

std::optional<TimeSpan> PackageBanner::TimeLeft() const {
  // Beginner and Weekend have a null pointer here and so give no time.
  const auto left = KindOf(package).timeLeft;
  return left ? std::optional(left()) : std::nullopt;
}

void PackageBanner::OnClickBanner() {
  OpenAndCollect(OfferQuestion{.screen = KindOf(package).screen(), .referrer = "Banner"}).Forget();
}
