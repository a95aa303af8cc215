/*
 * Moves goods in and out of the player's possession and reports the wallet's changes to the game's
 * log. Earn and Spend both hand goods out through Give, which sorts them by id. Spend checks the
 * whole price before it changes anything, and one transaction id ties the events of gain and
 * payment together.
 */
#include "rewards/EarnAndSpend.h"

#include <algorithm>

#include "album/CollectionManager.h"
#include "engine/data/Text.h"
#include "gamelog/LogHelper.h"
#include "piggybank/PiggyBankEventSystem.h"
#include "wallet/Items.h"
#include "wallet/Wallet.h"

using Status = LogHelperDataSource::Status;

// Those of one sale share a transaction.
static void Tell(const std::string& transaction, Status status, const Occasion& where, const std::string& id,
                 int count) {
  if (where.event)
    LogHelper::CustomMercanLog(transaction, status, *where.event, id, static_cast<float>(count), where.number);
}

static void Give(const std::string& transaction, const Occasion& where, const Goods& goods) {
  CollectionManager& album = CollectionManager::Instance();
  for (const auto& [id, count] : goods) {
    if (Item::IsPiece(id)) {
      // What follows the prefix is the friend's key, which the album turns into its own index.
      const int key = engine::ParseInt(id.substr(std::string_view(Item::PieceOf).size())).value();
      album.AddCollectionPiece(album.GetCollectionIndexByKey(key), count);
    } else if (id == Item::PiggyBankCoins) {
      PiggyBankEventSystem::GainPiggyBankCoin(count);
    } else {
      // Only this branch tells the log; pieces and piggy bank coins cause no event here.
      Wallet::Gain(id, count, where.name);
      Tell(transaction, where.earned, where, id, count);
    }
  }
}

static bool Has(const Goods::value_type& goods) {
  const InventoryItem* item = Wallet::Get(goods.first);
  // An infinite item covers a price of whatever size; otherwise a count equal to the price is
  // enough.
  return item && (item->IsInfinite() || item->count >= goods.second);
}

void Earn(const Occasion& where, const Goods& goods) { Give(LogHelper::GetTransactionId(), where, goods); }

bool Spend(const Occasion& where, const Goods& price, const Goods& bought, std::string transaction) {
  // This must stay ahead of Give and Use, so that a refusal leaves everything as it was. An empty
  // price passes.
  if (!std::ranges::all_of(price, Has)) return false;
  if (transaction.empty()) transaction = LogHelper::GetTransactionId();
  Give(transaction, where, bought);
  for (const auto& [id, count] : price) {
    Wallet::Use(id, count, where.name);
    Tell(transaction, Status::Use, where, id, count);
  }
  return true;
}
