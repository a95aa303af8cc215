/*
 * Keeps three lists from the leaderboards' server and tells that server who the player is. Each
 * request for a list first passes BeReady, which lets an outstanding report finish, so that the
 * lists are asked for after the player's news. What was last told stands in Preferences and
 * outlasts a restart. The events hooked up in Start lead to TellSoon, which starts Tell if there
 * is something new; isTelling_ keeps a second report from starting, and changes_ shows Tell
 * whether a level was won meanwhile.
 */
#include "ranking/MarvaneHelper.h"

#include <fmt/format.h>

#include <algorithm>
#include <random>

#include "account/AccountStart.h"
#include "account/JsonService.h"
#include "account/VantorHelper.h"
#include "engine/data/Preferences.h"
#include "foundation/Flag.h"
#include "platform/NativeInterface.h"
#include "player/Root.h"
#include "session/LevelWon.h"
#include "team/TeamDBController.h"

using engine::Preferences;

static constexpr JsonService server{.section = "marvane", .yes = JsonService::Yes::AnythingButFailure};
// As whom the server knows the player as he is now: his account and name. Empty once he has won something since.
static constexpr const char* toldKey = "MARVANE_TOLD_AS";

static std::string Identity(const PlayerItemData& player) { return player.userId + " " + player.name; }
// Compares account and name only. More stars alone change nothing here, which is why a won level
// has to clear the note through TellAnew.
static bool IsUntold() { return Preferences::GetText(toldKey) != Identity(MarvaneHelper::Me()); }

static std::string MyCountry() {
  const std::string& country = TeamDBController::Instance().MyData().Locale;
  return country.empty() ? NativeInterface::GetCurrentLocaleID() : country;
}

// ---- lists ----

template <class T>
static std::shared_ptr<const T> Kept(Reply<T> reply) {
  // A failed reply becomes nullptr, the same as when BeReady says no.
  return reply ? std::make_shared<const T>(std::move(reply.record)) : nullptr;
}

static constexpr const char* playersFile = "dovozozadov/caches/marvane_players.es3";
static constexpr const char* teamsFile = "dovozozadov/caches/marvane_teams.es3";

MarvaneHelper::MarvaneHelper()
    : players(
          engine::TimeSpan::OfHours(1), [this] { return AskForPlayers(); }, playersFile),
      teams(
          engine::TimeSpan::OfHours(1), [this] { return AskForTeams(); }, teamsFile),
      friends(engine::TimeSpan(), [this] { return AskForFriends(); }) {}

Task<std::shared_ptr<const PlayersListResponse>> MarvaneHelper::AskForPlayers() {
  if (!co_await BeReady()) co_return nullptr;
  co_return Kept(co_await server.Ask<PlayersListResponse>("/players/list", PlayersListRequest{MyCountry()}));
}
Task<std::shared_ptr<const TeamsListResponse>> MarvaneHelper::AskForTeams() {
  if (!co_await BeReady()) co_return nullptr;
  co_return Kept(co_await server.Ask<TeamsListResponse>("/teams/list", TeamsListRequest{MyCountry()}));
}
Task<std::shared_ptr<const PlayersFriendsResponse>> MarvaneHelper::AskForFriends() {
  if (!co_await BeReady()) co_return nullptr;
  co_return Kept(co_await server.Ask<PlayersFriendsResponse>("/players/friends", PlayersFriendsRequest{}));
}

void MarvaneHelper::Refresh() {
  friends.Refresh().Forget();
  players.Refresh().Forget();
  teams.Refresh().Forget();
}

void MarvaneHelper::ReserveLists() {
  players.Reserve();
  teams.Reserve();
}

// A row without an id is nobody's, as long as the player has none either.
template <class Row, class Id>
static std::optional<int> PlaceOf(const std::string& id, const Rows<std::optional<Row>>& rows, Id Row::* member) {
  // An unreadable row is skipped but still counted: with the player behind one good and one
  // unreadable row, the result is 2.
  const auto found = std::ranges::find_if(rows, [&](const auto& row) { return row && (*row).*member == id; });
  if (id.empty() || found == rows.end()) return std::nullopt;
  return static_cast<int>(found - rows.begin());
}

std::optional<int> MarvaneHelper::PlaceOfMe(const RankedPlayers& players) {
  return PlaceOf(VantorHelper::UserId().value_or(""), players, &PlayerItemData::userId);
}
std::optional<int> MarvaneHelper::PlaceOfMyTeam(const RankedTeams& teams) {
  return PlaceOf(TeamDBController::Instance().MyData().TeamId, teams, &TeamItemData::teamId);
}

