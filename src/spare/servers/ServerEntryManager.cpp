/*
 * Wraps a feature's bytes in a common envelope, sends it, and spreads what comes back. The states
 * in a reply reach their listeners before Send returns, so a caller that resumes already finds
 * them applied.
 */
#include "spare/servers/ServerEntryManager.h"

#include "net/GameServer.h"
#include "spare/servers/ServerEntry.fbs.h"

using Answer = ServerEntryManager::Answer;
using Bytes = ServerEntryManager::Bytes;

Answer Answer::Failure() { return {WebRequestError::Network("the request failed")}; }

int ServerEntryManager::AddStateChangedListener(std::string stateKey, std::function<void(const Bytes&)> listener) {
  listeners_.emplace(++lastListener_, std::pair(std::move(stateKey), std::move(listener)));
  return lastListener_;
}

// A listener may join or leave meanwhile.
void ServerEntryManager::Tell(const std::string& key, const Bytes& state) {
  // Walks a copy, so listeners may change the real map. One removed on the way is skipped by the
  // second lookup, and one added waits for the next state; numbers only grow, so a removed one is
  // not mistaken for a newcomer.
  for (const auto& [number, listener] : std::map(listeners_))
    if (listener.first == key && listeners_.contains(number) && listener.second) listener.second(state);
}

static Bytes Copy(const flatbuffers::Vector<std::uint8_t>* bytes) {
  return bytes ? Bytes(bytes->begin(), bytes->end()) : Bytes();
}

Task<Answer> ServerEntryManager::Send(std::string api, Bytes data, std::function<void(const Answer&)> preCallback) {
  flatbuffers::FlatBufferBuilder builder;
  const auto request = serverEntry::CreateEntryReqDirect(builder, testDBName.c_str(), api.c_str(), &data);
  const auto reply = co_await GameServer::Ask<serverEntry::EntryResp>(url, builder, request);
  Answer answer{reply.error};
  if (reply) {
    answer.code = reply->error();
    if (reply->data()) answer.data = Copy(reply->data());
    if (answer.code != 0) onError(answer.code);
    onTimeDiff(reply->time_diff());
  }
  if (preCallback) preCallback(answer);
  // Without a reply the code is still -1 and is told after preCallback; a code from the server is
  // told before it.
  if (!reply) onError(answer.code);
  if (reply && reply->states())
    for (const auto* state : *reply->states())
      if (state->key()) Tell(state->key()->str(), Copy(state->state()));
  co_return answer;
}
