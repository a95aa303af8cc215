/*
 * Carries one round from the server's list to the receipt: what the game can give is picked out,
 * one alert asks the player, and the claims go back through `gifts`. The screen stays locked from
 * before the wait for the account until the coroutine ends. Nothing is claimed before the player
 * agrees, and an early return names the step that stopped the round.
 */
#include "spare/presents/ReceivedItems.h"

#include <fmt/format.h>

#include "account/AccountStart.h"
#include "account/JsonService.h"
#include "foundation/ScreenLock.h"
#include "platform/Platform.h"
#include "presents/FrostelRecords.h"
#include "presents/StudioGoods.h"
#include "rewards/Claims.h"

using Result = DefaultReceiveItemsResult;

static constexpr JsonService server{.section = "frostel", .yes = JsonService::Yes::AnythingButFailure};
static const Claims gifts("gifts", Where::StudioGift);

// Needs at least one item: the first one's title and message head the alert for the whole list.
static Task<bool> IsAccepted(std::vector<ItemInfo> items) {
  const ItemInfo& first = items.front();
  std::string words = first.inGameNotiMsg.empty() ? "" : first.inGameNotiMsg + "\n";
  for (const ItemInfo& item : items) words += fmt::format("- [{}] {} : {}\n", item.type, item.itemName, item.itemCount);
  const Signal<bool> answer;
  Platform::SystemAlert(first.inGameNotiTitle.empty() ? "Received Items" : first.inGameNotiTitle, words, "OK", "",
                        [answer](bool isPositive) { answer.Give(isPositive); });
  co_await answer.Given();
  co_return answer.Value();
}

// Keeps a refusal apart from a failed exchange: Said::No is the server's own answer, while
// Said::Nothing leaves the outcome unknown.
static Task<Answer> Receive(ReceiveMultipleItemsParam ids) {
  const Reply<TSBSResponse> reply = co_await server.Ask<TSBSResponse>("/ReceiveMultipleItems", ids);
  co_return Answer{reply ? Said::Yes : reply.IsRefusal() ? Said::No : Said::Nothing};
}

Task<Result> ShowDefaultReceiveItemsPopup() {
  const ScreenMultiLock lock(true);
  co_await AccountStart::Over();
  const Reply<LoadItemsResult> waiting = co_await server.Ask<LoadItemsResult>("/LoadItems");
  if (!waiting) co_return Result::LoadItemFail;
  ReceiveMultipleItemsParam ids;
  std::vector<Claim> claims;
  std::vector<ItemInfo> shown;
  for (const ItemInfo& item : waiting->items) {
    const Goods goods = item.IsNotice() ? Goods() : StudioGoods(item.type, item.itemId, item.itemCount);
    // Goods that come out empty keep an item out of the ids as well, so it is neither shown nor
    // requested. A notice has no goods by nature and stays.
    if (goods.empty() && !item.IsNotice()) continue;
    ids.itemIds.push_back(item._id);
    claims.push_back({item._id, goods});
    shown.push_back(item);
  }
  if (shown.empty()) co_return Result::Empty;
  if (!co_await IsAccepted(shown)) co_return Result::UserCancelled;
  // The ids and the claims grew in step, so each id that is sent has its claim.
  const Answer answer = co_await gifts.Collect(claims, [ids] { return Receive(ids); });
  co_return answer.said == Said::Yes ? Result::Success : Result::ReceiveItemFail;
}

Task<> HandleFrosteleRewards() {
  const ScreenMultiLock lock(true);
  co_await UntilOrTimeout([] { return Platform::IsInitialized(); }, 15);
  co_await ShowDefaultReceiveItemsPopup();
}