// ---- who the player is ----

PlayerItemData MarvaneHelper::Me() {
  auto& levels = Root::Data().levelData;
  const auto won = std::ranges::count_if(levels, [](auto& level) { return level.record().isClear; });
  return {.userId = VantorHelper::UserId().value_or(""),
          .name = MyName(),
          .score1 = Root::Data().StarCount(),
          .score2 = static_cast<int>(won),
          .country = MyCountry()};
}

std::string MarvaneHelper::MyName() {
  constexpr const char* temporary = "MARVANE_TEMPLATE_TEMP_NAME";
  for (const std::string& name : {TeamDBController::Instance().MyData().Name, Preferences::GetText("userName")})
    if (!name.empty()) return name;
  // Drawn once and then kept, 42 giving "User000042". A new one at each call would change Identity
  // each time, and Tell would never find the player told.
  if (!Preferences::Has(temporary))
    Preferences::SetText(temporary, fmt::format("User{:06}", std::random_device()() % 1'000'000));
  return Preferences::GetText(temporary);
}

void MarvaneHelper::TellAnew() {
  // Also counts while a report is under way. TellSoon does nothing then, and the running loop in
  // Tell notices the change by itself.
  ++changes_;
  Preferences::SetText(toldKey, "");
  TellSoon();
}

// A newcomer is told of with the first level that he wins.
void MarvaneHelper::TellSoon() {
  const bool isKnown = Root::Data().StarCount() > 0;
  if (!isTelling_ && isKnown && IsUntold() && VantorHelper::IsReady()) Tell().Forget();
}

Task<bool> MarvaneHelper::BeReady() {
  // Refresh sends three askers through here. The first with something to tell does it, and the
  // others wait for its end.
  if (!co_await VantorHelper::WaitReady()) co_return false;
  if (isTelling_)
    co_await Unhurried(Until([this] { return !isTelling_; }));
  else if (IsUntold())
    co_await Tell();
  co_return !isSilent_;
}

// Until the server knows what is true now, or will not hear it.
Task<> MarvaneHelper::Tell() {
  const Flag telling(isTelling_);
  co_await AccountStart::Over();
  // The counter and the record are taken before the request. If a level is won while it runs,
  // changes_ goes from 4 to 5, the note stays cleared and the loop sends the new stars. A failed
  // reply ends the loop with the note unwritten, so a later call tries again.
  for (bool isHeard = true; isHeard && IsUntold();) {
    const int change = changes_;
    const PlayerItemData me = Me();
    const auto reply = co_await server.Ask<TSBSResponse>(
        "/players/update", PlayersUpdateRequest{me.userId, me.name, me.score1, me.score2, me.country, {}});
    isHeard = bool(reply);
    // Only a timeout keeps the lists from being asked for; after a refusal they still are. Each
    // reply sets it anew, so a success clears it.
    isSilent_ = reply.IsSilence() && reply.reason == "timeout";  // so would be those who ask for lists
    if (!isHeard) continue;
    // The kept lists may still show the player as he was, though their hour is not over.
    ReserveLists();
    if (change == changes_) Preferences::SetText(toldKey, Identity(me));
  }
}

void MarvaneHelper::Start() {
  OnLevelWon().Add([](LevelWon& won) {
    if (!won.isLeague) Instance().TellAnew();
  });
  VantorHelper::OnCompleteInit().Add([](LoginResult result, vantor::LoginBridge::TYPE) {
    if (IsSuccess(result)) Instance().TellSoon();
  });
  VantorHelper::OnCompleteSocialLogin().Add([](LoginResult result, vantor::LoginBridge::TYPE) {
    if (IsSuccess(result)) Instance().ReserveLists(), Instance().TellSoon();
  });
  TeamDBController::Instance().OnMyDataValueChanged.Add(
      [](const User& me, const Team& team) { Instance().Hear(me, team); });
  // For a login that was complete before the handlers above were added.
  Instance().TellSoon();
}

void MarvaneHelper::Hear(const User& me, const Team& team) {
  const std::pair look(me.TeamId, team.BadgeIndex);
  // The first news after a start is only remembered. Otherwise every start would make the kept
  // lists due, however fresh they are.
  if (team_ && *team_ != look) ReserveLists();
  team_ = look;
  TellSoon();
}
