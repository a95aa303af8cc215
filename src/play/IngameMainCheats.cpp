// What developers do with levels without playing them.

#include <fmt/format.h>

#include <filesystem>

#include "engine/data/Files.h"
#include "engine/draw/Renderer.h"
#include "platform/CheatWrapper.h"
#include "play/IngameMain.h"
#include "play/KeepWin.h"
#include "player/PlannerBuild.h"
#include "player/Root.h"
#include "presents/Present.h"
#include "presents/RewardBadges.h"
#include "session/Course.h"
#include "ui/screens/SceneUIManager.h"
#include "wallet/Items.h"

// The level ends here and costs no life. What is open over its board, or waits for an answer, goes with it.
void IngameMain::ForgetLevel() {
  attempt_.Win();
  StopRoutines();
  SceneUIManager::Instance()->PopAllUI();
  SceneUIManager::Instance()->RemoveAllQueueUI();
}

void IngameMain::SetAgent(Ref<SceneObject> agent) {
  if (agent) ForgetLevel();
  agent_ = agent;
}

void IngameMain::OnCheatStarClear(int cheatStarCount) {
  if (!CheatWrapper::CanUseCheatFunctions()) return;
  if (attempt_.IsOpen()) ForgetLevel();
  OnClear({.star = cheatStarCount}, 0);
}

// Without a word to anybody who counts won levels.
static void WinUnplayed(int stage) {
  const auto record = Root::Data().levelData.at(static_cast<std::size_t>(stage)).Change();
  record->locked = false;
  record->isClear = true;
  record->failCount = 0;
  record->starCount = 3;
  if (!Present::IsStarChestFull()) Earn({"CheatClear"}, {{Item::Stars, 3}});
}

void IngameMain::OnCheatClearLevels(int count) {
  if (!CheatWrapper::CanUseCheatFunctions() || !Course::Current().keepsRecord) return;
  Data::Root& root = Root::Data();
  const int first = root.currentLevel.stage, next = first + count;
  if (next >= PlannerBuild::LastLevelNumber()) return;
  for (int stage = first; stage < next; ++stage) WinUnplayed(stage);
  root.levelData.at(static_cast<std::size_t>(next)).Change()->locked = false;
  RewardBadges::CheckBadges();
  ForgetLevel();
  if (ChooseLevel(next)) Init();
}

void IngameMain::OnEditClear() {
  if (!CheatWrapper::CanUseCheatFunctions() || !Course::Current().keepsRecord) return;
  FillPiggyBank({.star = 3});
  const int stage = Root::Data().currentLevel.stage;
  if (stage + 1 < PlannerBuild::LastLevelNumber()) return OnCheatClearLevels(1);
  WinUnplayed(stage);
  RewardBadges::CheckBadges();
  ForgetLevel();
  ChangeLobbyScene({}).Forget();
}

// ---- pictures ----

void IngameMain::ScreenShot() {
  const std::string folder = engine::Files::Folder() + "/ScreenShot/Level";
  std::filesystem::create_directories(folder);
  engine::Renderer::Current().Save(fmt::format("{}/Level_{}.png", folder, Root::Data().currentLevel.stage + 1));
}

// Each begins as for an agent, without a word. Nobody plays it.
Routine IngameMain::CoStartScreenShot() {
  constexpr float untilItStands = 0.1f;
  agent_ = &Object();
  for (int stage = 0; ChooseLevel(stage); ++stage) {
    Init();
    co_await Seconds(untilItStands);
    ScreenShot();
  }
  agent_ = {};
}
