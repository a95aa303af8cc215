/*
 * Shows the treasure hunt to the lobby as a live event. Row, sign and greeting are worked out from
 * TreasureHuntManager each time they are asked for, so nothing here can go stale. An answer of the
 * server comes in through OnTreasureInfoChanged and goes on as changed(), which also sets the
 * badge.
 */
#include "events/treasure/TreasureHunt.h"

#include <fmt/format.h>

#include "account/VantorHelper.h"
#include "engine/data/Preferences.h"
#include "engine/draw/Image.h"
#include "engine/draw/Particles.h"
#include "engine/draw/Text.h"
#include "engine/ui/Animator.h"
#include "engine/ui/Classes.h"
#include "events/treasure/FindingTreasurePopup.h"
#include "events/treasure/TreasureBoxes.h"
#include "events/treasure/TreasureHuntQuestion.h"
#include "events/treasure/service/MapFinds.h"
#include "events/treasure/service/TreasureHuntManager.h"
#include "foundation/Room.h"
#include "outgame/OpenAndCollect.h"
#include "player/Root.h"
#include "ui/screens/BadgeManager.h"

static TreasureHuntManager& Hunt() { return TreasureHuntManager::Instance(); }

TreasureHunt::TreasureHunt()
    : LiveEvent({"HiddenTreasure", "Btn_TreasureHuntBanner", TreasureHuntQuestion{}.screen,
                 &Data::UserRecord::isTreasureHuntTutorialComplete}) {
  Hunt().OnTreasureInfoChanged.Add([this](const TreasureHuntInfo&) { changed(); });
  // The row is asked as well because a found box may still be shut after the end: with an
  // unfinished map there is no row then, and so no dot.
  changed.Add([this] { BadgeManager::Instance().ShowDot("treasureHunt/rewardable", HasRow() && GetRow().isFull); });
  // The map is emptied before anyone is told, so the former player's boxes are gone from the lobby
  // while the new answer is on its way.
  VantorHelper::OnAccountChanged().Add([this] {
    Hunt().info = {};
    changed();
    OnVisit();
  });
}

void TreasureHunt::RegisterClasses() { engine::Register<FindingTreasurePopup>("FindingTreasurePopup"); }

namespace rooms {
// A const at namespace level is private to its file unless it is declared extern.
extern const Room eventsTreasure{.levels = {MapFinds::Start}, .player = {TreasureBoxes::Start}};
}

// ---- how it stands ----

void TreasureHunt::OnVisit() {
  // Owed goods count here because PayTaken() settles a standing claim only when the server
  // answers.
  AskForNext(Hunt().info.eventEndTime, Hunt().info.nextEventStartTime, TreasureBoxes::OweGoods()).Forget();
}
Task<> TreasureHunt::AskServer() { co_await Hunt().RequestGetTreasureHuntState(); }

std::optional<engine::Date> TreasureHunt::End() const {
  return engine::Date::FromUnixMilliseconds(Hunt().info.eventEndTime);
}
// The end in whole seconds names the season: 1500999 milliseconds give "HiddenTreasure_1500".
std::string TreasureHunt::Season() const { return fmt::format("HiddenTreasure_{}", Hunt().info.eventEndTime / 1000); }

Task<> TreasureHunt::Open(From from) {
  // Indexed by From, so the order has to follow that enum.
  static constexpr const char* referrers[]{"mainSceneBanner", "eventSceneBanner", "mainSceneAutoPopup"};
  return OpenAndCollect(TreasureHuntQuestion{.referrer = referrers[static_cast<int>(from)]});
}

// ---- what is seen of it ----

bool TreasureHunt::HasRow() const { return Hunt().NeedToShowEventsListItem(); }
LiveEvent::Row TreasureHunt::GetRow() const {
  // Pieces must be seen, not just found, to count as collected.
  const bool wasTaken = Hunt().IsCollectedAllPiece() && !Hunt().IsRemainReward();
  return {.title = "Treasure Hunt",
          .description = wasTaken ? "The whole map is yours!" : "New stars find pieces of the map!",
          .isFull = Hunt().IsTreasureBoxOpenTime(),
          .wasTaken = wasTaken};
}

LiveEvent::Opening TreasureHunt::Opens() const { return {GetRow().title, TreasureHuntManager::OPEN_LEVEL}; }

// A box that the last piece has brought is a surprise until it is there.
bool TreasureHunt::HasSign() const { return Hunt().NeedToShowBanner(); }
LiveEvent::Sign TreasureHunt::GetSign() const {
  // With 5 pieces found and one on the way, the sign shows 4 of 9 until Arrive() is called.
  const int arrived = Hunt().GetCurrentPieceCount() - OnTheWay();
  return {.share = static_cast<float>(arrived) / TreasureHuntManager::pieceCount,
          .found = "icon_map",
          .isFull = OnTheWay() == 0 && Hunt().IsTreasureBoxOpenTime()};
}

// The flag becomes 0 or 1, however many pieces were found.
int TreasureHunt::OnTheWay() const { return Hunt().getPiece; }
void TreasureHunt::Arrive() { Hunt().getPiece = false; }

// A box waits, and the player knows this map.
bool TreasureHunt::IsGreetingDue() const {
  // The stored text is compared with the end of the event, so a note from an earlier hunt does not
  // count.
  return IsGuideSeen() && Hunt().IsEventRemainTime() && Hunt().IsTreasureBoxOpenTime() &&
         engine::Preferences::GetText("TreasureHunt_LastPoppedTime") == std::to_string(Hunt().info.eventEndTime);
}
