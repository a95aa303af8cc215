/*
 * Stores the day on which the popup was shown and begins the offer; a sale that brings no goods
 * leaves the popup open.
 */
#include "store/AdFreePopup.h"

#include "engine/data/Date.h"
#include "engine/data/Preferences.h"
#include "store/Sale.h"

void AdFreePopup::OnOpen(const OfferQuestion&) {
  engine::Preferences::SetText("AdFreePopupShowDate", engine::Date::Now().Text("yyyy-MM-dd"));
  offer_.Begin(LogHelperDataSource::ChanceZone::Iap_AdFree, LogHelperDataSource::ChanceType::Lack_of_Coin);
}

Routine AdFreePopup::BuyAdFree() {
  const Goods goods = co_await Sell(offer_, Key, "newadfree", "Popup");
  if (!goods.empty()) Close();
}
