/*
 * Keeps a local copy of one team's chat in step with the chat server. What the player says leaves
 * as named events on server_; what comes back passes through Hear, whose table picks a handler,
 * and the handlers change lines_ and raise OnLinesChanged or OnTeamChanged. SpeakAs has to come
 * first, because rooms, filters and outgoing records all depend on me_. Say and SendHeart get no
 * direct confirmation: they wait on state that the handlers change, or until their time is up.
 */
#include "team/TeamTalk.h"

#include <algorithm>

#include "account/VantorHelper.h"
#include "consent/Controllers.h"
#include "engine/data/Preferences.h"
#include "foundation/TSNLogger.h"
#include "team/ChatConverter.h"
#include "time/ServerTime.h"

static constexpr std::size_t mostHearts = 5;  // that one request can take
static constexpr float secondsToHear = 10;    // until what was said counts as lost

TeamTalk::TeamTalk(std::function<void(const Heart&)> takeHeart)
    : takeHeart_(std::move(takeHeart)),
      server_([this](const std::string& event, const engine::Json& record) { Hear(event, record); }) {
  server_.OnConnected.Add([this] {
    // Before the listeners hear of it, so that the rooms are already asked for when they start to
    // speak.
    EnterRooms();
    OnConnected();
  });
  server_.OnDisconnected.Add([this] {
    // Both tell what was said on the lost connection. Emptied, they make EnterRooms enter every
    // room again and let SayJoinRequests repeat itself. lines_ stays, so that Recognise can still
    // tell old lines from new ones.
    rooms_.clear();
    toldTeams_.clear();
    OnDisconnected();
  });
}

bool TeamTalk::IsForPlayer() { return !AgeSignals::Controllers::IsRestricted(AgeSignals::Restrictions::Chat); }

// ---- rooms ----

void TeamTalk::SpeakAs(const User& me, const std::vector<std::string>& pendingTeams) {
  // Compared before me_ is overwritten; afterwards the two would always be equal.
  const bool isOtherTeam = me.TeamId != me_.TeamId;
  me_ = me;
  pendingTeams_ = pendingTeams;
  server_.SpeakFor(me.UId);
  EnterRooms();
  if (!isOtherTeam) return;
  // All of this belongs to the old team. A Say that is still waiting holds its own pointer, but
  // Recognise no longer finds its line, so it runs out of time, and its check of the team keeps it
  // out of unheard_.
  lines_.clear();
  hasHistory_ = false;
  said_.clear();
  unheard_.clear();
  unsureHelps_.clear();
  OnLinesChanged();
}

// Sends only the difference between rooms_ and what is wanted now. If the player asked team A and
// was let in, A changes from false to true: it is not left, but entered again, this time with its
// history.
void TeamTalk::EnterRooms() {
  // Nothing is noted while offline; the connection handler calls this again.
  if (!IsConnected()) return;
  std::map<std::string, bool> wanted;
  for (const std::string& team : pendingTeams_) wanted[team] = false;
  // After the pending teams, so that membership wins if the team is still listed among them.
  if (!me_.TeamId.empty()) wanted[me_.TeamId] = true;
  for (const auto& [team, isMember] : rooms_)
    if (!wanted.contains(team)) Tell("leaveTeamChat", TeamChatRequestData{team, me_.UId, me_.Name});
  for (const auto& [team, isMember] : wanted) {
    if (const auto room = rooms_.find(team); room != rooms_.end() && room->second == isMember) continue;
    server_.SayFirst("enterTeamChat", TeamChatRequestData{team, me_.UId, me_.Name});
    if (isMember) server_.SayFirst("chatlog", TeamUserRequestData{team, me_.UId});
  }
  rooms_ = std::move(wanted);
}

// ---- what is said ----

Task<bool> TeamTalk::Send(const ChatRequestData& line) {
  if (line.type != ChatCodes::HeartRequest) return server_.Say("chat", line);
  return server_.Say("requestHeart",
                     RequestHeartData{line.teamId, line.type, line.userId, line.userName, line.message});
}

Task<bool> TeamTalk::Say(ChatRequestData line) {
  const auto said = std::make_shared<SaidLine>(line);
  // Noted before it is sent, or an echo that arrives during the wait for Send would find nothing
  // to mark. said_ holds it weakly, so it is forgotten once nobody waits for it or keeps it in
  // unheard_.
  said_.push_back(said);
  if (co_await Send(line)) co_await Unhurried(UntilOrTimeout([said] { return said->isHeard; }, secondsToHear));
  // Only ordinary lines are kept to be said again, and only while the player is still in the team
  // they were meant for.
  const bool isLost = !said->isHeard && line.type == ChatCodes::Normal && line.teamId == me_.TeamId;
  if (isLost) unheard_.push_back(said);
  co_return said->isHeard;
}

