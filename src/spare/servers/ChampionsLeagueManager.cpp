/*
 * Keeps a season, a table of rivals and the player's won levels in the preferences, and brings
 * them up to date from the server. LoadLeagueInfo fetches the season and refreshes a known table;
 * a win is first written down locally and then reported. Readers get the stored state, in which an
 * empty id means that there is nothing. Progress counts only for the season it was made in.
 */
#include "spare/servers/ChampionsLeagueManager.h"

#include <algorithm>
#include <tuple>

#include "net/GameServer.h"
#include "net/ServiceAddress.h"
#include "spare/servers/ChampionsLeagueTable.fbs.h"
#include "spare/servers/TextOf.h"
#include "time/ServerTime.h"

namespace wire = championsLeagueTable;
using flatbuffers::FlatBufferBuilder;
using RequestResult = ChampionsLeagueManager::RequestResult;

static std::string Address(const std::string& operation) {
  return ServiceAddress("ChampionsLeagueUrl", "championsLeague_v2/" + operation);
}

// The three strings are filled by position and mean what the operation expects: a table id for
// getChampionsLeagueTableByTableId, but user, season and table for getChampionsLeagueReward.
template <class Table>
static Task<GameServer::Reply<Table>> Ask(std::string operation, std::string appName, std::string first = "",
                                          std::string second = "", std::string third = "") {
  FlatBufferBuilder builder;
  const auto request =
      wire::CreateReqDirect(builder, appName.c_str(), "", first.c_str(), second.c_str(), third.c_str());
  co_return co_await GameServer::Ask<Table>(Address(operation), builder, request);
}

// ---- what is known ----

const LeagueUser* LeagueTable::Find(const std::string& userId) const {
  const auto found = std::ranges::find(users, userId, &LeagueUser::userId);
  return found == users.end() ? nullptr : &*found;
}

static LeagueTable TableOf(const wire::Table& told) {
  LeagueTable table{.seasonId = TextOf(told.season_id()),
                    .tableId = TextOf(told.uid()),
                    .startTimestamp = told.event_start_time(),
                    .endTimestamp = told.event_end_time()};
  // FlatBuffers gives null for a vector that was not sent, so the list is tested before the loop.
  if (told.users())
    for (const auto* user : *told.users())
      table.users.push_back({TextOf(user->user_id()), user->join_index(), user->trophy_count(), user->update_time(),
                             user->is_rewarded()});
  // The negated count puts most trophies first; on a tie the earlier update leads, then the lower
  // join index. With (5, t=200), (7, t=300) and (5, t=100) the order is 7, then 5 at 100, then 5
  // at 200.
  std::ranges::stable_sort(table.users, {}, [](const LeagueUser& user) {
    return std::tuple(-user.trophyCount, user.updateTime, user.joinIndex);
  });
  return table;
}

std::optional<LeagueSeason> ChampionsLeagueManager::Season() const {
  const LeagueSeason season = season_.Get();
  return season.seasonId.empty() ? std::nullopt : std::optional(season);
}
std::optional<LeagueTable> ChampionsLeagueManager::Table() const {
  const LeagueTable table = table_.Get();
  return table.tableId.empty() ? std::nullopt : std::optional(table);
}

std::optional<LeagueTable> ChampionsLeagueManager::ReadTableInfoFromLocalData(const std::string& userId) {
  // A table without this user belongs to another player, and the reset takes that player's won
  // levels along with it.
  if (const auto table = Table(); table && !table->Find(userId)) ResetTableInfo();
  return Table();
}

// The table's season goes first, since a table may still be kept when a newer season has been
// loaded.
std::string ChampionsLeagueManager::SeasonId() const {
  const std::string ofTable = table_.Get().seasonId;
  return ofTable.empty() ? season_.Get().seasonId : ofTable;
}
int ChampionsLeagueManager::KeptLevel() const {
  const Progress progress = progress_.Get();
  // Progress from another season is not erased but reads as 0, and the next win overwrites it.
  return progress.seasonId == SeasonId() ? progress.level : 0;
}

int ChampionsLeagueManager::GetCurrentLevel(const std::string& userId) const {
  const LeagueTable table = table_.Get();
  const LeagueUser* me = table.Find(userId);
  // Takes the higher of the local and the server's count: a win not yet reported is not lost, and
  // wins the server knows make up for missing local progress.
  return std::max(KeptLevel(), me ? me->trophyCount : 0);
}

std::optional<LeagueStep> ChampionsLeagueManager::GetCurrentTargetLevelData(const std::string& userId) const {
  const LeagueSeason season = season_.Get();
  if (season.levels.empty()) return std::nullopt;
  // Won levels double as the index of the next step. With 50 steps, 49 wins give the last one and
  // 50 wins the first again. The empty list is caught above, as the remainder by 0 is undefined.
  return season.levels[static_cast<std::size_t>(GetCurrentLevel(userId)) % season.levels.size()];
}

