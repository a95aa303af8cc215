/*
 * Registers component classes of the store by name and describes the store as a Room, which
 * carries that registration and a list holding StartOffers.
 */
#include "foundation/Room.h"

#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/ui/Classes.h"
#include "outgame/CountdownText.h"
#include "store/AdFreePopup.h"
#include "store/AutoPriceText.h"
#include "store/BundlePopup.h"
#include "store/BundleView.h"
#include "store/FreeCoinPopup.h"
#include "store/HeartStorePopup.h"
#include "store/ItemStorePopup.h"
#include "store/StartOffers.h"
#include "store/StoreCompletePopup.h"
#include "store/StoreItem.h"
#include "store/StoreList.h"
#include "store/StoreMain.h"
#include "store/StorePopup.h"
#include "store/StoreRewardIcon.h"
#include "ui/widgets/TableView.h"

using engine::Register;

// The string is the key and is independent of the C++ name: renaming a class alone leaves its key
// as it was.
static void Classes() {
  Register<AdFreePopup>("AdFreePopup");
  Register<AutoPriceText>("AutoPriceText");
  Register<BundlePopup>("BundlePopup");
  Register<BundleView>("BundleView");
  Register<StoreRewardIcon>("StoreRewardIcon");
  Register<StoreItem_Big>("StoreItem_Big");
  Register<StoreItem_Small>("StoreItem_Small");
  Register<StoreList>("StoreList");
  Register<StoreMain>("StoreMain");
  Register<StorePopup>("StorePopup");
  Register<FreeCoinPopup>("FreeCoinPopup");
  Register<FreeCoinRewardGetPopup>("FreeCoinRewardGetPopup");
  Register<HeartStorePopup>("HeartStorePopup");
  Register<ItemStorePopup>("ItemStorePopup");
  Register<StoreCompletePopup>("StoreCompletePopup");
}

namespace rooms {
// A const at namespace scope is private to its file by default; extern lets other files link to
// it. The named fields have to follow the order in which Room declares them.
extern const Room store{.classes = Classes, .player = {StartOffers}};
}
