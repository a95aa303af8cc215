// Teams and who is in them. Everything that somebody may not do is refused here.

#include "tools/town/Teams.h"

#include <fmt/format.h>

#include <algorithm>
#include <array>

#include "engine/data/Codecs.h"
#include "engine/data/Json.h"
#include "engine/data/Text.h"
#include "tools/town/Chat.h"
#include "tools/town/Mates.h"
#include "tools/town/People.h"

namespace town {

// Keeps teams, their members and the players' scores in the database and answers the requests that
// change them. A person's standing in a team is one row in members, whose rank also covers a
// request still waiting. Join, Accept and Leave make the changes of membership, and the request
// functions check who may ask for them. A text returned by Join or Accept is the reason for a
// refusal, and an empty one means success. EnsureTeams fills the town with its own teams once,
// before lists or new teams need them.
static constexpr std::array<std::string_view, 5> rankWords = {"", TeamWords::Awaiting, TeamWords::Member,
                                                              TeamWords::CoLeader, TeamWords::Leader};
// A rank's number is its index in rankWords, so that list must keep the order of the ranks. A
// value outside it makes at() throw.
static std::string WordOf(Rank rank) { return std::string(rankWords.at(static_cast<std::size_t>(rank))); }
// An empty or unknown word gives None, so callers need no separate check for bad input.
static Rank RankNamed(std::string_view word) {
  const auto found = std::ranges::find(rankWords, word);
  return found == rankWords.end() ? Rank::None : static_cast<Rank>(found - rankWords.begin());
}

// ---- who there is ----

Mate FindMate(Visit& visit, const std::string& id) {
  const auto& people = People();
  // The binary search needs People() to be sorted by id. It yields the first id that is not
  // smaller, hence the comparison on the next line.
  const auto neighbour = std::ranges::lower_bound(people, id, {}, &Person::id);
  if (neighbour != people.end() && neighbour->id == id) {
    // The town's people are calculated from the time, not read from mates. At the floor of 23 the
    // second score is 23 / 12 = 1 and helpCount is 23 / 3 = 7. The final false marks them as no
    // players, which Brought in the team events relies on.
    const int won = std::max(neighbour->LevelsWon(visit.now), 23);
    return {id, neighbour->name, won, won / 12, {{"helpCount", std::to_string(won / 3)}}, false};
  }
  const auto found = visit.database.Run("select name, score1, score2, metaData from mates where id = ?", {id});
  // Somebody unknown is no error: he gets his id and defaults, which lets KeepScores create a new
  // player from them.
  if (found.empty()) return {.id = id};
  const Database::Row& row = found[0];
  return {id, row[0], std::stoi(row[1]), std::stoi(row[2]),
          engine::FromJsonText<std::map<std::string, std::string>>(row[3])};
}

static void Keep(Visit& visit, const Mate& player) {
  // Replaces the whole row. Callers therefore read the person with FindMate first and change only
  // what they mean to change.
  visit.database.Run("replace into mates values (?, ?, ?, ?, ?)",
                     {player.id, player.name, std::to_string(player.score1), std::to_string(player.score2),
                      engine::ToJsonText(player.metaData)});
}

// ---- who is where ----

static std::string Number(Rank rank) { return std::to_string(static_cast<int>(rank)); }
// Passed as text, but the rank column is declared integer, so SQLite compares it as a number.
static const std::string member = Number(Rank::Member);

// No row means None. The ranks are ordered, so callers can compare with < and >=, where Awaiting
// lies below Member.
Rank RankOf(Visit& visit, const std::string& team, const std::string& person) {
  const auto found = visit.database.Run("select rank from members where team = ? and person = ?", {team, person});
  return found.empty() ? Rank::None : static_cast<Rank>(engine::ParseInt(found[0][0]).value());
}

std::string TeamOf(Visit& visit, const std::string& person) {
  // Waiting requests do not count as belonging to a team, so somebody with several of them still
  // gets an empty text.
  const auto found = visit.database.Run("select team from members where person = ? and rank >= ?", {person, member});
  return found.empty() ? "" : found[0][0];
}

// Highest rank first, then whoever was added earliest. The leader is thus at the front, and Leave
// finds the successor there once he is gone.
std::vector<std::string> MembersOf(Visit& visit, const std::string& team) {
  std::vector<std::string> members;
  for (Database::Row& row : visit.database.Run(
           "select person from members where team = ? and rank >= ? order by rank desc, number", {team, member}))
    members.push_back(std::move(row[0]));
  return members;
}

static void SetRank(Visit& visit, const std::string& team, const std::string& person, Rank rank) {
  // Updates the row in place when there is one, so its number stays and a promotion does not cost
  // anybody his seniority. Replacing the row would give it a new number.
  visit.database.Run(
      "insert into members (team, person, rank) values (?, ?, ?) "
      "on conflict (team, person) do update set rank = excluded.rank",
      {team, person, Number(rank)});
}
static void Remove(Visit& visit, const std::string& team, const std::string& person) {
  visit.database.Run("delete from members where team = ? and person = ?", {team, person});
}
// Whoever has found a team waits for no other.
static void Enter(Visit& visit, const std::string& team, const std::string& person, Rank rank) {
  // Also deletes a request to this same team, so it must come before SetRank. The new row gets a
  // new number, and seniority counts from admission, not from the request.
  visit.database.Run("delete from members where person = ?", {person});
  SetRank(visit, team, person, rank);
}

// ---- teams ----

std::optional<TeamData> FindTeam(Visit& visit, const std::string& id) {
  const auto found = visit.database.Run("select data from teams where id = ?", {id});
  if (found.empty()) return std::nullopt;
  auto team = engine::FromJsonText<TeamData>(found[0][0]);
  // The members come from their own table, whatever the stored text says. Keep empties the list
  // before writing, so there is just one source for it.
  team.members = MembersOf(visit, id);
  return team;
}

bool IsBarred(Visit& visit, const std::string& id, const std::string& person) {
  const std::optional<TeamData> team = FindTeam(visit, id);
  // A team that does not exist bars nobody.
  return team && std::ranges::count(team->blacklist, person) > 0;
}

static void Keep(Visit& visit, TeamData team) {
  // The team is taken by value, so the caller's list of members is not touched.
  team.members.clear();
  // An existing team keeps its number, and with it its place in lists, which are ordered by
  // number.
  visit.database.Run(
      "insert into teams (id, name, data) values (?, ?, ?) "
      "on conflict (id) do update set name = excluded.name, data = excluded.data",
      {team._id, team.name, engine::ToJsonText(team)});
}

// Gives the reason for a refusal, or an empty text once the person is in or his request is noted.
// The scores must be stored beforehand, because the required level is compared with them.
std::string Join(Visit& visit, const std::string& id, const std::string& person) {
  const std::optional<TeamData> team = FindTeam(visit, id);
  if (!team) return "team not found";
  if (!TeamOf(visit, person).empty()) return "already a registered member.";
  if (std::ranges::count(team->blacklist, person) > 0) return "user is included in the blacklist.";
  if (FindMate(visit, person).score1 < team->requiredLevel) return "user level smaller than the required level";
  if (team->members.size() >= teamCapacity) return "There is a limit on the number of team members.";
  if (team->type == TeamWords::Closed) {
    // SetRank leaves other rows alone, so somebody can wait at several closed teams at once.
    // Enter, used for open teams, would delete those requests.
    SetRank(visit, id, person, Rank::Awaiting);
    AnswerRequest(visit, id, person);
  } else {
    Enter(visit, id, person, Rank::Member);
  }
  return {};
}

std::string Accept(Visit& visit, const std::string& id, const std::string& person) {
  if (!TeamOf(visit, person).empty()) return "already a registered member.";
  if (RankOf(visit, id, person) != Rank::Awaiting) return "user not found";
  // Checked again because the team may have filled up since the request was made.
  if (MembersOf(visit, id).size() >= teamCapacity) return "There is a limit on the number of team members.";
  Enter(visit, id, person, Rank::Member);
  return {};
}

// Deletes whatever row there is, whatever its rank. The caller has to make sure that it is a
// request, as RefuseJoin does.
void Refuse(Visit& visit, const std::string& team, const std::string& person) { Remove(visit, team, person); }

// The leader's place goes to the highest rank, among equals to whoever has been there longest. Gives his name.
static std::string Leave(Visit& visit, const std::string& team, const std::string& person) {
  // Has to be read before the row is removed, or nobody would be recognised as leader and the
  // place would stay empty.
  const bool wasLeader = RankOf(visit, team, person) == Rank::Leader;
  Remove(visit, team, person);
  const std::vector<std::string> left = MembersOf(visit, team);
  // MembersOf leaves out requests, so a team with only these left is given up, and the first
  // statement clears them away together with its chats and plans.
  if (left.empty()) {
    for (const char* table : {"members", "chats", "plans"})
      visit.database.Run(fmt::format("delete from {} where team = ?", table), {team});
    visit.database.Run("delete from teams where id = ?", {team});
  }
  if (left.empty() || !wasLeader) return {};
  // MembersOf has sorted the successors already: with two co-leaders left, the one who was added
  // first takes over.
  SetRank(visit, team, left[0], Rank::Leader);
  return FindMate(visit, left[0]).name;
}

// ---- the town's own ----

static constexpr std::array<std::string_view, 60> teamNames = {
    "Lantern Lane",   "Night Owls",      "The Gardeners",   "Moth Club",      "Tea at Nine",     "Velvet Moss",
    "Soft Landing",   "Blue Hour",       "Firefly Friends", "Quiet Pond",     "Old Orchard",     "Paper Boats",
    "Sleepy Snails",  "Dandelions",      "Nightcap",        "Window Seat",    "Plum Pudding",    "The Hedgehogs",
    "Evening Post",   "Barefoot",        "Cloud Nine",      "Marmalade",      "Slow Sundays",    "Greenhouse",
    "Pocket Garden",  "Last Train Home", "Warm Socks",      "Rain on Roofs",  "Honey and Thyme", "Garden Gnomes",
    "The Late Shift", "Crickets",        "Stargazers",      "Porch Light",    "Sweet Peas",      "Night Bus",
    "Kitchen Table",  "Lavender Hill",   "Early Birds",     "Late Breakfast", "Tiny Pumpkins",   "Moonflower",
    "The Bookworms",  "Slippers On",     "Candle Club",     "Wild Mint",      "Half Past Ten",   "Good Neighbours",
    "Three Cats",     "Behind the Wall", "Lily Pads",       "Ninety Percent", "Come and Go",     "Old Friends",
    "One Tree",       "Quiet Corner",    "Knock First",     "Long Talks",     "High Branches",   "Standing Room"};
// The last ones are known for something: a single free place, no free place, good players, much talk, a closed door
// that opens for everybody who asks, and one that never does.
static constexpr int almostFull = 54, full = 55, demanding = 56, talkative = 57, accepting = 58, refusing = 59;

static int SizeOf(int number) {
  if (number == 0) return 11;  // and whoever begins there
  if (number == full) return teamCapacity;
  if (number == almostFull) return teamCapacity - 1;
  // Multiplication and remainder go from left to right, so the result lies between 1 and
  // teamCapacity and no team is empty.
  return 1 + number * 17 % teamCapacity;
}

// Two digits, as in team07. The team events build the ids of the rival teams in the same form.
static std::string TownTeamId(int number) { return fmt::format("team{:02}", number); }

bool Welcomes(const std::string& team) { return team != TownTeamId(refusing); }

void EnsureTeams(Visit& visit) {
  // The first team stands for all of them: once it exists, nothing is created again, and changes
  // made since then are kept.
  if (!visit.database.Run("select id from teams where id = ?", {TownTeamId(0)}).empty()) return;
  std::size_t person = 0;
  for (int number = 0; number < static_cast<int>(teamNames.size()); ++number) {
    TeamData team{._id = TownTeamId(number), .name = std::string(teamNames[static_cast<std::size_t>(number)])};
    team.description = "We play in the evening. Everybody is welcome.";
    team.type = number == refusing || number == accepting ? TeamWords::Closed : TeamWords::Open;
    team.requiredLevel = number == demanding ? 50 : 0;
    // Spreads the badges over 1 to 95: team 7 gets 1 + 91 = 92, and team 8 gets 1 + 104 % 95 = 10.
    team.metaData["badgeIndex"] = std::to_string(1 + number * 13 % 95);
    Keep(visit, team);
    // The index runs on from team to team, so no person is placed twice. People() must therefore
    // hold at least as many as all sizes together. The first is the leader, the next two are
    // co-leaders, and a team of one has just its leader.
    for (int i = 0; i < SizeOf(number); ++i)
      SetRank(visit, team._id, People()[person++].id, i == 0 ? Rank::Leader : i < 3 ? Rank::CoLeader : Rank::Member);
    if (number == talkative) Talk(visit, team._id, 500);
  }
}

std::vector<TeamData> AllTeams(Visit& visit) {
  EnsureTeams(visit);
  std::vector<TeamData> teams;
  // The ids have just been read from the same table, so FindTeam has a value for each of them.
  for (const Database::Row& row : visit.database.Run("select id from teams order by number"))
    teams.push_back(*FindTeam(visit, row[0]));
  return teams;
}

// ---- requests ----

template <class Answer = TSBSResponse>
static Answer End(const std::string& reason) {
  Answer answer;
  // An empty reason is success, so the text from Join or Accept can be passed on as it is.
  answer.result = reason.empty() ? "success" : "failure";
  answer.reason = reason;
  return answer;
}

static TeamMemberData Describe(Visit& visit, const std::string& team, const std::string& id) {
  const Mate person = FindMate(visit, id);
  return {.teamId = team,
          .userID = id,
          .name = person.name,
          .rank = WordOf(RankOf(visit, team, id)),
          .score1 = person.score1,
          .score2 = person.score2,
          .metaData = person.metaData};
}

static void KeepScores(Visit& visit, const std::string& id, const std::string& name, int score1, int score2) {
  // Reading the person first keeps his metaData, which these requests do not carry.
  Mate person = FindMate(visit, id);
  person.name = name;
  person.score1 = score1;
  person.score2 = score2;
  Keep(visit, person);
}

static TeamListResponse List(Visit& visit, const std::string&, const TeamListRequest& request) {
  EnsureTeams(visit);
  auto answer = End<TeamListResponse>("");
  answer.capacity = teamCapacity;
  // Finds the text anywhere in the name, ignoring case for ASCII letters. Unlike with a pattern,
  // percent signs and underscores are plain characters, and an empty search finds every name. The
  // newest teams come first, so those of players stand before the town's.
  for (const Database::Row& row : visit.database.Run(
           "select id from teams where instr(lower(name), lower(?)) > 0 order by number desc", {request.search})) {
    const std::optional<TeamData> team = FindTeam(visit, row[0]);
    // A team without a country is shown to everybody, another only to those who ask from the same
    // one.
    if (team->country.empty() || team->country == request.country) answer.teams.push_back(*team);
  }
  return answer;
}

static TeamCreateResponse Create(Visit& visit, const std::string& account, const TeamCreateRequest& request) {
  if (request.name.empty() || request.userName.empty()) return End<TeamCreateResponse>("Invalid input");
  if (!TeamOf(visit, account).empty()) return End<TeamCreateResponse>("Error Some teams have already joined");
  // Goes before the new team is stored, so that the town's own teams have the lower numbers.
  EnsureTeams(visit);
  KeepScores(visit, account, request.userName, request.score1, request.score2);
  auto answer = End<TeamCreateResponse>("");
  answer.teamId = engine::NewGuid();
  Keep(visit, {._id = answer.teamId,
               .name = request.name,
               .country = request.country,
               .requiredLevel = request.requiredLevel,
               .type = request.type,
               .metaData = request.metaData,
               .description = request.description});
  // Besides making the founder leader, this drops the requests he still had waiting elsewhere.
  Enter(visit, answer.teamId, account, Rank::Leader);
  if (request.type == TeamWords::Closed) WantToJoin(visit, answer.teamId);
  return answer;
}

static TSBSResponse Update(Visit& visit, const std::string& account, const TeamUpdateRequest& request) {
  std::optional<TeamData> team = FindTeam(visit, request.teamId);
  if (!team) return End("team id not matched");
  if (RankOf(visit, request.teamId, account) < Rank::CoLeader) return End("not authorized");
  team->description = request.description;
  team->type = request.type;
  team->requiredLevel = request.requiredLevel;
  // Merged name by name, so entries that the request does not mention stay. The team's name and
  // country cannot be changed here.
  for (const auto& [name, value] : request.metaData) team->metaData[name] = value;
  Keep(visit, *team);
  if (request.type == TeamWords::Closed) WantToJoin(visit, request.teamId);
  return End("");
}

static TeamReadInfoResponse Read(Visit& visit, const std::string&, const TeamReadInfoRequest& request) {
  EnsureTeams(visit);
  const std::optional<TeamData> team = FindTeam(visit, request.teamId);
  if (!team) return End<TeamReadInfoResponse>("Team Not Found");
  auto answer = End<TeamReadInfoResponse>("");
  answer.capacity = teamCapacity;
  answer.team = *team;
  // Follows the order of MembersOf, with the leader first.
  for (const std::string& id : team->members) answer.members.push_back(Describe(visit, request.teamId, id));
  return answer;
}

static TeamResponse GetTeamByUId(Visit& visit, const std::string&, const GetTeamByUIdRequest& request) {
  const std::optional<TeamData> team = FindTeam(visit, request.TeamUId);
  auto answer = End<TeamResponse>(team ? "" : "firebase team not found");
  if (team) answer.team = *team;
  return answer;
}

// ---- members ----

static TSBSResponse CreateMember(Visit& visit, const std::string& account, const TeamMemberCreateRequest& request) {
  if (request.name.empty()) return End("invalid input");
  EnsureTeams(visit);
  // Must come before Join, which compares the required level with the stored score. The scores
  // stay stored even when Join refuses.
  KeepScores(visit, account, request.name, request.score1, request.score2);
  return End(Join(visit, request.teamId, account));
}

// `--tell teams.rank=…`: where a new player begins.
static void Place(Visit& visit, const std::string& account) {
  const std::string told = visit.Told("rank");
  // KeepScores below creates the row in mates, so a player is placed at most once, and one already
  // known is left where he is.
  if (told.empty() || !visit.database.Run("select id from mates where id = ?", {account}).empty()) return;
  EnsureTeams(visit);
  const Rank rank = RankNamed(told);
  // A request goes to the team that accepts nobody, so it stays open. Other ranks go to the first
  // team, whose eleven people become twelve.
  const std::string team = TownTeamId(rank == Rank::Awaiting ? refusing : 0);
  // The name takes the second to fourth characters of the account: p1234 becomes Guest 123. The 30
  // is the first score.
  KeepScores(visit, account, "Guest " + account.substr(1, 3), 30, 0);
  // The present leader steps down first, while he still stands at the front of the list. Otherwise
  // the team would have two.
  if (rank == Rank::Leader) SetRank(visit, team, MembersOf(visit, team)[0], Rank::CoLeader);
  SetRank(visit, team, account, rank);
}

static TeamMemberReadInfoResponse ReadMember(Visit& visit, const std::string& account, const MyTeamMemberReadRequest&) {
  Place(visit, account);
  const std::string team = TeamOf(visit, account);
  std::vector<std::string> waiting;
  for (Database::Row& row :
       visit.database.Run("select team from members where person = ? and rank < ?", {account, member}))
    waiting.push_back(std::move(row[0]));
  // Somebody who only waits is still found: he gets an answer without a team but with the list of
  // his requests.
  if (team.empty() && waiting.empty()) return End<TeamMemberReadInfoResponse>("user not found.");
  auto answer = End<TeamMemberReadInfoResponse>("");
  answer.member = Describe(visit, team, account);
  if (team.empty()) answer.member.rank = TeamWords::Awaiting;
  answer.member.waitingTeams = std::move(waiting);
  return answer;
}

static TSBSResponse UpdateScore(Visit& visit, const std::string& account, const TeamMemberScoreUpdateRequest& request) {
  if (request.targetUserId != account) return End("user not found");
  // The test for an empty id is needed because TeamOf also gives an empty text for somebody
  // without a team, and the two would match.
  if (request.teamId.empty() || request.teamId != TeamOf(visit, account)) return End("team not found");
  KeepScores(visit, account, request.userName, request.score1, request.score2);
  return End("");
}

static TSBSResponse UpdateMetaData(Visit& visit, const std::string& account,
                                   const TeamMemberMetaDataUpdateRequest& request) {
  if (request.targetUserId != account || TeamOf(visit, account).empty()) return End("user not found");
  Mate person = FindMate(visit, account);
  // Adds to or overwrites single entries and leaves the others as they were.
  for (const auto& [name, value] : request.metaData) person.metaData[name] = value;
  Keep(visit, person);
  return End("");
}

// Those who lead accept; only the leader makes co-leaders, and members of them again.
static TSBSResponse UpdateRank(Visit& visit, const std::string& account, const TeamMemberRankUpdateRequest& request) {
  const std::string &team = request.teamId, &target = request.targetUserId;
  const Rank mine = RankOf(visit, team, account), his = RankOf(visit, team, target), next = RankNamed(request.rank);
  // Leader is refused here because there must be just one. ChangeLeader passes that rank on and
  // takes it from the old leader in the same step.
  if (next != Rank::Member && next != Rank::CoLeader)
    return End("invalid input : Only Member or Co-Leader can be entered in the rank field");
  if (mine < Rank::CoLeader) return End("not authorized");
  // Below Member the only possible step is acceptance. Accept itself refuses somebody who never
  // asked, and a request cannot jump straight to co-leader.
  if (his <= Rank::Awaiting)
    return End(next == Rank::Member ? Accept(visit, team, target) : "not a member of the team.");
  // The leader's own rank is left alone, even when he asks himself, as the team would otherwise
  // have no leader.
  if (mine != Rank::Leader || his == Rank::Leader) return End("not authorized");
  SetRank(visit, team, target, next);
  return End("");
}

static TSBSResponse RefuseJoin(Visit& visit, const std::string& account, const RefuseJoinRequest& request) {
  if (RankOf(visit, request.teamId, account) < Rank::CoLeader) return End("not authorized");
  // Refuse deletes any row, so without this test a co-leader could remove a full member, or even
  // the leader, by this way.
  if (RankOf(visit, request.teamId, request.targetUserId) != Rank::Awaiting) return End("not awaiting user");
  Refuse(visit, request.teamId, request.targetUserId);
  return End("");
}

static TSBSResponse ChangeLeader(Visit& visit, const std::string& account, const TeamChangeLeaderRequest& request) {
  if (RankOf(visit, request.TeamUId, account) != Rank::Leader) return End("not authorized");
  if (RankOf(visit, request.TeamUId, request.UserUId) < Rank::Member) return End("not awaiting user");
  // The order matters when a leader names himself: he becomes co-leader and then leader again. The
  // other way round, the team would end up without one.
  SetRank(visit, request.TeamUId, account, Rank::CoLeader);
  SetRank(visit, request.TeamUId, request.UserUId, Rank::Leader);
  return End("");
}

static TeamMemberDeleteResponse DeleteMember(Visit& visit, const std::string& account,
                                             const TeamMemberDeleteRequest& request) {
  const std::string &id = request.teamId, &target = request.targetUserId;
  const Rank mine = RankOf(visit, id, account), his = RankOf(visit, id, target);
  const bool isKick = request.deleteType == TeamWords::Kick;
  // A kick needs at least a co-leader and a target of lower rank, so co-leaders cannot remove each
  // other. Without a kick, people can remove only themselves, which also withdraws a request.
  if (isKick ? mine < Rank::CoLeader || mine <= his : account != target)
    return End<TeamMemberDeleteResponse>("not authorized");
  if (his == Rank::None) return End<TeamMemberDeleteResponse>("user not found.");
  auto answer = End<TeamMemberDeleteResponse>("");
  // Empty unless a leader has left and somebody took his place.
  answer.newLeaderName = Leave(visit, id, target);
  if (isKick) {
    // Read after Leave, and sure to exist: whoever kicks ranks above the target, so he is another
    // person and still a member.
    TeamData team = FindTeam(visit, id).value();
    // Join looks at this list, so the person cannot come back by himself.
    team.blacklist.push_back(target);
    Keep(visit, team);
    TellPerson(visit, target, "kick", engine::ToJson(KickData{target}));
  }
  return answer;
}

// The unique id of teams and the unique pair of team and person are what the on conflict clauses
// of Keep and SetRank refer to, so they cannot be dropped from the tables below. The numbers that
// count upwards give the order of teams and the seniority of members.
extern const Service teams{
    .name = "teams",
    .settings = {"corlet.corletUrl"},
    .words = {{"rank=Leader", "a new player begins in a team of twelve, with this rank"}},
    .rows = {{"POST", "/teams/list", AccountJson<List>},
             {"POST", "/teams/create", AccountJson<Create>},
             {"POST", "/teams/update", AccountJson<Update>},
             {"POST", "/teams/read", AccountJson<Read>},
             {"POST", "/teams/getTeamByUId", AccountJson<GetTeamByUId>},
             {"POST", "/teams/changeLeader", AccountJson<ChangeLeader>},
             {"POST", "/teams/members/create", AccountJson<CreateMember>},
             {"POST", "/teams/members/read", AccountJson<ReadMember>},
             {"POST", "/teams/members/updateScore", AccountJson<UpdateScore>},
             {"POST", "/teams/members/updateMetaData", AccountJson<UpdateMetaData>},
             {"POST", "/teams/members/updateRank", AccountJson<UpdateRank>},
             {"POST", "/teams/members/delete", AccountJson<DeleteMember>},
             {"POST", "/teams/members/refuseJoin", AccountJson<RefuseJoin>}},
    .tables = {"create table if not exists mates (id primary key, name, score1, score2, metaData)",
               "create table if not exists teams (number integer primary key autoincrement, id unique, name, data)",
               "create table if not exists members (number integer primary key autoincrement, team, person, "
               "rank integer, unique (team, person))"}};

}  // namespace town
