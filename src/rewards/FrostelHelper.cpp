#include "rewards/FrostelHelper.h"

#include <fmt/format.h>

#include <algorithm>

#include "account/TSBSBackend.h"
#include "account/VantorHelper.h"
#include "foundation/TSNLogger.h"
#include "net/ConfigManager.h"
#include "net/ServiceAddress.h"
#include "rewards/PiggyBankEventSystem.h"
#include "utilities/Collections.h"
#include "wallet/MercanScriptable.h"
#include "wallet/Wallet.h"

namespace {

struct FrostelConfig {
  std::string url;
};
BOOST_DESCRIBE_STRUCT(FrostelConfig, (), (url))

// An operation that the account's server knows.
template <class Reply>
Task<vantor::Result<Reply>> Call(std::string operation, std::string body) {
  const std::string root = ConfigManager::GetConfig<FrostelConfig>("frostel").value_or(FrostelConfig{}).url;
  co_return co_await vantor::TSBSBackend::CallRestApi<Reply>(JoinAddress(root, operation), std::move(body));
}

}  // namespace

void ItemInfo::Gain() const {
  constexpr const char* where = "frostel";
  if (itemId == "piggybank") return PiggyBankEventSystem::GainPiggyBankCoin(itemCount);
  if (type == "inventory") return Wallet::Gain(itemId, itemCount, where);
  const ShopItem* product = type == "shop" ? MercanScriptable::Instance().GetShopItemByID(itemId) : nullptr;
  if (!product) return TSNLogger::LogWarning(fmt::format("a gift of no known kind: {} {}", type, itemId));
  for (int i = 0; i < itemCount; ++i) Wallet::Gain(*product, where);
}

Task<std::optional<FrostelHelper::Items>> FrostelHelper::LoadItems() {
  if (!VantorHelper::IsReady()) co_return std::nullopt;
  auto answer = co_await Call<LoadItemsResult>("/LoadItems", "");
  if (answer.HasError()) co_return std::nullopt;
  co_return std::move(answer.data.items);
}

Task<std::optional<bool>> FrostelHelper::ReceiveMultipleItems(Items items) {
  if (!VantorHelper::IsReady()) co_return false;
  ReceiveMultipleItemsParam param;
  for (ItemInfo& item : items) param.itemIds.push_back(std::move(item._id));
  const auto answer = co_await Call<TSBSResponse>("/ReceiveMultipleItems", engine::ToJsonText(param));
  if (answer.HasError() && answer.error != vantor::ErrorCode::ServerError) co_return std::nullopt;
  co_return !answer.HasError();
}

// ---- words ----

std::string FrostelHelper::GetTitle(const Items& items) {
  const std::string& title = items.at(0).inGameNotiTitle;
  return title.empty() ? "Received Items" : title;
}

std::string FrostelHelper::GetDescription(const Items& items) {
  const auto message = std::ranges::find_if_not(items, &std::string::empty, &ItemInfo::inGameNotiMsg);
  std::vector<std::string> lines;
  if (message != items.end()) lines.push_back(message->inGameNotiMsg);
  for (const ItemInfo& item : items)
    if (!item.IsNotice()) lines.push_back(fmt::format("- [{}] {} : {}", item.type, item.itemName, item.itemCount));
  return utility::Join(lines, '\n');
}
