/*
 * Keeps the last answer about the league season in the player's preferences and passes the path's
 * last level on to PlannerBuild. Start applies what is kept, Refresh replaces it once its end has
 * passed and applies it again, and LeagueOpensAt reads the entry level from it.
 */
#include "events/league/PathEnd.h"

#include "events/league/ChampionsLeague.fbs.h"
#include "foundation/PlayerPrefs.h"
#include "net/GameServer.h"
#include "net/ServiceAddress.h"
#include "platform/PlatformContext.h"
#include "player/PlannerBuild.h"
#include "time/ServerTime.h"

namespace {

struct Season {
  std::string seasonId;
  std::int64_t startTimestamp = 0, endTimestamp = 0;
  int enterableLevel = 0, lastLevel = 0;
};
BOOST_DESCRIBE_STRUCT(Season, (), (seasonId, startTimestamp, endTimestamp, enterableLevel, lastLevel))

struct Record {
  JsonPlayerPrefs<Season> season{"CL_Info_"};
};

}  // namespace

static JsonPlayerPrefs<Season>& Kept() { return World::Current().Own<Record>().season; }

void PathEnd::Start() { PlannerBuild::SetOriginLastLevelNumber(Kept().Get().lastLevel); }

Task<> PathEnd::Refresh() {
  // An end of 0, as in a fresh Season, has long passed, so the question goes out at once.
  if (ServerTime::Now().UnixMilliseconds() <= Kept().Get().endTimestamp) co_return;
  flatbuffers::FlatBufferBuilder builder;
  const auto question =
      championsLeague::CreateGetChampionsLeagueReqDirect(builder, PlatformContext::appDisplayName().c_str(), "");
  const auto reply = co_await GameServer::Ask<championsLeague::GetChampionsLeagueResp>(
      ServiceAddress("ChampionsLeagueUrl", "championsLeague_v2/getChampionsLeague"), builder, question);
  // The old record stays, still over, so the next call asks again.
  if (!reply) co_return;
  // The season's id is a string and may be absent from the reply, unlike the numbers, which have
  // defaults.
  Kept().Set({.seasonId = reply->season_id() ? reply->season_id()->str() : "",
              .startTimestamp = reply->event_start_time(),
              .endTimestamp = reply->event_end_time(),
              .enterableLevel = reply->enterable_level(),
              .lastLevel = reply->last_level()});
  Start();
}

std::optional<int> PathEnd::LeagueOpensAt() {
  const int level = Kept().Get().enterableLevel;
  return level > 0 ? std::optional(level) : std::nullopt;
}
