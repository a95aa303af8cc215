/*
 * Ties three classes, the event shop's goods item and popup and the treasure popup, to the names
 * under which Register knows them, equal to their class names.
 */
#include "events/EventClasses.h"

#include "engine/draw/Image.h"
#include "engine/draw/Particles.h"
#include "engine/draw/Text.h"
#include "engine/ui/Animator.h"
#include "engine/ui/Classes.h"
#include "events/EventShopGoodsItem.h"
#include "events/EventShopPopup.h"
#include "events/FindingTreasurePopup.h"
#include "rewards/RewardItemHandler.h"

using engine::Register;

void RegisterEvents() {
  Register<EventShopGoodsItem>("EventShopGoodsItem");
  Register<EventShopPopup>("EventShopPopup");
  Register<FindingTreasurePopup>("FindingTreasurePopup");
}
