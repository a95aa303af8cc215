/*
 * Shows the daily mission to the lobby as a live event, with row, sign and greeting worked out
 * from DailyMission whenever they are asked for. A gain is held back from the sign while it is on
 * its way, until Arrive() clears it. The same gain is handed to the popup when it opens as a
 * greeting.
 */
#include "events/weekday/WeekdayMission.h"

#include <algorithm>

#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/ui/Classes.h"
#include "events/weekday/DailyMissionPopup.h"
#include "events/weekday/DailyMissionQuestion.h"
#include "events/weekday/service/DailyMission.h"
#include "foundation/Room.h"
#include "outgame/OpenAndCollect.h"
#include "player/PathProgress.h"
#include "player/Root.h"
#include "time/ServerTime.h"

static DailyMission& Mission() { return DailyMission::Instance(); }
static bool IsOpen() { return DailyMission::IsOpenEvent(PathProgress::LastLevel()); }
// Without a valid server time neither row nor sign is shown, even if the mission is still unpaid.
static bool WaitsForPlayer() { return !DailyMission::IsRewardComplete() && ServerTime::Instance().IsValidServerTime(); }

WeekdayMission::WeekdayMission()
    : LiveEvent({"Collection", "Btn_CollectionBanner", DailyMissionQuestion{}.screen,
                 &Data::UserRecord::isCollectionTutorialComplete}) {
  // The state of the server time decides whether row and sign are there, so a change of it has to
  // be passed on.
  ServerTime::Instance().onServerTimeStateChangedHandler.Add([this](ServerTimeState) { changed(); });
  changed.Add(DailyMission::CheckBadge);
}

void WeekdayMission::RegisterClasses() { engine::Register<DailyMissionPopup>("DailyMissionPopup"); }

namespace rooms {
extern const Room eventsWeekday{.levels = {DailyMission::Start}};
}

void WeekdayMission::OnVisit() { DailyMission::ResetCollectEvent(); }
// The mission ends at the player's next local midnight, given in UTC: opened at 22:00 local time,
// it has two hours left.
std::optional<engine::Date> WeekdayMission::End() const { return ServerTime::LocalNow().Midnight().AddDays(1).ToUtc(); }

// Who is greeted by it hears how much the last level has brought.
Task<> WeekdayMission::Open(From from) {
  // Read before Arrive() sets the gap to 0. With 0 the popup skips the animation and shows the
  // count at once.
  return OpenAndCollect(DailyMissionQuestion{.gained = from == From::Greeting ? Mission().countGap : 0});
}

bool WeekdayMission::HasRow() const { return WaitsForPlayer() && IsGuideSeen(); }
LiveEvent::Row WeekdayMission::GetRow() const {
  const DailyMission::Mission& mission = DailyMission::GetMission();
  Row row{.title = mission.title, .description = mission.description};
  // Works on the row's own copy; the popup still gets the line breaks.
  std::ranges::replace(row.description, '\n', ' ');  // a row breaks them by itself
  row.isFull = !DailyMission::IsRewardComplete() && DailyMission::IsMissionComplete();
  return row;
}

LiveEvent::Opening WeekdayMission::Opens() const { return {"Daily Challenge", DailyMission::EventOpenLevel}; }

bool WeekdayMission::HasSign() const { return WaitsForPlayer() && IsOpen(); }
LiveEvent::Sign WeekdayMission::GetSign() const {
  const DailyMission::Mission& mission = DailyMission::GetMission();
  // With a count of 7, of which 3 are on the way, and a goal of 10, the sign shows 0.4. Fullness
  // is judged by the same number, so the goal is not given away before the gain lands.
  const int arrived = DailyMission::GetCurrentMissionCount() - OnTheWay();
  return {.share = static_cast<float>(arrived) / static_cast<float>(mission.count),
          .found = mission.progressItem,
          .isFull = arrived >= mission.count && !DailyMission::IsRewardComplete()};
}

// The gap alone is not enough: it counts as on the way only while the animation is still due.
int WeekdayMission::OnTheWay() const { return Mission().isAnimation ? Mission().countGap : 0; }
void WeekdayMission::Arrive() {
  Mission().isAnimation = false;
  Mission().countGap = 0;
}

// HasRow() already rules out a paid mission, so a complete one here still has its present waiting.
bool WeekdayMission::IsGreetingDue() const { return HasRow() && DailyMission::IsMissionComplete(); }
std::optional<std::string> WeekdayMission::Guide() const {
  return IsOpen() ? std::optional<std::string>("Follow your\ndaily challenges here!") : std::nullopt;
}