void ChampionsLeagueManager::ResetTableInfo() {
  // Has to look before the table is cleared. Wins made while no table was known survive.
  if (Table()) progress_.Set({});
  table_.Set({});
}
void ChampionsLeagueManager::RemoveAllLocalDatas() {
  season_.Set({});
  table_.Set({});
  progress_.Set({});
}

// ---- what the server is asked ----

Task<> ChampionsLeagueManager::LoadLeagueInfo() {
  // A season that still runs is not asked for again, but listeners are told of it all the same.
  const auto season = Season();
  if (season && season->endTimestamp >= ServerTime::Now().UnixMilliseconds())
    onLeagueInfoUpdated(*season);
  else
    co_await RequestSeason();
  const auto table = Table();
  if (!table) co_return;
  const auto reply = co_await Ask<wire::TableResp>("getChampionsLeagueTableByTableId", appName, table->tableId);
  // An answer without a table leaves the kept one in place, unlike the request by user id, which
  // resets it.
  if (reply && reply->table_info()) table_.Set(TableOf(*reply->table_info()));
}

Task<> ChampionsLeagueManager::RequestSeason() {
  const auto reply = co_await Ask<wire::SeasonResp>("getChampionsLeague", appName);
  if (!reply) co_return;
  LeagueSeason season{.seasonId = TextOf(reply->season_id()),
                      .startTimestamp = reply->event_start_time(),
                      .endTimestamp = reply->event_end_time(),
                      .enterableLevel = reply->enterable_level(),
                      .lastLevel = reply->last_level()};
  if (reply->levels())
    for (const auto* level : *reply->levels())
      season.levels.push_back({level->target_level(), level->modified_move_count(), level->difficulty()});
  if (reply->rewards())
    for (const auto* reward : *reply->rewards()) season.rewards.push_back({TextOf(reward->item_id()), reward->count()});
  if (const auto* shares = reply->difficulty_distribution())
    season.difficultyDistribution.assign(shares->begin(), shares->end());
  // Stored before the event, so a listener that calls Season() already finds the new one.
  season_.Set(season);
  onLeagueInfoUpdated(season);
}

Task<> ChampionsLeagueManager::LevelClear(std::string userId) {
  // Written before the request, so a win without network is kept. The total is sent and not the
  // single win: after 7 wins, 8 is stored and reported, and a later report makes up for one that
  // failed.
  progress_.Set({SeasonId(), GetCurrentLevel(userId) + 1});
  co_await RequestUpdateChampionsLeagueProgress(userId);
}

Task<RequestResult> ChampionsLeagueManager::RequestGetChampionsLeagueTableByUserId(std::string userId) {
  const auto reply = co_await Ask<wire::TableResp>("getChampionsLeagueTableByUserId", appName, userId);
  if (!reply) co_return RequestResult::NetworkUnreachable;
  // The server did answer and knows no table for this user, so the local one and its progress go.
  if (!reply->table_info()) {
    ResetTableInfo();
    co_return RequestResult::NoTable;
  }
  table_.Set(TableOf(*reply->table_info()));
  co_return RequestResult::Ok;
}

Task<RequestResult> ChampionsLeagueManager::RequestUpdateChampionsLeagueProgress(std::string userId) {
  const auto season = Season();
  const int level = KeptLevel();
  // With no season or no win nothing is sent, and the caller gets the same result as for a missing
  // answer.
  if (!season || level == 0) co_return RequestResult::NetworkUnreachable;
  FlatBufferBuilder builder;
  // The level travels in 16 bits; the cap at 65535 keeps a larger number from wrapping round to a
  // small one.
  const auto request =
      wire::CreateProgressReqDirect(builder, appName.c_str(), "", userId.c_str(), season->seasonId.c_str(),
                                    static_cast<std::uint16_t>(std::min(level, 0xFFFF)));
  const auto reply =
      co_await GameServer::Ask<wire::TableResp>(Address("updateChampionsLeagueProgress"), builder, request);
  if (!reply) co_return RequestResult::NetworkUnreachable;
  if (!reply->table_info()) co_return RequestResult::NoTable;
  table_.Set(TableOf(*reply->table_info()));
  co_return RequestResult::Ok;
}

Task<bool> ChampionsLeagueManager::RequestGetChampionsLeagueReward(std::string userId) {
  const auto table = Table();
  if (!table || table->seasonId.empty()) co_return false;
  const auto reply =
      co_await Ask<wire::RewardResp>("getChampionsLeagueReward", appName, userId, table->seasonId, table->tableId);
  if (!reply || !reply->table_info()) co_return false;
  // The table is taken over even if the reward was refused, so the users' isRewarded marks are
  // current in both cases.
  table_.Set(TableOf(*reply->table_info()));
  co_return reply->is_success();
}

Task<bool> ChampionsLeagueManager::RequestDeleteUser(std::string userId) {
  // Without an id nothing is sent. Local data stays as it is even on success; RemoveAllLocalDatas
  // clears that.
  if (userId.empty()) co_return false;
  const auto reply = co_await Ask<wire::DeleteUserResp>("deleteUser", appName, userId);
  co_return reply && reply->is_success();
}
