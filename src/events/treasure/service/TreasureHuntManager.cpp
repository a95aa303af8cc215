/*
 * Asks the server about the treasure hunt and keeps its last answer in info, from which all
 * questions about the map are answered. A request without a reply returns false and leaves info
 * alone. Otherwise info is updated first, then OnTreasureInfoChanged is raised, and only then does
 * the waiting caller go on. Listeners may therefore read the manager itself.
 */
#include "events/treasure/service/TreasureHuntManager.h"

#include <algorithm>

#include "events/EventRequest.h"
#include "events/treasure/service/TreasureHunt.fbs.h"
#include "player/PathProgress.h"
#include "time/ServerTime.h"
#include "time/TimerTypeImpl.h"

using engine::Date;
using Piece = TreasureHuntInfo::PieceInfo;

// ---- questions ----

template <class Response, class Create, class... Values>
static auto Ask(Create create, const char* operation, Values... values) {
  // Response cannot be deduced from the arguments, so each caller names it.
  return EventRequest<Response>(create, "TreasureHuntUrl", std::string("treasureHunt/") + operation, values...);
}

// An answer without a map leaves the pieces as they are.
static void Take(const treasureHunt::Map* map, std::vector<Piece>& pieces) {
  if (!map) return;
  pieces.clear();
  // A map without a list differs from no map at all: the pieces are emptied, and HasData() turns
  // false.
  if (!map->pieces()) return;
  for (const treasureHunt::Piece* piece : *map->pieces())
    pieces.push_back({static_cast<TreasureBoxType>(piece->treasure_box()), piece->rewarded(), piece->opened()});
}

Task<bool> TreasureHuntManager::RequestGetTreasureHuntState() {
  const auto reply =
      co_await Ask<treasureHunt::GetStateResp>(treasureHunt::CreateGetStateReqDirect, "getTreasureHuntState");
  if (!reply) co_return false;
  // A text may be absent from the reply and is then null; it is kept as an empty season.
  info.seasonUId = reply->season_id() ? reply->season_id()->str() : "";
  info.eventStartTime = reply->event_start_time();
  info.eventEndTime = reply->event_end_time();
  info.nextEventStartTime = reply->next_event_start_time();
  info.isRewarded = reply->rewarded();
  Take(reply->map(), info.pieceList);
  TimerManager& timers = TimerManager::Instance();
  timers.AddTimer(TimerTypeImpl::TreasureHuntEnd, Date::FromUnixMilliseconds(info.eventEndTime));
  timers.AddTimer(TimerTypeImpl::TreasureHuntNextStart, Date::FromUnixMilliseconds(info.nextEventStartTime));
  // Raised after everything is stored, because listeners such as the treasure boxes look at info
  // and not at the argument.
  OnTreasureInfoChanged(info);
  co_return true;
}

// What is done to a piece is answered with the whole map.
static Task<bool> AskForPiece(const char* operation, int pieceIdx) {
  const auto reply = co_await Ask<treasureHunt::MapResp>(treasureHunt::CreatePieceReqDirect, operation,
                                                         static_cast<std::int8_t>(pieceIdx));
  if (!reply) co_return false;
  TreasureHuntManager& hunt = TreasureHuntManager::Instance();
  // Only the pieces are replaced; season and times stay as the last full state gave them.
  Take(reply->map(), hunt.info.pieceList);
  hunt.OnTreasureInfoChanged(hunt.info);
  co_return true;
}
Task<bool> TreasureHuntManager::RequestGetTreasureMapPiece(int pieceIdx) {
  return AskForPiece("getTreasureMapPiece", pieceIdx);
}
Task<bool> TreasureHuntManager::RequestGetTreasureBoxReward(int pieceIdx) {
  return AskForPiece("getTreasureBoxReward", pieceIdx);
}

// ---- the player's map ----

int TreasureHuntManager::GetCollectedPieceCount() const {
  // Seen is stricter than found: of pieces with -1, 0 and 2, one is seen and two are found.
  return static_cast<int>(std::ranges::count_if(info.pieceList, [](const Piece& piece) { return piece.opened > 0; }));
}
int TreasureHuntManager::GetCurrentPieceCount() const {
  return static_cast<int>(std::ranges::count_if(info.pieceList, &Piece::IsFound));
}
bool TreasureHuntManager::IsRemainReward() const { return std::ranges::any_of(info.pieceList, &Piece::HasWaitingBox); }
bool TreasureHuntManager::IsTreasureBoxOpenTime() const {
  return std::ranges::any_of(info.pieceList,
                             [](const Piece& piece) { return piece.IsFound() && piece.HasWaitingBox(); });
}

// An unknown time is 0 and so counts as past, which keeps banner and row away until the server has
// answered.
static bool IsBefore(std::int64_t time) { return ServerTime::Now().UnixMilliseconds() < time; }
static bool IsOpen() { return PathProgress::LastLevel() >= TreasureHuntManager::OPEN_LEVEL; }

bool TreasureHuntManager::IsEventRemainTime() const { return IsBefore(info.eventEndTime); }

bool TreasureHuntManager::NeedToShowBanner() const {
  // During the event the banner stays while a piece is unseen or a box is shut, even if that box
  // is still hidden.
  return IsOpen() && IsEventRemainTime() && (!IsCollectedAllPiece() || IsRemainReward());
}
bool TreasureHuntManager::NeedToShowEventsListItem() const {
  // After the end, 8 seen pieces are not enough to keep the row. With all 9 and a shut box it
  // stays until the next hunt starts.
  const bool hasBoxToOpen = IsCollectedAllPiece() && IsRemainReward() && IsBefore(info.nextEventStartTime);
  return IsOpen() && (IsEventRemainTime() || hasBoxToOpen);
}
