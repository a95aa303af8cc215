#include "rewards/RewardClasses.h"

#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/ui/Classes.h"
#include "rewards/CollectionTimer.h"
#include "rewards/RewardCoinItemHandler.h"
#include "rewards/RewardItemHandler.h"
#include "rewards/RewardRestorePopup.h"
#include "rewards/TimerTextUpdater.h"
#include "rewards/Weekend.h"

using engine::Register;

void RegisterRewards() {
  Register<RewardItemHandler>("RewardItemHandler");
  Register<RewardCoinItemHandler>("RewardCoinItemHandler");
  Register<RewardRestorePopup>("RewardRestorePopup");
  Register<CollectionTimer>("CollectionTimer");
  Register<TimerTextUpdater>("TimerTextUpdater");
  Register<WeekendInfo>("WeekendInfo");
}
