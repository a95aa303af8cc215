#include "store/purchase/StoreStart.h"

#include "engine/data/Text.h"
#include "engine/services/StandIns.h"
#include "session/RewardSources.h"
#include "store/purchase/Mercan.h"
#include "store/purchase/UserGradeInfo.h"
#include "wallet/MercanScriptable.h"

void FillTestStore() {
  auto* store = dynamic_cast<engine::StoreStandIn*>(engine::Services::Current().store.get());
  if (!store) return;
  store->known.clear();
  // A price that cannot be read as a number becomes 0, and the item is still sold.
  for (const ShopItem& item : MercanScriptable::Instance().shopItems)
    store->known.push_back(
        {.storeId = item.productId, .title = item.name, .price = engine::ParseNumber(item.price).value_or(0)});
}

void StartStore() {
  // Grades run from the best payers down, so VVIPS, VIPS and ROOKIES (0 to 2) pass and NEWBIES (3)
  // does not. The grade is looked up at each call, so the server's later answer counts.
  RewardSources::Current().isGoodCustomer = [] { return UserGradeInfo::GetUserGrade() <= USER_GRADE::ROOKIES; };
  UserGradeInfo::RequestUserGrade().Forget();
  Mercan::Start().Forget();
}
