#include "store/StoreClasses.h"

#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/ui/Classes.h"
#include "store/AutoPriceText.h"
#include "store/HeartStorePopup.h"
#include "store/ItemStorePopup.h"
#include "store/StoreCompletePopup.h"

using engine::Register;

void RegisterStore() {
  Register<AutoPriceText>("AutoPriceText");
  Register<HeartStorePopup>("HeartStorePopup");
  Register<ItemStorePopup>("ItemStorePopup");
  Register<StoreCompletePopup>("StoreCompletePopup");
}
