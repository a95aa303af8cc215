/*
 * Registers the rewards' components with the engine, each under its class name.
 */
#include "rewards/RewardClasses.h"

#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/ui/Animator.h"
#include "engine/ui/Classes.h"
#include "outgame/CountdownText.h"
#include "outgame/TimerTextUpdater.h"
#include "presents/LetterPopup.h"
#include "rewards/RewardCoinItemHandler.h"
#include "rewards/RewardItemHandler.h"

using engine::Register;

void RegisterRewards() {
  // The string stands apart from the type, so renaming a class in code does not change the name it
  // is registered under.
  Register<RewardItemHandler>("RewardItemHandler");
  Register<RewardCoinItemHandler>("RewardCoinItemHandler");
  Register<LetterPopup>("LetterPopup");
  Register<CountdownText>("CountdownText");
  Register<TimerTextUpdater>("TimerTextUpdater");
}
