#include "store/purchase/Mercan.h"

namespace {

struct Events {
  Event<const ShopItem&, const Goods&> lateDelivery;
};
Events& Current() { return World::Current().Own<Events>(); }

}  // namespace

Event<const ShopItem&, const Goods&>& Mercan::OnLateDelivery() { return Current().lateDelivery; }
