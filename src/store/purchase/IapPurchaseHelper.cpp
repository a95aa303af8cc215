#include "store/purchase/IapPurchaseHelper.h"

Task<PurchaseOutput> IapPurchaseHelper::Purchase(std::string, std::string, std::string, bool) {
  co_return PurchaseOutput{.reason = Reason::PurchasingUnavailable};
}
