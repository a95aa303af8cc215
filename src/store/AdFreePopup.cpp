#include "store/AdFreePopup.h"

#include "engine/data/Date.h"
#include "engine/data/Preferences.h"

void AdFreePopup::OnOpen(const OfferQuestion&) {
  engine::Preferences::SetText("AdFreePopupShowDate", engine::Date::Now().Text("yyyy-MM-dd"));
  sale_.Begin(LogHelperDataSource::ChanceZone::Iap_AdFree, LogHelperDataSource::ChanceType::Lack_of_Coin);
}

Routine AdFreePopup::BuyAdFree() {
  const auto goods = co_await sale_.Buy(Key, "newadfree", "Popup");
  if (!goods.empty()) Close();
}

// A purchase that ends later is no answer any more.
void AdFreePopup::OnPreExit() {
  StopRoutines();
  sale_.End();
}