std::shared_ptr<const SaidLine> TeamTalk::FindUnheard() {
  // A line may be heard after its Say has given up: unheard_ keeps it alive, so Recognise can
  // still reach it through said_.
  std::erase_if(unheard_, [](const auto& said) { return said->isHeard; });
  return unheard_.empty() ? nullptr : unheard_.front();
}

void TeamTalk::GiveUp(const std::shared_ptr<const SaidLine>& line) { std::erase(unheard_, line); }

// Of equal lines each needs its own, and none that was there before counts.
void TeamTalk::Recognise(const ChatLogData& heard) {
  // Removes the expired ones first, which is why lock() below cannot give null.
  std::erase_if(said_, [](const auto& said) { return said.expired() || said.lock()->isHeard; });
  // Takes the oldest match only. If "hi" was said twice, the first echo marks the first; the next
  // call drops that one and marks the second.
  const auto said = std::ranges::find_if(said_, [&](const auto& one) {
    const ChatRequestData& line = one.lock()->line;
    return line.teamId == heard.teamId && line.type == heard.type && line.userId == heard.userId &&
           line.message == heard.context;
  });
  // An id that is already in lines_ has been counted before. Callers must therefore call this
  // before they store the heard line.
  if (said != said_.end() && std::ranges::count(lines_, heard._id, &ChatMessage::UId) == 0)
    said->lock()->isHeard = true;
}

// Leaves lines_ alone; the line disappears when HearDeletion gets the server's word.
Task<bool> TeamTalk::Delete(std::string teamId, std::string chatId) {
  return server_.Say("deleteChat", DeleteChatRequestData{teamId, chatId});
}

void TeamTalk::SayAsSystem(ChatSubType subType, const std::string& words) {
  Tell("chat", ChatRequestData{me_.TeamId, ChatCodes::System, CodeOf(subType), me_.UId, me_.Name, words});
}

void TeamTalk::SayKicked(const std::string& userId) { Tell("kick", TeamUserRequestData{me_.TeamId, userId}); }

// ---- lives ----

const ChatMessage* TeamTalk::FindHeartRequest(const std::string& userId) const {
  const auto found = std::ranges::find_if(
      lines_, [&](const ChatMessage& line) { return line.Type == ChatType::HeartRequest && line.SenderId == userId; });
  return found == lines_.end() ? nullptr : &*found;
}

void TeamTalk::DeleteHeartRequest(const std::string& userId) {
  if (const ChatMessage* request = FindHeartRequest(userId)) Delete(me_.TeamId, request->UId).Forget();
}

void TeamTalk::AskForHearts() {
  const double now = World::Current().clock.Real();
  if (now < nextHeartCheck_) return;
  // Set whether or not the question gets through: asked at 1000, it is not asked again before
  // 4600.
  nextHeartCheck_ = now + 3600;
  Tell("checkHeartMessage", SendInfo{me_.UId});
}

Task<bool> TeamTalk::RequestHeart(std::string words) {
  // FindHeartRequest and HearHeartCount take a sender's first request, so an old one left standing
  // would hide the new one.
  DeleteHeartRequest(me_.UId);
  return Say({me_.TeamId, ChatCodes::HeartRequest, "", me_.UId, me_.Name, std::move(words)});
}

// That it has enough and is gone counts as well.
bool TeamTalk::HasHelped(const std::string& heartRequestId) const {
  const auto request = std::ranges::find(lines_, heartRequestId, &ChatMessage::UId);
  return request == lines_.end() || std::ranges::count(request->HeartSenderIdList, me_.UId) > 0;
}

