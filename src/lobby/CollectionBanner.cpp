/*
 * Shows the day's mission as a bar that holds back what the last level brought until it has been
 * seen to arrive. The part held back is countGap while isAnimation is set, and both live in
 * CollectionSystem. CoCollect plays the arrival, clears them and lets the bar grow; OnLobbyExit
 * clears them as well.
 */
#include "lobby/CollectionBanner.h"

#include <utility>

#include "engine/draw/Image.h"
#include "net/ServerTime.h"
#include "outgame/OpenAndCollect.h"
#include "puzzle/level/Root.h"
#include "rewards/CollectionSystem.h"
#include "rewards/screens/PresentQuestions.h"

static CollectionSystem& Mission() { return CollectionSystem::Instance(); }

// Without what the last level brought and nobody has seen arrive.
static float Progress() {
  // With 12 of 20 collected and 5 of them on the way, the bar stands at 7 / 20 = 0.35.
  const int onTheWay = Mission().isAnimation ? Mission().countGap : 0;
  return static_cast<float>(CollectionSystem::GetCurrentMissionCount() - onTheWay) /
         static_cast<float>(CollectionSystem::GetMission().count);
}

// What flies has arrived for whoever leaves.
void CollectionBanner::OnLobbyExit() {
  Mission().isAnimation = false;
  Mission().countGap = 0;
  CollectingBanner::OnLobbyExit();
}

void CollectionBanner::ForceRefresh() {
  const bool isOpen = CollectionSystem::IsOpenEvent(Root::Data().LastLevel()) && !CollectionSystem::IsRewardComplete();
  Show(IsOffered(DailyMissionQuestion{}.screen, isOpen && ServerTime::Instance().IsValidServerTime()));
  for (const Ref<engine::Image>& item : {eventItem, missionItem})
    item->SetSprite(CollectionSystem::GetMission().progressItem);
  SetProgress(Progress());
  SetPlate(HasPresent());
}

// Measured by what has landed, so the plate does not run ahead of the flight: 20 of 20 with 5 on
// the way is still 0.75.
bool CollectionBanner::HasPresent() const { return Progress() >= 1 && !CollectionSystem::IsRewardComplete(); }

Routine CollectionBanner::CoCollect(int begunBefore) {
  if (!IsActive() || !Mission().isAnimation) co_return;
  co_await CoReceive(Mission().countGap, begunBefore);
  // Both are cleared before Progress() is read below, or the bar would grow to the share it
  // already has.
  Mission().isAnimation = false;
  Mission().countGap = 0;
  CoGrowTo(Progress());
}

void CollectionBanner::OnClickBanner() { OpenAndCollect(DailyMissionQuestion{}).Forget(); }
