#include "rewards/RewardClasses.h"

#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/ui/Animator.h"
#include "engine/ui/Classes.h"
#include "rewards/CountdownText.h"
#include "rewards/LetterPopup.h"
#include "rewards/RewardCoinItemHandler.h"
#include "rewards/RewardItemHandler.h"
#include "rewards/TimerTextUpdater.h"

using engine::Register;

void RegisterRewards() {
  Register<RewardItemHandler>("RewardItemHandler");
  Register<RewardCoinItemHandler>("RewardCoinItemHandler");
  Register<LetterPopup>("LetterPopup");
  Register<CountdownText>("CountdownText");
  Register<TimerTextUpdater>("TimerTextUpdater");
}
