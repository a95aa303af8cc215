/*
 * Fades a picture in over a change of scene and out again, and picks its logo from the goals of
 * the level to come. ShowIndicator notes what is being loaded, Appear reads that note when it
 * chooses the logo, and Leave switches the object off once it is transparent.
 */
#include "session/SceneLoading.h"

#include <algorithm>

#include "engine/draw/Image.h"
#include "foundation/Guard.h"
#include "player/Root.h"
#include "puzzle/level/ObstacleRules.h"
#include "ui/screens/SceneUIManager.h"

namespace {

const char* AnyOf(std::initializer_list<const char*> names) {
  return names.begin()[World::Current().random.Range(0, static_cast<int>(names.size()))];
}

bool IsArrowGoal(const MissionInfo& goal) { return goal.type == BlockType::SINKER || YieldsToRows(goal.detailType); }

bool IsHammerGoal(const MissionInfo& goal) { return goal.missionType == MissionType::LAYER && goal.detailType == 0; }

bool IsDiceGoal(const MissionInfo& goal) { return YieldsToShuffling(goal.detailType); }

}  // namespace

// The order decides when several fit: a level with an arrow goal and a layer goal shows the barrel
// or the car if both boosters are unlocked, not the hammer. Outside a play scene, or without a
// match, one of six general pictures comes.
std::string SceneLoading::LogoFor(Data::Root& root, bool isLoadingPlayScene) {
  const std::vector<MissionInfo>& goals = root.currentLevel.missionInfo;
  const auto anyGoal = [&](bool (*matches)(const MissionInfo&)) { return std::ranges::any_of(goals, matches); };
  if (isLoadingPlayScene) {
    const auto& unlocked = root.tutorialdata.record();
    if (unlocked.isUnlockFirerocketRow && anyGoal(IsArrowGoal)) return AnyOf({"barrel", "carrotCar"});
    if (unlocked.isUnlockHammer && anyGoal(IsHammerGoal)) return "hammer";
    if (unlocked.isUnlockShuffle && anyGoal(IsDiceGoal)) return "dice";
  }
  return AnyOf({"5blocks", "7blocks", "9blocks", "lineBreaker", "combieBomb", "combieRocket"});
}

void SceneLoading::ShowIndicator(bool isLoadingPlayScene) try {
  SceneLoading& overlay = Want("UI/General/SceneLoading");
  overlay.isPlayIn_ = isLoadingPlayScene;
  overlay.fade_.Kill();  // of a hide that is still under way
}
FAILS_WITH()

void SceneLoading::Created() {
  World::Current().Keep(Object());
  SceneUIManager::OnSceneWithoutScreenEvent().Add(Ref(this), &SceneLoading::OnSceneWithoutScreen);
}

void SceneLoading::Appear() {
  // Shown again during its fade-out, the overlay is still active: it brightens from its present
  // alpha and keeps its logo.
  const bool isNew = !Object().IsActive();
  if (isNew) Object().alpha = 0;
  Object().SetActive(true);
  fade_ = FadeTo(&Object(), 1, 0.3f).Eased(Ease::Linear);
  if (!isNew) return;
  logo->SetSprite("img_loading_" + LogoFor(Root::Data(), isPlayIn_));
  logo->SetNativeSize();
}

void SceneLoading::Leave() {
  // The object may be gone before the half second is over, hence the check of self.
  fade_ = FadeTo(&Object(), 0, 0.5f).Eased(Ease::Linear).OnComplete([self = Ref(this)] {
    if (self) self->Object().SetActive(false);
  });
}

void SceneLoading::OnSceneWithoutScreen() {
  if (ShowCount() > 0) HideIndicator();
}
