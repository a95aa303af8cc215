/*
 * Keeps the chat connection and turns its packets into events. SpeakFor opens a link for a user,
 * and Listen, called once a frame, reads what has come and passes packets to Hear. When the server
 * asks who is there, Hear answers with the user id and marks the line as known; only then do the
 * texts waiting in SayInTurn go out, one after another.
 */
#include "team/TSNChatServerConnector.h"

#include <algorithm>

#include "foundation/TSNLogger.h"
#include "net/ConfigManager.h"
#include "net/ServiceAddress.h"
#include "team/ChatMessages.h"

namespace {

struct ChatConfig {
  std::string chatUrl;
  int timeOutSec = 3;
};
BOOST_DESCRIBE_STRUCT(ChatConfig, (), (chatUrl, timeOutSec))

ChatConfig Config() { return ConfigManager::GetConfig<ChatConfig>("corlet").value_or(ChatConfig{}); }

}  // namespace

TSNChatServerConnector::TSNChatServerConnector(std::function<void(const std::string&, const engine::Json&)> hear)
    : hear_(std::move(hear)) {}

// Serves both as the limit for the link and as the longest wait of a text for its turn.
float TSNChatServerConnector::Patience() { return static_cast<float>(Config().timeOutSec); }

void TSNChatServerConnector::SpeakFor(const std::string& userId) {
  // The same user keeps the running link, so repeated calls cost no new connection.
  if (userId == userId_) return;
  userId_ = userId;
  // The link goes first, so whoever hears OnDisconnected from Lose finds no link to speak on.
  link_.reset();
  Lose();
  const std::string address = JoinAddress(Config().chatUrl, "socket/");
  if (!userId.empty() && !address.empty()) link_ = std::make_unique<engine::Link>(address, Patience());
}

// Half-read packets belong to the old connection, so the parser starts afresh. OnDisconnected is
// raised only if the server knew the player, and the flag is already down when it is heard.
void TSNChatServerConnector::Lose() {
  parser_ = {};
  if (std::exchange(isKnown_, false)) OnDisconnected();
}

// ---- what is heard ----

void TSNChatServerConnector::Listen() {
  if (!link_) return;
  for (engine::Link::Heard& heard : link_->Listen()) {
    using enum engine::Link::Heard::Kind;
    std::optional<SocketPacket> packet;
    // An open link is not enough to talk: the Connect packet must go out first, and the line
    // counts as known only after "requestInfo".
    if (heard.kind == Opened) link_->Say(JsonPacketParser::Write({.type = SocketPacket::Type::Connect}));
    if (heard.kind == Lost) Lose();
    if (heard.kind == Text) packet = parser_.Read(heard.content);
    if (heard.kind == Bytes) packet = parser_.ReadBytes(std::move(heard.content));
    if (packet && packet->space == "/") Hear(*packet);
    if (!link_) return;  // somebody has hung up
  }
}

void TSNChatServerConnector::Hear(const SocketPacket& packet) try {
  if (packet.type == SocketPacket::Type::ConnectError) TSNLogger::LogWarning("The chat server refuses to talk");
  if (packet.name == "requestInfo") {
    // The id goes straight to the link, before isKnown_ lets any waiting text have its turn.
    // OnConnected comes last, so its listeners may already speak.
    SayFirst("responseInfo", SendInfo{userId_});
    isKnown_ = true;
    OnConnected();
  } else if (!packet.name.empty() && !packet.arguments.empty()) {
    // Only the first argument is passed on; an event without one is dropped.
    hear_(packet.name, packet.arguments[0]);
  }
}
FAILS_WITH()

// ---- what is said ----

std::string TSNChatServerConnector::Write(std::string event, engine::Json record) {
  return JsonPacketParser::Write(SocketPacket::Event(std::move(event), std::move(record)));
}

Task<bool> TSNChatServerConnector::SayInTurn(std::string text) {
  if (!link_) co_return false;
  // Each text draws a number and may go when the line is known and its number is in front. If 4
  // and 5 wait, 4 is said and taken out, and then 5 is in front.
  const int mine = ++lastWaiting_;
  waiting_.push_back(mine);
  const auto isMyTurn = [this, mine] { return isKnown_ && waiting_.front() == mine; };
  const bool isSaid = isMyTurn() || co_await UntilOrTimeout(isMyTurn, Patience());
  // The number goes whether or not the text was said; one left behind after a timeout would block
  // all later ones.
  std::erase(waiting_, mine);
  // The link is looked at again because it may have been dropped during the wait.
  if (isSaid && link_) link_->Say(std::move(text));
  co_return (isSaid && link_);
}
