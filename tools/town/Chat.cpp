// What teams talk about. It is heard in the order in which it was said, whichever town of the same database it was said
// in, and only by those who may. What somebody may not do is passed over in silence.

#include "tools/town/Chat.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/data/Codecs.h"
#include "engine/data/Text.h"
#include "net/JsonPacketParser.h"
#include "tools/town/Mates.h"
#include "tools/town/Teams.h"

namespace town {

namespace {

// Somebody who has called.
struct Caller {
  std::string id;
  std::string person;  // by his own word; empty until he has said it
  // The teams that he listens to, and whether he was a member when he came in.
  std::map<std::string, bool> rooms;
  // How far he has heard the news, and what he is to be told next.
  std::int64_t heard = 0;
  std::vector<std::string> words;
  // The last life that he was told of and has not thanked for; 0 for none.
  std::int64_t listedLives = 0;
  // A WebSocket, and whether it is all that he uses.
  std::shared_ptr<Line> line;
  bool hasMoved = false;
  engine::Date lastWord, lastPing;
};
using Callers = std::map<std::string, std::shared_ptr<Caller>>;

}  // namespace

static Callers& CallersOf(Visit& visit) {
  if (!visit.memory.has_value()) visit.memory = Callers();
  return std::any_cast<Callers&>(visit.memory);
}

bool IsListening(Visit& visit, const std::string& team) {
  return std::ranges::any_of(CallersOf(visit), [&](const auto& caller) { return caller.second->rooms.contains(team); });
}

// ---- what is told ----

static void Tell(Visit& visit, const std::string& team, const std::string& author, const std::string& person,
                 const std::string& event, engine::Json record) {
  visit.database.Run("insert into news (team, author, person, packet) values (?, ?, ?, ?)",
                     {team, author, person, JsonPacketParser::Write(SocketPacket::Event(event, std::move(record)))});
}
static void TellTeam(Visit& visit, const std::string& team, const std::string& author, const std::string& event,
                     engine::Json record) {
  Tell(visit, team, author, "", event, std::move(record));
}
void TellPerson(Visit& visit, const std::string& person, const std::string& event, engine::Json record) {
  Tell(visit, "", "", person, event, std::move(record));
}
static void TellCaller(Caller& caller, const std::string& event, engine::Json record) {
  caller.words.push_back("4" + JsonPacketParser::Write(SocketPacket::Event(event, std::move(record))));
}

// Members hear everything. Whoever waits for an answer, or has just left, hears what is said in his own name.
static bool Hears(Visit& visit, const Caller& caller, const std::string& team, const std::string& author,
                  const std::string& person) {
  if (!person.empty()) return person == caller.person;
  return caller.rooms.contains(team) && (author == caller.person || RankOf(visit, team, caller.person) >= Rank::Member);
}

static std::int64_t LastNews(Visit& visit) {
  return std::atoll(visit.database.Run("select coalesce(max(number), 0) from news")[0][0].c_str());
}

static void Listen(Visit& visit, Caller& caller) {
  for (const Database::Row& row : visit.database.Run(
           "select number, team, author, person, packet from news where number > ?", {std::to_string(caller.heard)})) {
    caller.heard = std::atoll(row[0].c_str());
    if (Hears(visit, caller, row[1], row[2], row[3])) caller.words.push_back("4" + row[4]);
  }
}

// ---- what is written down ----

static std::optional<ChatLogData> FindLine(Visit& visit, const std::string& team, const std::string& id) {
  if (id.empty()) return std::nullopt;
  const auto found = visit.database.Run("select data from chats where team = ? and number = ?", {team, id.substr(1)});
  if (found.empty()) return std::nullopt;
  return engine::FromJsonText<ChatLogData>(found[0][0]);
}
static void Delete(Visit& visit, const std::string& number) {
  visit.database.Run("delete from chats where number = ?", {number});
}
static void DeleteAndTell(Visit& visit, const std::string& team, const std::string& author, const std::string& number) {
  Delete(visit, number);
  TellTeam(visit, team, author, "deleteChat", engine::ToJson(DeleteChatResponseData{"c" + number}));
}

void DeleteLinesOf(Visit& visit, const std::string& team, const std::string& person, const std::string& type) {
  for (const Database::Row& line :
       visit.database.Run("select number from chats where team = ? and person = ? and type = ?", {team, person, type}))
    DeleteAndTell(visit, team, person, line[0]);
}

void Say(Visit& visit, ChatLogData line) {
  // Nobody asks twice at the same time.
  if (line.type == ChatCodes::HeartRequest) DeleteLinesOf(visit, line.teamId, line.userId, line.type);
  line.createdAt = visit.now;
  visit.database.Run("insert into chats (team, person, type, data) values (?, ?, ?, '')",
                     {line.teamId, line.userId, line.type});
  const std::string number = visit.database.Run("select last_insert_rowid()")[0][0];
  line._id = "c" + number;
  visit.database.Run("update chats set data = ? where number = ?", {engine::ToJsonText(line), number});
  TellTeam(visit, line.teamId, line.userId, "chat", engine::ToJson(line));
  LetMatesHear(visit, line);
}

void SayOf(Visit& visit, const std::string& team, const std::string& person, const std::string& subType,
           const std::string& words) {
  Say(visit, {.teamId = team,
              .type = ChatCodes::System,
              .subType = subType,
              .userId = person,
              .userName = FindMate(visit, person).name,
              .context = words});
}

// ---- lives ----

// They wait until the game says that it has them. One list at a time: its word is for the last one.
static void ListLives(Visit& visit, Caller& caller) {
  std::vector<HeartData> lives;
  for (const Database::Row& row :
       visit.database.Run("select number, sender, senderName from lives where person = ?", {caller.person}))
    lives.push_back({"life" + row[0], row[1], row[2]});
  if (lives.empty() || caller.listedLives > 0) return;
  caller.listedLives = std::atoll(lives.back()._id.substr(4).c_str());
  TellCaller(caller, "heartMessage", engine::ToJson(lives));
}

static void TakeLives(Visit& visit, Caller& caller) {
  visit.database.Run("delete from lives where person = ? and number <= ?",
                     {caller.person, std::to_string(std::exchange(caller.listedLives, 0))});
}

bool Help(Visit& visit, const std::string& team, const std::string& asking, const std::string& helper) {
  const auto found = visit.database.Run("select data from chats where team = ? and person = ? and type = ?",
                                        {team, asking, ChatCodes::HeartRequest});
  if (found.empty() || asking == helper) return false;
  auto line = engine::FromJsonText<ChatLogData>(found[0][0]);
  if (std::ranges::count(line.senders, helper) > 0) return false;
  line.senders.push_back(helper);
  visit.database.Run("update chats set data = ? where number = ?", {engine::ToJsonText(line), line._id.substr(1)});
  if (line.senders.size() >= 5) Delete(visit, line._id.substr(1));
  visit.database.Run("insert into lives (person, sender, senderName) values (?, ?, ?)",
                     {asking, helper, FindMate(visit, helper).name});
  TellTeam(visit, team, helper, "raiseHeartCount",
           engine::ToJson(RaiseHeartCountReceivedData{team, asking, helper, ChatCodes::HeartRequest}));
  return true;
}

// ---- what callers say ----

static void Identify(Visit&, Caller& caller, const SendInfo& info) {
  caller.person = info.userId;
  caller.listedLives = 0;
}

static void EnterRoom(Visit& visit, Caller& caller, const TeamChatRequestData& request) {
  const Rank rank = RankOf(visit, request.teamId, caller.person);
  const bool mayEnter = rank >= Rank::Awaiting;
  if (mayEnter) caller.rooms[request.teamId] = rank >= Rank::Member;
  if (rank >= Rank::Member) LetMatesMeet(visit, request.teamId);
  TellCaller(caller, "enterTeamResult", engine::ToJson(TeamChatResultData{mayEnter}));
}
static void LeaveRoom(Visit&, Caller& caller, const TeamChatRequestData& request) {
  caller.rooms.erase(request.teamId);
  TellCaller(caller, "leaveTeamResult", engine::ToJson(TeamChatResultData{true}));
}

static void TellHistory(Visit& visit, Caller& caller, const TeamUserRequestData& request) {
  if (RankOf(visit, request.teamId, caller.person) < Rank::Member) return;
  // What he has not heard yet is part of it.
  Listen(visit, caller);
  std::string lines;
  for (const Database::Row& row : visit.database.Run(
           "select data from (select number, data from chats where team = ? order by number desc limit 1000) "
           "order by number",
           {request.teamId}))
    lines += (lines.empty() ? "" : ",") + row[0];
  caller.words.push_back("42[\"chatlog\",[" + lines + "]]");
}

// He has left the team, but not yet its room.
static bool IsLeaving(Visit& visit, const Caller& caller, const std::string& team) {
  const auto room = caller.rooms.find(team);
  return room != caller.rooms.end() && room->second && !IsBarred(visit, team, caller.person);
}

static bool MaySay(Visit& visit, const Caller& caller, const ChatRequestData& line) {
  const Rank rank = RankOf(visit, line.teamId, caller.person);
  const bool isSystem = line.type == ChatCodes::System;
  if (line.message.empty() || line.message.size() > 1000) return false;
  // Whoever accepts a player says so in that player's name.
  if (line.userId != caller.person)
    return isSystem && line.subType == ChatCodes::AcceptJoin && rank >= Rank::CoLeader &&
           RankOf(visit, line.teamId, line.userId) == Rank::Member;
  if (rank == Rank::Awaiting) return line.type == ChatCodes::JoinRequest;
  if (rank == Rank::None)
    return isSystem && (line.subType == ChatCodes::Leave || line.subType == ChatCodes::Promote) &&
           IsLeaving(visit, caller, line.teamId);
  return isSystem || line.type == ChatCodes::Normal;
}

static void HearLine(Visit& visit, Caller& caller, const ChatRequestData& line) {
  if (!MaySay(visit, caller, line)) return;
  Say(visit, {.teamId = line.teamId,
              .type = line.type,
              .subType = line.subType,
              .userId = line.userId,
              .userName = FindMate(visit, line.userId).name,
              .context = line.message});
}

static void HearHeartRequest(Visit& visit, Caller& caller, const RequestHeartData& request) {
  if (request.requestUserId != caller.person || RankOf(visit, request.teamId, caller.person) < Rank::Member) return;
  Say(visit, {.teamId = request.teamId,
              .type = ChatCodes::HeartRequest,
              .userId = caller.person,
              .userName = FindMate(visit, caller.person).name,
              .context = request.message});
}

static void HearHeart(Visit& visit, Caller& caller, const HeartSendData& life) {
  if (life.senderUserId != caller.person || RankOf(visit, life.teamId, caller.person) < Rank::Member) return;
  Help(visit, life.teamId, life.requestUserId, caller.person);
}

// One's own lines, also when one has just left; those who lead remove the requests of lower ranks.
static void DeleteLine(Visit& visit, Caller& caller, const DeleteChatRequestData& request) {
  const auto line = FindLine(visit, request.teamId, request.chatId);
  const Rank rank = RankOf(visit, request.teamId, caller.person);
  if (!line || (rank == Rank::None && !IsLeaving(visit, caller, request.teamId))) return;
  const bool isRequest = line->type == ChatCodes::HeartRequest || line->type == ChatCodes::JoinRequest;
  const bool leads = rank >= Rank::CoLeader && rank > RankOf(visit, request.teamId, line->userId);
  if (line->userId != caller.person && !(isRequest && leads)) return;
  DeleteAndTell(visit, request.teamId, line->userId, line->_id.substr(1));
}

static void ListLivesAgain(Visit&, Caller& caller, const SendInfo&) { caller.listedLives = 0; }
static void HearThanks(Visit& visit, Caller& caller, const SendInfo&) { TakeLives(visit, caller); }

// An applicant learns of it by what is said in his name, and whoever is removed by the team server's word.
static void KnowAlready(Visit&, Caller&, const engine::Json&) {}

template <class Record>
static void Hear(Visit& visit, Caller& caller, const engine::Json& record,
                 void (*hear)(Visit&, Caller&, const Record&)) {
  Record said{};
  engine::FromJson(record, said);
  hear(visit, caller, said);
}
template <auto function>
static void On(Visit& visit, Caller& caller, const engine::Json& record) {
  Hear(visit, caller, record, function);
}

static constexpr std::pair<std::string_view, void (*)(Visit&, Caller&, const engine::Json&)> heard[] = {
    {"responseInfo", On<Identify>},
    {"enterTeamChat", On<EnterRoom>},
    {"leaveTeamChat", On<LeaveRoom>},
    {"chatlog", On<TellHistory>},
    {"chat", On<HearLine>},
    {"deleteChat", On<DeleteLine>},
    {"requestHeart", On<HearHeartRequest>},
    {"sendHeart", On<HearHeart>},
    {"checkHeartMessage", On<ListLivesAgain>},
    {"heartMessageReceive", On<HearThanks>},
    {"joinPrivateTeamResult", KnowAlready},
    {"kick", KnowAlready},
};

// ---- the line itself ----

static constexpr double pingInterval = 25, pingTimeout = 20;

static void HearPacket(Visit& visit, Caller& caller, std::string_view text) {
  const auto packet = JsonPacketParser().Read(text);
  if (!packet) return;
  if (packet->type == SocketPacket::Type::Connect) {
    caller.heard = LastNews(visit);
    TellCaller(caller, "requestInfo", engine::ToJson(RequestInfoResponseData{caller.id}));
    caller.words.push_back("40{\"sid\":\"" + caller.id + "\"}");
  }
  if (packet->type != SocketPacket::Type::Event || packet->arguments.empty()) return;
  visit.note += (visit.note.empty() ? "" : ", ") + caller.person + " " + packet->name;
  for (const auto& [name, hear] : heard)
    if (name == packet->name) hear(visit, caller, packet->arguments[0]);
}

// Somebody tries a WebSocket, then has nothing else any more; the rest are packets and answers to pings.
static void HearMessage(Visit& visit, Caller& caller, const std::string& message) {
  caller.lastWord = visit.now;
  if (message == "2probe") caller.line->goes.push_back({"3probe"});
  if (message == "5") caller.hasMoved = true;
  if (message.starts_with('4')) HearPacket(visit, caller, std::string_view(message).substr(1));
}

// ---- requests ----

static Reply Greet(Visit& visit) {
  visit.database.Run("delete from news where number < ?", {std::to_string(LastNews(visit) - 2000)});
  const auto caller = std::make_shared<Caller>();
  caller->id = engine::NewGuid();
  caller->lastWord = caller->lastPing = visit.now;
  CallersOf(visit)[caller->id] = caller;
  const bool isOffered = visit.Told("upgrade") != "no";
  return {.body = fmt::format(R"(0{{"sid":"{}","upgrades":[{}],"pingInterval":{},"pingTimeout":{}}})", caller->id,
                              isOffered ? R"("websocket")" : "", pingInterval * 1000, pingTimeout * 1000)};
}

static std::shared_ptr<Caller> FindCaller(Visit& visit) {
  const auto found = CallersOf(visit).find(visit.request.Query("sid"));
  if (found == CallersOf(visit).end()) throw std::invalid_argument("nobody has called");
  return found->second;
}

// Waits until there is something to say. Once a WebSocket is tried, that is only the end of the waiting.
static Reply Answer(Visit& visit) {
  if (visit.request.Query("sid").empty()) return Greet(visit);
  const std::shared_ptr<Caller> caller = FindCaller(visit);
  if (visit.request.Query("transport") == "websocket") return {.line = caller->line = std::make_shared<Line>()};
  return {.isReady = [caller](Reply& reply) {
    if (caller->line) return reply.body = "6", true;
    for (const std::string& word : std::exchange(caller->words, {}))
      reply.body += (reply.body.empty() ? "" : "\x1e") + word;
    return !reply.body.empty();
  }};
}

static Reply HearPost(Visit& visit) {
  const std::shared_ptr<Caller> caller = FindCaller(visit);
  std::string_view rest = visit.request.body;
  while (!rest.empty()) {
    const std::string message(rest.substr(0, rest.find('\x1e')));
    rest.remove_prefix(std::min(message.size() + 1, rest.size()));
    HearMessage(visit, *caller, message);
  }
  return {.body = "OK"};
}

// ---- what happens without a request ----

static void Attend(Visit& visit, Caller& caller) {
  if (caller.line && !caller.line->came.empty()) {
    Database::Transaction transaction(visit.database);
    for (const Line::Message& message : std::exchange(caller.line->came, {}))
      HearMessage(visit, caller, message.content);
    transaction.Keep();
  }
  if (!caller.person.empty()) {
    Listen(visit, caller);
    ListLives(visit, caller);
  }
  if (visit.now >= caller.lastPing.AddSeconds(pingInterval)) {
    caller.lastPing = visit.now;
    caller.words.push_back("2");
  }
  if (caller.hasMoved)
    for (std::string& word : std::exchange(caller.words, {})) caller.line->goes.push_back({std::move(word)});
}

static void Beat(Visit& visit) {
  RunPlans(visit);
  std::erase_if(CallersOf(visit), [&](const auto& entry) {
    Caller& caller = *entry.second;
    const bool isGone =
        visit.now >= caller.lastWord.AddSeconds(pingInterval + pingTimeout) || (caller.line && !caller.line->isOpen);
    if (isGone && caller.line) caller.line->isOpen = false;
    return isGone;
  });
  for (const auto& [id, caller] : CallersOf(visit)) Attend(visit, *caller);
}

extern const Service chat{
    .name = "chat",
    .settings = {"corlet.chatUrl"},
    .words = {{"mates=asleep", "nobody but players speaks; 5: somebody says a line every five seconds"},
              {"upgrade=no", "no WebSocket, only requests that wait"}},
    .rows = {{"GET", "/socket/", Answer}, {"POST", "/socket/", HearPost}},
    .tables =
        {"create table if not exists plans (number integer primary key autoincrement, due, team, person, kind)",
         "create table if not exists chats (number integer primary key autoincrement, team, person, type, data)",
         "create table if not exists lives (number integer primary key autoincrement, person, sender, senderName)",
         "create table if not exists news (number integer primary key autoincrement, team, author, person, packet)"},
    .beat = Beat};

}  // namespace town