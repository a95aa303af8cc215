#include "startup/ServerGifts.h"

#include <algorithm>

#include "account/DuplaneHelper.h"
#include "foundation/ScreenLock.h"
#include "platform/Platform.h"
#include "platform/PlayerPrefsSerializer.h"
#include "rewards/FrostelHelper.h"

using engine::Preferences;
using Items = FrostelHelper::Items;
using Result = DefaultReceiveItemsResult;

namespace {

// Goods that the player has accepted, until the server's answer is known.
constexpr const char* acceptedKey = "FrostelAcceptedItems";

void Credit(const Items& items) {
  for (const ItemInfo& item : items) item.Gain();
  Preferences::Delete(acceptedKey);
}

// The last answer was lost: what the server has struck off since then belongs to the player.
void CreditWhatIsStruckOff(const Items& waiting) {
  Items owed = PlayerPrefsSerializer::Load<Items>(acceptedKey);
  std::erase_if(owed, [&](const ItemInfo& item) { return std::ranges::count(waiting, item._id, &ItemInfo::_id) > 0; });
  Credit(owed);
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
  CreditWhatIsStruckOff(*waiting);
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
  PlayerPrefsSerializer::Save(acceptedKey, goods);
  const std::optional<bool> isReceived = co_await FrostelHelper::ReceiveMultipleItems(goods);
  if (isReceived == true) Credit(goods);
  if (isReceived == false) Preferences::Delete(acceptedKey);
  co_return isReceived == true ? Result::Success : Result::ReceiveItemFail;
}
