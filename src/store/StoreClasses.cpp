/*
 * Registers interface classes of the store with the engine, each under a string equal to its class
 * name. The string is separate from the type, so renaming a class leaves its registered name as it
 * was, and whatever looks it up by name must be kept in step.
 */
#include "store/StoreClasses.h"

#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/ui/Classes.h"
#include "store/AdFreePopup.h"
#include "store/AutoPriceText.h"
#include "store/BundlePopup.h"
#include "store/BundleView.h"
#include "store/HeartStorePopup.h"
#include "store/ItemStorePopup.h"
#include "store/PiggyBankPopup.h"
#include "store/PiggyBankTimer.h"
#include "store/StoreCompletePopup.h"
#include "store/StoreRewardIcon.h"

using engine::Register;

void RegisterStore() {
  Register<AdFreePopup>("AdFreePopup");
  Register<AutoPriceText>("AutoPriceText");
  Register<BundlePopup>("BundlePopup");
  Register<BundleView>("BundleView");
  Register<HeartStorePopup>("HeartStorePopup");
  Register<ItemStorePopup>("ItemStorePopup");
  Register<PiggyBankPopup>("PiggyBankPopup");
  Register<PiggyBankTimer>("PiggyBankTimer");
  Register<StoreCompletePopup>("StoreCompletePopup");
  Register<StoreRewardIcon>("StoreRewardIcon");
}
