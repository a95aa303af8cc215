/*
 * Sells one of two bundles to a player who gives up, and keeps what it must remember in
 * Preferences. A purchase sets a flag and stamps its time, a refusal clears the flag and stamps
 * another time. IsDue reads both stamps, and OnOpen reads the flag to pick the bundle.
 */
#include "play/popups/DontGiveUpPopup.h"

#include "engine/data/Date.h"
#include "engine/data/Preferences.h"
#include "store/BundleView.h"
#include "store/Sale.h"
#include "ui/screens/PressSound.h"

using engine::Date;
using engine::Preferences;
using Log = LogHelperDataSource;

static constexpr const char *wasBought = "BuyDontGiveUp", *boughtAt = "DontGiveUpPopupBuyTime",
                            *closedAt = "DontGiveUpPopupCloseTime";

struct DontGiveUpPopup::Volume {
  const char* product;
  Log::ChanceZone zone;
};
const DontGiveUpPopup::Volume DontGiveUpPopup::volumes[2]{{"dontgiveup1", Log::ChanceZone::Iap_DontGiveUpVol1},
                                                          {"dontgiveup2", Log::ChanceZone::Iap_DontGiveUpVol2}};

static void Stamp(const char* key) { Preferences::SetText(key, Date::Now().Text("MM/dd/yyyy HH:mm:ss")); }

// A stamp that is missing or can't be parsed counts as over, so nothing holds the first offer
// back.
static bool IsOver(const char* key, double minutes) {
  const auto stamp = Date::ParseAny(Preferences::GetText(key));
  return !stamp || (Date::Now() - *stamp).TotalMinutes() >= minutes;
}

bool DontGiveUpPopup::IsDue() { return IsOver(closedAt, 15) && IsOver(boughtAt, 6 * 60); }

void DontGiveUpPopup::OnOpen(const DontGiveUpQuestion&) {
  // The comparison gives the index: 0 after a refusal or at the start, 1 after a purchase.
  volume_ = &volumes[Preferences::GetInt(wasBought) >= 1];
  bundle->Show(volume_->product, "img_hardLevelPackage");
  offer_.Begin(volume_->zone, Log::ChanceType::Event_Exposure);
}

Routine DontGiveUpPopup::OnClickBuy() {
  const Goods goods = co_await Sell(offer_, Key, volume_->product, "Popup", [] {
    Preferences::SetInt(wasBought, 1);
    Stamp(boughtAt);
  });
  // Without goods the popup stays open, so the player can try again or decline.
  if (goods.empty()) co_return;
  co_await Asked(RewardAnimationQuestion{.rewards = FlyingHome(goods)});
  Close(true);
}

void DontGiveUpPopup::OnClickNo() {
  Preferences::SetInt(wasBought, 0);
  Stamp(closedAt);
  Close(false);
}

void DontGiveUpPopup::OnBackButton(bool&) {
  const PressSound sound;
  OnClickNo();
}
