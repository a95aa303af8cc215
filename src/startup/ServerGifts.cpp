#include "startup/ServerGifts.h"

#include <algorithm>

#include "account/DuplaneHelper.h"
#include "foundation/ScreenLock.h"
#include "platform/Platform.h"
#include "platform/PlayerPrefsSerializer.h"
#include "rewards/Claims.h"
#include "rewards/FrostelHelper.h"

using Items = FrostelHelper::Items;
using Result = DefaultReceiveItemsResult;

namespace {

const Claims gifts("gifts", Where::StudioGift);

std::vector<Claim> ClaimsOf(const Items& items) {
  std::vector<Claim> claims;
  for (const ItemInfo& item : items) claims.push_back({item._id, item.Contents()});
  return claims;
}

Task<Answer> Receive(Items items) {
  const std::optional<bool> isReceived = co_await FrostelHelper::ReceiveMultipleItems(std::move(items));
  co_return Answer{!isReceived ? Said::Nothing : *isReceived ? Said::Yes : Said::No};
}

// What the player accepted with a version that noted it elsewhere.
void TakeOverNotes() {
  constexpr const char* key = "FrostelAcceptedItems";
  gifts.TakeOver(ClaimsOf(PlayerPrefsSerializer::Load<Items>(key)));
  engine::Preferences::Delete(key);
}

Task<bool> IsAccepted(Items items) {
  const Signal<bool> answer;
  Platform::SystemAlert(FrostelHelper::GetTitle(items), FrostelHelper::GetDescription(items), "OK", "",
                        [answer](bool isPositive) { answer.Give(isPositive); });
  co_await answer.Given();
  co_return answer.Value();
}

// The progress comes first, so that presents are added to the copy that counts.
Task<> LookForGifts(LoginResult result, LoginBridge::TYPE type) {
  if (result != LoginResult::Success) co_return;
  co_await Until(Platform::IsInitialized);
  const SyncResult sync = co_await DuplaneHelper::SyncWithInitLoginResult(result, type);
  // Whoever has just chosen a copy learns why nothing came of it.
  if (sync == SyncResult::ServiceUnavailable && DuplaneHelper::HasAskedPlayer())
    co_await VantorHelper::ShowServiceUnavailableAlert();
  co_await ShowCustomReceiveItemsPopup();
}

}  // namespace

void WatchForServerGifts() {
  TakeOverNotes();
  VantorHelper::OnBeforeInit().Add([] {
    DuplaneHelper::SetTargetKey({{{"usergamedata", {"levelClearCount"}}, {"userwalletdata", {"lumicoin"}}}});
  });
  VantorHelper::OnCompleteInit().Add(
      [](LoginResult result, LoginBridge::TYPE type) { LookForGifts(result, type).Forget(); });
}

Task<Result> ShowCustomReceiveItemsPopup() {
  if (!co_await VantorHelper::WaitReady()) co_return Result::LoadItemFail;
  const std::optional<Items> waiting = co_await FrostelHelper::LoadItems();
  if (!waiting) co_return Result::LoadItemFail;
  gifts.Settle([&](const Claim& gift) {
    return Answer{std::ranges::count(*waiting, gift.id, &ItemInfo::_id) > 0 ? Said::Nothing : Said::TakenBefore};
  });
  if (waiting->empty()) co_return Result::Empty;

  Items goods;
  for (const ItemInfo& item : *waiting)
    if (!item.IsNotice())
      goods.push_back(item);
    else if (co_await IsAccepted({item}))
      co_await FrostelHelper::ReceiveMultipleItems({item});
  if (goods.empty()) co_return Result::Success;
  if (!co_await IsAccepted(goods)) co_return Result::UserCancelled;

  const ScreenMultiLock lock(true);
  const Answer answer = co_await gifts.Collect(ClaimsOf(goods), [goods] { return Receive(goods); });
  co_return answer.said == Said::Yes ? Result::Success : Result::ReceiveItemFail;
}
