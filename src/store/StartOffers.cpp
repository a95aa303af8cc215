/*
 * Ties four product ids to the effects that buying them has. Each effect changes some stored state
 * and returns the goods that come on top of the product's own rewards; Deliver runs it through
 * ProductEffects when it grants a purchase. Three of them return nothing and only end their offer.
 */
#include "store/StartOffers.h"

#include "engine/data/Preferences.h"
#include "piggybank/PiggyBankEventSystem.h"
#include "store/VictoriousOffer.h"
#include "store/purchase/ProductEffects.h"
#include "time/TimerManager.h"
#include "time/TimerTypeImpl.h"
#include "wallet/Items.h"

static Goods EmptyPiggyBank() {
  // Read before the reset, because these coins are what the buyer gets.
  const int coins = PiggyBankEventSystem::GetCurrentPiggyBankCoin();
  PiggyBankEventSystem::ResetPiggyBankCoin();
  return {{Item::Coins, coins}};
}

static Goods EndBeginnerOffer() {
  // StoreShelf::Products reads this flag and leaves the bundle out once it is "true".
  engine::Preferences::SetText("buyBeginner", "true");
  return {};
}

static Goods EndEpisodeMasterOffer() {
  TimerManager::Instance().RemoveTimer(TimerTypeImpl::EpisodeMasterPackage_Remain);
  return {};
}

static Goods EndVictoriousOffer() {
  VictoriousOffer::SetBought();
  return {};
}

void StartOffers() {
  ProductEffects& effects = ProductEffects::Current();
  effects.Add("piggybank", EmptyPiggyBank);
  effects.Add("beginner", EndBeginnerOffer);
  effects.Add("episodemaster", EndEpisodeMasterOffer);
  effects.Add("newvictorious", EndVictoriousOffer);
}
