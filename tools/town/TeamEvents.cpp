// What teams play for, from Monday to Monday, UTC: a chest that all fill together, and a battle of twelve teams. Every
// two minutes a mate brings one to three stars, and the other teams keep a similar pace.

#include "events/team/TeamEventMessages.h"

#include <fmt/format.h>

#include <algorithm>
#include <array>

#include "tools/town/Teams.h"

namespace town {

using engine::Date;

// Answers requests about weekly team events from rows in the town's database. Current makes
// seasons on demand, and each season gives one chest and one battle, told apart by the prefix of
// their ids. A team needs an entry before its mates' stars count: ClickBadge makes one for a
// chest, JoinBattle for a battle. From that moment Brought works out what the town's people add,
// so totals, levels and rankings are recalculated when asked for, not stored. Rewards taken and
// events closed are kept as marks in shares, which are looked up before a reward is given.
template <class Answer = TSBSResponse>
static Answer End(const std::string& reason = "") {
  Answer answer;
  // An empty reason stands for success, and any text turns the answer into a failure that carries
  // it.
  answer.result = reason.empty() ? "success" : "failure";
  answer.reason = reason;
  return answer;
}

// ---- seasons ----

namespace {

// The number is the database's row number as text. The end is exclusive: at that very moment the
// season already counts as over in the checks below.
struct Season {
  std::string number;
  Date start, end;

