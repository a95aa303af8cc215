#include "store/StoreClasses.h"

#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/ui/Classes.h"
#include "store/HeartStorePopup.h"
#include "store/ItemStorePopup.h"

using engine::Register;

void RegisterStore() {
  Register<HeartStorePopup>("HeartStorePopup");
  Register<ItemStorePopup>("ItemStorePopup");
}