// Each help waits for its own confirmation: the player's id at that request, or the end of a request that has enough.
// Without one it counts, and the history tells whether it is to be given again.
Task<bool> TeamTalk::SendHeart(ChatMessage heartRequest) {
  // A copy, since SpeakAs may change me_ while this waits.
  const User me = me_;
  if (!co_await server_.Say("sendHeart", HeartSendData{me.TeamId, heartRequest.SenderId, me.UId, me.Name}))
    co_return false;
  if (co_await UntilOrTimeout([this, id = heartRequest.UId] { return HasHelped(id); }, 2)) co_return true;
  TSNLogger::LogWarning("TeamDBController :: SendHeartAsync : TimeoutException");
  unsureHelps_.insert(heartRequest.UId);
  // Stands in for the missing confirmation, so that the request shows the player's help at once.
  HearHeartCount({me.TeamId, heartRequest.SenderId, me.UId});
  // With the room forgotten, EnterRooms enters it anew and asks for the history, which leads to
  // RepeatLostHelps. Otherwise it would skip the room.
  rooms_.erase(me.TeamId);
  EnterRooms();
  co_return true;
}

void TeamTalk::RepeatLostHelps() {
  std::erase_if(unsureHelps_, [this](const std::string& id) { return HasHelped(id); });
  // A copy, because HearHeartCount may erase from lines_. The ids stay in unsureHelps_ until a
  // later history confirms them.
  for (const ChatMessage& request : std::vector(lines_)) {
    if (!unsureHelps_.contains(request.UId)) continue;
    Tell("sendHeart", HeartSendData{me_.TeamId, request.SenderId, me_.UId, me_.Name});
    HearHeartCount({me_.TeamId, request.SenderId, me_.UId});
  }
}

// ---- those who want to join ----

// Set once the team has heard of it. It stays, or each start would ask again.
std::string TeamTalk::KeyOfRequest(const std::string& teamId) const {
  return "TSNCorlet_HeardJoinRequest/" + me_.UId + "/" + teamId;
}

void TeamTalk::SayJoinRequests(const std::string& words) {
  if (!IsConnected()) return;
  for (const std::string& team : pendingTeams_)
    if (!engine::Preferences::Has(KeyOfRequest(team)) && toldTeams_.insert(team).second)
      Tell("chat", ChatRequestData{team, ChatCodes::JoinRequest, "", me_.UId, me_.Name, words});
}

void TeamTalk::ForgetJoinRequest(const std::string& teamId) {
  // Both marks must go: the stored one silences SayJoinRequests across starts, the other for the
  // rest of this connection.
  engine::Preferences::Delete(KeyOfRequest(teamId));
  toldTeams_.erase(teamId);
}

void TeamTalk::AnswerJoinRequest(const ChatMessage& joinRequest, bool isAccepted) {
  Tell("joinPrivateTeamResult", JoinPrivateTeamResultRequest{me_.TeamId, isAccepted, joinRequest.SenderId});
  for (const ChatMessage& line : lines_)
    if (line.Type == ChatType::JoinRequest && line.SenderId == joinRequest.SenderId)
      Delete(me_.TeamId, line.UId).Forget();
}

// ---- what is heard ----

// An event, and who hears its record.
struct TeamTalk::Ear {
  std::string_view event;
  // A plain function pointer, so that the table in Hear can be constexpr.
  void (*hear)(TeamTalk& talk, const engine::Json& record);

  // Record is deduced from the handler's parameter, so a new event needs only its handler and a
  // row in the table.
  template <class Record>
  static void Read(TeamTalk& talk, const engine::Json& json, void (TeamTalk::*hear)(const Record&)) {
    Record record{};
    engine::FromJson(json, record, {.skipBad = true});
    (talk.*hear)(record);
  }
  template <auto method>
  static void On(TeamTalk& talk, const engine::Json& json) {
    Read(talk, json, method);
  }
};

void TeamTalk::Hear(const std::string& event, const engine::Json& record) {
  static constexpr Ear ears[] = {
      {"chat", Ear::On<&TeamTalk::HearLine>},           {"chatlog", Ear::On<&TeamTalk::HearHistory>},
      {"deleteChat", Ear::On<&TeamTalk::HearDeletion>}, {"kick", Ear::On<&TeamTalk::HearKick>},
      {"heartReceive", Ear::On<&TeamTalk::HearHeart>},  {"heartMessage", Ear::On<&TeamTalk::HearHearts>},
      {"receiveGift", Ear::On<&TeamTalk::HearGift>},    {"raiseHeartCount", Ear::On<&TeamTalk::HearHeartCount>},
  };
  // An event without a row is ignored, and its record is never read.
  for (const Ear& ear : ears)
    if (ear.event == event) ear.hear(*this, record);
}