  // Season 3 gives chest-3 and battle-3. FindSeason compares against these texts and IsChest reads
  // their prefix, so the form must stay the same in all three.
  std::string Id(const char* kind) const { return fmt::format("{}-{}", kind, number); }
  // Of a week, the last day comes too late for a battle.
  Date LastJoinTime() const { return end - start > engine::TimeSpan::OfDays(2) ? end.AddDays(-1) : end; }
};

}  // namespace

// Counts on Sunday being day 0. Monday, day 1, then goes back (1 + 6) % 7 = 0 days, while Sunday
// goes back (0 + 6) % 7 = 6, to the Monday of the week that is ending.
static Date Monday(Date now) { return now.Midnight().AddDays(-((now.DayOfWeek() + 6) % 7)); }

static Season SeasonOf(const Database::Row& row) {
  // The columns come in the order of the select in Seasons: number, start, end, with both times in
  // Unix milliseconds.
  return {row[0], Date::FromUnixMilliseconds(std::atoll(row[1].c_str())),
          Date::FromUnixMilliseconds(std::atoll(row[2].c_str()))};
}
static std::vector<Season> Seasons(Visit& visit) {
  std::vector<Season> seasons;
  // Ascending order matters: Current takes the last row as the newest season, LevelOf stops at the
  // season asked for, and GetMemberTitles stops at the first one still running.
  for (const Database::Row& row : visit.database.Run("select number, starts, ends from seasons order by number"))
    seasons.push_back(SeasonOf(row));
  return seasons;
}
static void Begin(Visit& visit, Date start, Date end) {
  // The number is left to the database, which counts upwards, so a later season sorts after an
  // earlier one.
  visit.database.Run("insert into seasons (starts, ends) values (?, ?)",
                     {std::to_string(start.UnixMilliseconds()), std::to_string(end.UnixMilliseconds())});
}

static Season Current(Visit& visit) {
  std::vector<Season> seasons = Seasons(visit);
  // The list is not read again here and stays empty, so the next block adds a running season after
  // this finished one, and left still applies to it.
  if (seasons.empty() && visit.told.contains("event")) Begin(visit, visit.now.AddDays(-7), visit.now.AddSeconds(-1));
  if (seasons.empty() || visit.now >= seasons.back().end) {
    const Date monday = Monday(visit.now);
    // Only a first running season can be cut short by left. Later ones start at this Monday or at
    // the end of the previous season, whichever is later, and end next Monday. If a short season
    // ended on Wednesday at noon, the next runs from then until Monday. Weeks in which nobody
    // asked get no season.
    if (const auto left = visit.ToldNumber("left"); left && seasons.empty())
      Begin(visit, visit.now, visit.now.AddSeconds(*left));
    else
      Begin(visit, seasons.empty() ? monday : std::max(monday, seasons.back().end), monday.AddDays(7));
    // Read again because the new season's number is known only to the database until now.
    seasons = Seasons(visit);
  }
  return seasons.back();
}
static std::optional<Season> FindSeason(Visit& visit, const std::string& eventId) {
  // Looks among existing seasons without starting one. An id that matches neither kind gives
  // nothing, which the callers turn into a refusal.
  for (const Season& season : Seasons(visit))
    if (season.Id("chest") == eventId || season.Id("battle") == eventId) return season;
  return std::nullopt;
}
static bool IsChest(const std::string& eventId) { return eventId.starts_with("chest"); }

// ---- who has brought what ----

static int BroughtBy(Visit& visit, const std::string& event, const std::string& team, const std::string& person) {
  // The sum without a group gives one row even when nothing matches, and coalesce makes it 0
  // instead of null, so [0][0] exists and can be read as a number.
  return std::stoi(
      visit.database.Run("select coalesce(sum(stars), 0) from stars where event = ? and team = ? and "
                         "person = ?",
                         {event, team, person})[0][0]);
}
static void Bring(Visit& visit, const std::string& event, const std::string& team, const std::string& person,
                  int stars) {
  // Each gift is a row of its own that keeps the team it was brought for. Whoever changes team
  // therefore still has stars under the old one.
  visit.database.Run("insert into stars values (?, ?, ?, ?)", {event, team, person, std::to_string(stars)});
}

// A team takes part from the moment in which one of its players first looks, with the members that it has then.
static std::optional<Date> EnteredAt(Visit& visit, const std::string& event, const std::string& team) {
  const auto found = visit.database.Run("select since from entries where event = ? and team = ?", {event, team});
  if (found.empty()) return std::nullopt;
  return Date::FromUnixMilliseconds(std::atoll(found[0][0].c_str()));
}
static void Enter(Visit& visit, const std::string& event, const std::string& team) {
  // The first entry stands. Moving the time would change how many stars the mates have brought,
  // and a second row would break the table's primary key.
  if (EnteredAt(visit, event, team)) return;
  visit.database.Run("insert into entries values (?, ?, ?)",
                     {event, team, std::to_string(visit.now.UnixMilliseconds())});
  const std::vector<std::string> members = MembersOf(visit, team);
  // MembersOf puts the highest rank first, so these stars are credited to the leader. Battles do
  // not get them.
  if (const auto stars = visit.ToldNumber("stars"); stars && IsChest(event) && !members.empty())
    Bring(visit, event, team, members.front(), *stars);
}

// Since then, every two minutes one of the town's people.
static std::map<std::string, int> Brought(Visit& visit, const Season& season, const std::string& event,
                                          const std::string& team) {
  std::map<std::string, int> brought;
  std::vector<std::string> mates;
  for (const std::string& id : MembersOf(visit, team)) {
    // Only present members are counted. Stars of somebody who has left remain in the table but are
    // not part of this sum.
    brought[id] = BroughtBy(visit, event, team, id);
    if (!FindMate(visit, id).isPlayer) mates.push_back(id);
  }
  // Without an entry the time begins now, so the span is zero or, after the end, negative, and the
  // mates add nothing.
  const Date since = EnteredAt(visit, event, team).value_or(visit.now);
  // The season's end caps the time, so the mates' stars stop growing once it is over. One gift
  // falls due for every two full minutes.
  const int times = static_cast<int>((std::min(visit.now, season.end) - since).TotalMinutes() / 2);
  // Nothing here is random, so each request gets the same result for the same moment and members.
  // After ten minutes there are five gifts of 1, 2, 3, 1 and 2 stars, 9 in all. With ten mates
  // they go to places 0, 7, 4, 1 and 8.
  for (int i = 0; i < times && !mates.empty(); ++i)
    brought[mates[static_cast<std::size_t>(i) * 7 % mates.size()]] += 1 + i % 3;
  return brought;
}

static Rows<EventMember> Describe(Visit& visit, const std::map<std::string, int>& brought) {
  Rows<EventMember> members;
  for (const auto& [id, stars] : brought)
    members.push_back({.userId = id, .name = FindMate(visit, id).name, .point = stars, .eventStatus = true});
  // The map is ordered by id, and a stable sort keeps that order among equals. Ties therefore do
  // not swap places between two requests, on which the rewards by rank depend.
  std::ranges::stable_sort(members, std::greater(), &EventMember::point);
  return members;
}

// ---- what was taken ----

static bool IsTaken(Visit& visit, const std::string& event, const std::string& account, const std::string& what) {
  // The marks in use are a team's id with /chest, share, rank with a place, and closed. Whoever
  // gives a reward must ask with exactly the text that Take stores.
  return !visit.database
              .Run("select * from shares where event = ? and account = ? and what = ?", {event, account, what})
              .empty();
}
static void Take(Visit& visit, const std::string& event, const std::string& account, const std::string& what) {
  visit.database.Run("insert into shares values (?, ?, ?)", {event, account, what});
}
// Kept beside the rewards, this mark makes GetOngoing stop listing the event as unrewarded for
// that account.
static constexpr const char* closed = "closed";

// ---- how things stand ----

static GetOngoingResponse GetOngoing(Visit& visit, const std::string& account, const GetOngoingRequest&) {
  auto answer = End<GetOngoingResponse>();
  // Comes before the loop over Seasons, so that a season begun by this very request is already
  // among them.
  const Season now = Current(visit);
  const auto describe = [&](const char* kind) {
    return OngoingEvent{._id = now.Id(kind),
                        .startTime = now.start,
                        .endTime = now.end,
                        .lastJoinTime = now.LastJoinTime(),
                        .isAlive = true,
                        .tierInfo = {{{"1", 300}, {"2", 900}}, {{"1", 10}, {"2", 30}}}};
  };
  answer.events = {describe("chest"), describe("battle")};
  const std::string team = TeamOf(visit, account);
  for (const Season& season : Seasons(visit))
    for (const char* kind : {"chest", "battle"}) {
      const std::string event = season.Id(kind);
      if (season.number == now.number) continue;
      // A tester wants to see the end of an event in which he never was.
      if (visit.told.contains("event") && !team.empty() && !EnteredAt(visit, event, team)) {
        // The entry is made after the season's end, so the mates bring nothing. The 40 stars alone
        // exceed the first level's goal of 30, which opens the chest, and they also give a claim
        // to the battle's share.
        Enter(visit, event, team);
        Bring(visit, event, team, account, 40);
      }
      const auto played = visit.database.Run(
          "select distinct team from stars where event = ? and person = ? order by rowid desc", {event, account});
      // An account that brought no stars has nothing to collect, so the event is not listed for
      // it.
      if (!played.empty() && !IsTaken(visit, event, account, closed))
        answer.unrewarded.push_back({event, played[0][0], kind, season.end});
    }
  return answer;
}

// ---- the chest ----

namespace {

struct Level {
  int goal;
  const char* item;
};
// Goals rise with the index, and index 0 is shown to the phone as tier 1.
constexpr std::array<Level, 6> levels = {Level{30, "lumicoin:50"},
                                         {60, "lumicoin:100|booster_bomb:1"},
                                         {90, "lumicoin:150|booster_bomb:1"},
                                         {130, "lumicoin:200|booster_pop:1|item_drill:1"},
                                         {180, "lumicoin:250|booster_pop:1|item_drill:1"},
                                         {240, "lumicoin:300|booster_pop:2|item_drill:2"}};
// Coins for first, second and third place in the chest. The length also limits how many titles
// GetMemberTitles gives.
constexpr std::array mostBrought = {30, 20, 10};

}  // namespace

static int Sum(const std::map<std::string, int>& brought) {
  int sum = 0;
  for (const auto& [id, stars] : brought) sum += stars;
  return sum;
}

// A team that opened its chest gets the next level, another the one below.
static std::size_t LevelOf(Visit& visit, const Season& season, const std::string& team) {
  // Replays the earlier weeks from the lowest level. Opened, opened, missed gives 0, 1, 2, 1, so
  // the next goal is 60. Weeks without an entry change nothing.
  std::size_t level = 0;
  for (const Season& earlier : Seasons(visit)) {
    if (earlier.number == season.number) break;
    const std::string event = earlier.Id("chest");
    if (!EnteredAt(visit, event, team)) continue;
    const bool isOpened = Sum(Brought(visit, earlier, event, team)) >= levels[level].goal;
    // Subtracting the smaller of level and 1 keeps the unsigned value from wrapping below 0. The
    // upper end stays at the last level.
    level = isOpened ? std::min(level + 1, levels.size() - 1) : level - std::min<std::size_t>(level, 1);
  }
  return level;
}

static ClickBadgeResponse ClickBadge(Visit& visit, const std::string& account, const TeamInEventRequest& request) {
  const auto& [event, teamId] = request;
  const auto season = FindSeason(visit, event);
  const auto team = FindTeam(visit, teamId);
  if (!season) return End<ClickBadgeResponse>("event not found");
  // Somebody who only awaits an answer is no member. A former member may still look if he brought
  // stars, so that he can reach his reward.
  const bool isMember = RankOf(visit, teamId, account) >= Rank::Member;
  if (!team || (!isMember && BroughtBy(visit, event, teamId, account) == 0))
    return End<ClickBadgeResponse>("event team not found");
  // Must come before Brought, which needs the entry. A visitor from outside does not enter the
  // team, and neither does a look after the end.
  if (isMember && visit.now < season->end) Enter(visit, event, teamId);
  const auto brought = Brought(visit, *season, event, teamId);
  const std::size_t level = LevelOf(visit, *season, teamId);
  const std::string tier = std::to_string(level + 1);
  ChestReward chest{
      .item = levels[level].item, .goal = levels[level].goal, .opened = Sum(brought) >= levels[level].goal};

  auto answer = End<ClickBadgeResponse>();
  answer.team = {.teamId = teamId, .name = team->name, .point = Sum(brought), .metaData = team->metaData};
  answer.team.rewardInfo[tier]["chest"] = chest;
  answer.members = Describe(visit, brought);
  for (std::size_t i = 0; i < mostBrought.size(); ++i)
    answer.team.contributionRewardInfo[std::to_string(i + 1)].item = fmt::format("lumicoin:{}", mostBrought[i]);
  // One entry for each team he brought stars for. The mark contains the team's id, so taking one
  // team's chest leaves another's untouched.
  for (const Database::Row& row :
       visit.database.Run("select distinct team from stars where event = ? and person = ?", {event, account})) {
    chest.rewarded = IsTaken(visit, event, account, row[0] + "/chest");
    answer.myrewardInfo[row[0]][tier]["mine"] = chest;
  }
  const auto place = std::ranges::find(answer.members, account, &EventMember::userId) - answer.members.begin();
  // Places are final only at the end. An account not found gets the place after the last one,
  // which in a team of two would be third, so membership is checked as well.
  if (visit.now >= season->end && place < std::ssize(mostBrought) && brought.contains(account)) {
    const std::string rank = std::to_string(place + 1);
    ChestReward mine = answer.team.contributionRewardInfo[rank];
    mine.rewarded = IsTaken(visit, event, account, "rank " + rank);
    answer.myContributionRewardInfo[rank] = mine;
  }
  return answer;
}

// ---- the battle ----

static constexpr std::array shares = {6000, 4000, 3000, 2000, 1500, 1000};
// Together with the asking team this makes twelve. If that team is itself among team11 to team21,
// it is not added twice.
static constexpr int rivals = 11;

static ClickBattleResponse ClickBattle(Visit& visit, const std::string& account, const TeamInEventRequest& request) {
  const auto& [event, teamId] = request;
  const auto season = FindSeason(visit, event);
  if (!season) return End<ClickBattleResponse>("event not found");
  const auto since = EnteredAt(visit, event, teamId);
  const auto team = FindTeam(visit, teamId);
  if (!since || !team) return End<ClickBattleResponse>("event team not found");

  auto answer = End<ClickBattleResponse>();
  const auto brought = Brought(visit, *season, event, teamId);
  answer.battle.teams.push_back({teamId, team->name, Sum(brought), {team->metaData.begin(), team->metaData.end()}});
  // The rivals' clock starts when this team joined. Their pace runs from 0.75 to about 1.25 stars
  // a minute, around the mates' average of 1, so after an hour the slowest has 45.
  const double minutes = (std::min(visit.now, season->end) - *since).TotalMinutes();
  for (int i = 1; i <= rivals; ++i) {
    const auto rival = FindTeam(visit, fmt::format("team{:02}", 10 + i));
    if (rival && rival->_id != teamId)
      answer.battle.teams.push_back({rival->_id,
                                     rival->name,
                                     static_cast<int>(minutes * (0.7 + 0.05 * i)),
                                     {rival->metaData.begin(), rival->metaData.end()}});
  }
  // The own team was added first, so on equal points it stays ahead of its rivals.
  std::ranges::stable_sort(answer.battle.teams, std::greater(), &BattleTeam::point);
  for (std::size_t i = 0; i < shares.size(); ++i)
    answer.battle.rewardInfo[std::to_string(i + 1)].item = fmt::format("lumicoin:{}", shares[i]);
  answer.myTeam.members = Describe(visit, brought);
  answer.myRewardInfo = ChestReward{.rewarded = IsTaken(visit, event, account, "share")};
  return answer;
}

static TSBSResponse JoinBattle(Visit& visit, const std::string& account, const EventsJoinRequest& request) {
  const auto season = FindSeason(visit, request.eventId);
  if (!season || visit.now >= season->end) return End("Invalid eventId or closed event.");
  if (visit.now >= season->LastJoinTime()) return End("cannot participate in the event at this time.");
  if (RankOf(visit, request.teamId, account) < Rank::Member) return End("Non-participating team.");
  // Enter would pass over a second entry in silence, so the refusal has to come first.
  if (EnteredAt(visit, request.eventId, request.teamId)) return End("Team already participating in the event.");
  Enter(visit, request.eventId, request.teamId);
  return End();
}

// ---- what players bring and take ----

static TSBSResponse UpdatePoint(Visit& visit, const std::string& account, const UpdatePointRequest& request) {
  const auto season = FindSeason(visit, request.eventId);
  if (!season || visit.now >= season->end) return End("event not found");
  if (request.point <= 0) return End("invalid input: point");
  // Looking at the chest or joining the battle must come first, as stars are not accepted for a
  // team without an entry.
  if (RankOf(visit, request.teamId, account) < Rank::Member || !EnteredAt(visit, request.eventId, request.teamId))
    return End("event team not found");
  Bring(visit, request.eventId, request.teamId, account, request.point);
  visit.note += fmt::format(" {} +{}", request.eventId, request.point);
  return End();
}

// Whoever has had it already is refused.
template <class Question>
static TSBSResponse GetReward(Visit& visit, const std::string& account, const Question& request) {
  const std::string &event = request.eventId, &team = request.teamId;
  const auto season = FindSeason(visit, event);
  if (!season) return End("event not found");
  if (BroughtBy(visit, event, team, account) == 0) return End("event member not found");
  // A chest is marked for each team, a battle's share once for the whole event, whichever team it
  // was brought for.
  const std::string what = IsChest(event) ? team + "/chest" : "share";
  // A chest can be taken as soon as its goal is reached, even while the week runs. A battle's
  // share has to wait for the end.
  const bool isOpen = IsChest(event)
                          ? Sum(Brought(visit, *season, event, team)) >= levels[LevelOf(visit, *season, team)].goal
                          : visit.now >= season->end;
  if (!isOpen || IsTaken(visit, event, account, what)) return End("invalid input: reward");
  Take(visit, event, account, what);
  visit.note += " " + event + " " + request.reward;
  return End();
}

static TSBSResponse GetContributionReward(Visit& visit, const std::string& account,
                                          const GetContributionRewardRequest& request) {
  // The standing holds at most the caller's own rank, and none before the end. Asking for somebody
  // else's place, or after a failed lookup, therefore finds nothing.
  const auto standing = ClickBadge(visit, account, {request.eventId, request.teamId});
  const auto mine = standing.myContributionRewardInfo.find(request.ranking);
  if (mine == standing.myContributionRewardInfo.end() || mine->second.rewarded) return End("invalid input: ranking");
  Take(visit, request.eventId, account, "rank " + request.ranking);
  return End();
}

// Everybody only for himself: he says so for a battle, and on phones that nobody has updated also for a chest.
static TSBSResponse CompleteEvent(Visit& visit, const std::string& account, const CompleteBattleRequest& request) {
  if (!FindSeason(visit, request.eventId)) return End("event not found");
  const bool maySayNothing = IsChest(request.eventId) && request.targetUserId.empty();
  if (request.targetUserId != account && !maySayNothing) return End("event member not found");
  // May be repeated: IsTaken asks only whether there is such a row, so a second one changes
  // nothing.
  Take(visit, request.eventId, account, closed);
  visit.note += " " + request.eventId;
  return End();
}

// Those who brought most to the last battle.
static GetMemberTitlesResponse GetMemberTitles(Visit& visit, const std::string&,
                                               const GetMemberTitlesRequest& request) {
  auto answer = End<GetMemberTitlesResponse>();
  for (const Season& season : Seasons(visit)) {
    if (visit.now < season.end) break;
    // Each finished season replaces the titles of the one before, so the last finished battle
    // remains. Points of 9, 4 and 0 give titles 1 and 2, and nobody gets the third.
    answer.titles.clear();
    for (const EventMember& member : Describe(visit, Brought(visit, season, season.Id("battle"), request.teamId)))
      if (member.point > 0 && answer.titles.size() < mostBrought.size())
        answer.titles.push_back({member.userId, static_cast<int>(answer.titles.size()) + 1});
  }
  return answer;
}

// Chest and battle have the same address, but each its own question.
template <auto askChest, auto askBattle>
static Reply EitherJson(Visit& visit) {
  // Only the prefix is tested here, so an unknown id goes to the battle's function, which refuses
  // it by FindSeason.
  const bool isChest = IsChest(engine::Json::Parse(visit.request.body).At("eventId").AsText());
  return isChest ? AccountJson<askChest>(visit) : AccountJson<askBattle>(visit);
}

// Bring, Enter and Take insert by position, so the order of the columns in the tables below must
// match theirs. A table that already exists is not altered by a changed text here.
extern const Service teamevents{
    .name = "teamevents",
    .settings = {"corletchest.url", "corletbattle.url"},
    .words = {{"stars=28", "what a team's chest holds when its player first sees it"},
              {"left=40", "chest and battle end after so many seconds, then new ones begin"},
              {"event=claim", "both have just ended; a chest and a share wait"}},
    .rows = {{"POST", TeamEventServer::getOngoing, AccountJson<GetOngoing>},
             {"POST", TeamEventServer::join, AccountJson<JoinBattle>},
             {"POST", TeamEventServer::clickBadge, AccountJson<ClickBadge>},
             {"POST", TeamEventServer::clickBattle, AccountJson<ClickBattle>},
             {"POST", TeamEventServer::updatePoint, AccountJson<UpdatePoint>},
             {"POST", TeamEventServer::getReward,
              EitherJson<GetReward<GetRewardRequest>, GetReward<GetBattleRewardRequest>>},
             {"POST", TeamEventServer::getContributionReward, AccountJson<GetContributionReward>},
             {"POST", TeamEventServer::completeEvent, AccountJson<CompleteEvent>},
             {"POST", TeamEventServer::titles, AccountJson<GetMemberTitles>}},
    .tables = {"create table if not exists seasons (number integer primary key autoincrement, starts, ends)",
               "create table if not exists stars (event, team, person, stars integer)",
               "create table if not exists entries (event, team, since, primary key (event, team))",
               "create table if not exists shares (event, account, what)"}};

}  // namespace town
