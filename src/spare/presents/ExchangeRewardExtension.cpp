/*
 * Fetches the rewards that wait for the player and hands each one out, at once or as a letter that
 * does it when taken. Both ways go through Take: it gives Collect the goods together with Start,
 * which requests the beginning, and requests the end after a yes. CheckRewards fills rewardInfos,
 * and CheckAndConsumeReward empties it.
 */
#include "spare/presents/ExchangeRewardExtension.h"

#include <algorithm>

#include "account/VantorHelper.h"
#include "presents/Letters.h"
#include "ui/screens/SceneUIManager.h"

using Reward = ExchangeRewardManager::Reward;

static const Claims rewards("exchange", Where::StudioGift);

static std::string Player() { return VantorHelper::UserId().value_or(""); }

static Goods GoodsOf(const Reward& reward) {
  Goods goods;
  for (const auto& [id, count] : reward.items) goods.emplace_back(id, count);
  return goods;
}

static Task<Answer> Start(std::string uid) {
  co_return Answer{co_await ExchangeRewardManager::Instance().RequestStartConsumeReward(Player(), uid) ? Said::Yes
                                                                                                       : Said::Nothing};
}

static Task<Answer> Take(Reward reward) {
  const Answer answer =
      co_await rewards.Collect({{reward.uid, GoodsOf(reward)}}, [uid = reward.uid] { return Start(uid); });
  if (answer.said == Said::Yes)
    co_await ExchangeRewardManager::Instance().RequestEndConsumeReward(Player(), reward.uid);
  co_return answer;
}

Task<> ExchangeRewardExtension::CheckRewards() {
  if (ExchangeRewardManager::Instance().appName.empty()) co_return;
  // If the request gives nothing, the earlier list stays.
  if (auto waiting = co_await ExchangeRewardManager::Instance().RequestCheckRewards(Player()))
    rewardInfos = std::move(*waiting);
}

Task<> ExchangeRewardExtension::CheckAndConsumeReward() {
  if (!SceneUIManager::Instance()->GetUIBase("OutgameMain")) co_return;
  // The list is emptied before the first wait, so that a second call in the meantime doesn't hand
  // out the same rewards.
  for (const Reward& reward : std::exchange(rewardInfos, {})) {
    if (reward.withoutPopup)
      co_await Take(reward);
    else
      Letters::Instance().HandIn(
          {.title = reward.title, .words = reward.message, .goods = GoodsOf(reward), .take = [reward] {
             return Take(reward);
           }});
  }
}
