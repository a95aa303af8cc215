/*
 * Fetches the rewards granted to a player and reports the two steps of taking one. A caller lists
 * them with RequestCheckRewards, then passes a reward's uid to the start request and afterwards to
 * the end request. The class remembers nothing between these calls, so their order is up to the
 * caller. Each request first checks that an app name is set. Reward::Read builds the same type
 * from a database record without asking the server.
 */
#include "spare/servers/ExchangeRewardManager.h"

#include "engine/data/Text.h"
#include "foundation/TSNLogger.h"
#include "net/GameServer.h"
#include "net/ServiceAddress.h"
#include "spare/servers/ExchangeReward.fbs.h"
#include "spare/servers/TextOf.h"

using flatbuffers::FlatBufferBuilder;

static std::string Address(const std::string& operation) {
  return ServiceAddress("FunctionGatewayUrl", "exchangeReward_v2/" + operation);
}

namespace {

// As the database has it.
struct StoredReward {
  // Differs from Reward, whose default is false: a record that says nothing about a popup gets
  // none.
  bool without_popup = true;
  std::string title, msg, reason;
  std::vector<std::pair<std::string, int>> items;
};
BOOST_DESCRIBE_STRUCT(StoredReward, (), (without_popup, title, msg, reason, items))

}  // namespace

ExchangeRewardManager::Reward ExchangeRewardManager::Reward::Read(const std::string& uid, const engine::Json& record) {
  StoredReward stored;
  engine::FromJson(record, stored, {.skipBad = true});
  // The fields are filled by position, and several neighbours are strings, so a swapped pair would
  // still compile. The message may hold a backslash and an n as two characters; they become one
  // real line break.
  Reward reward{uid, stored.without_popup, stored.title, engine::Replaced(stored.msg, "\\n", "\n"), stored.reason, {}};
  for (const auto& [id, count] : stored.items) reward.items.push_back({id, count});
  return reward;
}

// A name of nothing but spaces counts as unset. The request then ends without reaching the server,
// and its result looks to the caller like a missing answer.
bool ExchangeRewardManager::CanAsk() const {
  if (!engine::Trimmed(appName).empty()) return true;
  TSNLogger::LogError("Set Exchange reward appName before use");
  return false;
}

Task<std::optional<std::vector<ExchangeRewardManager::Reward>>> ExchangeRewardManager::RequestCheckRewards(
    std::string userId) {
  if (!CanAsk()) co_return std::nullopt;
  FlatBufferBuilder builder;
  const auto request =
      exchangeReward::CreateCheckRewardsReqDirect(builder, appName.c_str(), testDBName.c_str(), userId.c_str());
  const auto reply =
      co_await GameServer::Ask<exchangeReward::CheckRewardsResp>(Address("checkRewards"), builder, request);
  // No answer gives nullopt, while an answer without rewards gives an empty list; callers can tell
  // the two apart.
  if (!reply) co_return std::nullopt;
  std::vector<Reward> rewards;
  if (reply->rewards())
    for (const auto* row : *reply->rewards()) {
      // The reference holds only until the next emplace_back, which may move the vector's
      // contents, so the items are added within the same round.
      Reward& reward = rewards.emplace_back(Reward{TextOf(row->uid()),
                                                   row->without_popup(),
                                                   TextOf(row->title()),
                                                   TextOf(row->message()),
                                                   TextOf(row->reason()),
                                                   {}});
      if (row->items())
        for (const auto* item : *row->items()) reward.items.push_back({TextOf(item->item_id()), item->count()});
    }
  co_return rewards;
}

Task<bool> ExchangeRewardManager::RequestStartConsumeReward(std::string userId, std::string rewardUId) {
  if (!CanAsk()) co_return false;
  FlatBufferBuilder builder;
  const auto request = exchangeReward::CreateStartConsumeRewardReqDirect(builder, appName.c_str(), testDBName.c_str(),
                                                                         userId.c_str(), rewardUId.c_str());
  // True means that an answer came; what it says is not looked at.
  co_return bool(co_await GameServer::Ask<exchangeReward::StartConsumeRewardResp>(Address("startConsumeReward"),
                                                                                  builder, request));
}

// Takes the same two ids as the start request, and again true stands for an answer and not for its
// content.
Task<bool> ExchangeRewardManager::RequestEndConsumeReward(std::string userId, std::string rewardUId) {
  if (!CanAsk()) co_return false;
  FlatBufferBuilder builder;
  const auto request = exchangeReward::CreateEndConsumeRewardReqDirect(builder, appName.c_str(), testDBName.c_str(),
                                                                       userId.c_str(), rewardUId.c_str());
  co_return bool(
      co_await GameServer::Ask<exchangeReward::EndConsumeRewardResp>(Address("endConsumeReward"), builder, request));
}