void TeamTalk::HearLine(const ChatLogData& line) {
  const bool isOfSystem = line.type == ChatCodes::System, isOfPlayer = line.userId == me_.UId;
  // Comes before the filter below, because the echo names the team that was asked, not the
  // player's own.
  if (isOfPlayer && line.type == ChatCodes::JoinRequest) engine::Preferences::SetInt(KeyOfRequest(line.teamId), 1);
  // Somebody has let the player in.
  if (me_.TeamId.empty() && isOfPlayer && isOfSystem) OnTeamChanged();
  if (me_.TeamId.empty() || line.teamId != me_.TeamId || line._id.empty()) return;
  ChatMessage message = ToMessage(line);
  if (message.Type == ChatType::Normal && !IsForPlayer()) return;
  if (isOfSystem && !isOfPlayer) OnTeamChanged();
  // Before the line is stored, or Recognise would take its id for an old one.
  Recognise(line);
  // An id that comes again replaces its line in place, so each id stands once and keeps its
  // position.
  const auto known = std::ranges::find(lines_, message.UId, &ChatMessage::UId);
  if (known == lines_.end())
    lines_.push_back(std::move(message));
  else
    *known = std::move(message);
  OnLinesChanged();
}

void TeamTalk::HearHistory(const std::vector<ChatLogData>& lines) {
  // The first one holds equal lines of yesterday, too.
  const bool isFirst = !std::exchange(hasHistory_, true);
  // Twice the waiting time: a first history heard at 12:00:00 counts only lines from 11:59:40 on.
  const engine::Date since = isFirst ? ServerTime::Now().AddSeconds(-2 * secondsToHear) : engine::Date();
  // Still compares with the old lines_, so it has to run before they are replaced.
  for (const ChatLogData& line : lines)
    if (line.createdAt >= since) Recognise(line);
  lines_ = ToHistory(lines, me_.TeamId);
  if (!IsForPlayer())
    std::erase_if(lines_, [](const ChatMessage& message) { return message.Type == ChatType::Normal; });
  // Needs the new lines_: the assumed helps went with the old ones, and what the server knows
  // decides which to repeat.
  RepeatLostHelps();
  OnLinesChanged();
}

void TeamTalk::HearDeletion(const DeleteChatResponseData& deletion) {
  // Whoever waits hears only of his own request: somebody has answered it.
  if (me_.TeamId.empty()) OnTeamChanged();
  if (std::erase_if(lines_, [&](const ChatMessage& message) { return message.UId == deletion.chatId; }) > 0)
    OnLinesChanged();
}

void TeamTalk::HearGift(const GiftResponseData& gift) {
  const auto line = std::ranges::find(lines_, gift.chatId, &ChatMessage::UId);
  if (!gift.success || line == lines_.end()) return;
  line->CanReceiveReward = false;
  OnLinesChanged();
}

void TeamTalk::HearKick(const KickData& kick) {
  if (kick.userId == me_.UId) OnTeamChanged();
}

void TeamTalk::HearHeart(const HeartReceivedData& heart) {
  if (!me_.TeamId.empty() && !heart.userName.empty()) takeHeart_({.SenderName = heart.userName});
}

// Lives that have waited at the server. It lists them until it hears that they have come, and may not hear it: whoever
// takes them knows each by its id.
void TeamTalk::HearHearts(const Rows<HeartData>& hearts) {
  // Somebody else may just have signed in: they come to their owner's mailbox, later.
  if (hearts.empty() || !VantorHelper::IsMine(me_.UId)) return;
  engine::Preferences::Scope save;
  for (const HeartData& heart : hearts) takeHeart_({heart._id, heart.userId, heart.senderName});
  // The receipt waits until End() says yes; without it the server goes on listing these lives.
  if (save.End()) Tell("heartMessageReceive", SendInfo{me_.UId});
}

void TeamTalk::HearHeartCount(const RaiseHeartCountReceivedData& count) {
  // The record names who asked, not which request, so the sender's first one is taken.
  const auto request = std::ranges::find_if(lines_, [&](const ChatMessage& message) {
    return message.Type == ChatType::HeartRequest && message.SenderId == count.requestUserId;
  });
  if (request == lines_.end()) return;
  std::vector<std::string>& senders = request->HeartSenderIdList;
  // Counts a giver once, though SendHeart may have added him before the server's word arrives.
  if (std::ranges::count(senders, count.senderUserId) == 0) senders.push_back(count.senderUserId);
  // With four givers, a fifth makes 5 and removes the request; HasHelped then says yes for it.
  // senders is dangling after this.
  if (senders.size() >= mostHearts) lines_.erase(request);
  OnLinesChanged();
}
