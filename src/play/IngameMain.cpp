#include "play/IngameMain.h"

#include <algorithm>

#include "engine/device/Device.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "foundation/Guard.h"
#include "play/GoalViews.h"
#include "play/ReadyRibbonPopup.h"
#include "puzzle/level/LevelGameDataLoader.h"
#include "puzzle/level/Root.h"
#include "session/Director.h"
#include "session/SceneLoading.h"

// How the screen opens and a level starts.

using SceneChange = std::shared_ptr<SceneLoadAsyncOperationWrapper>;

static Task<SceneChange> ChangeScene(std::string name, UIParameter entry, bool isLoadingPlayScene) {
  SceneLoading::ShowIndicator(isLoadingPlayScene);
  const Ref<SceneUIManager> screens = SceneUIManager::Instance();
  screens->isSceneChanging = true;
  const SceneChange change = screens->ChangeScene(name, std::move(entry));
  change->allowSceneActivation = false;
  co_await Seconds(1);
  change->allowSceneActivation = true;
  co_return change;
}

Task<SceneChange> IngameMain::ChangePlayScene(BoosterSlots useBoosters, bool freeBoosterStatus, bool isSolverPlay) {
  const IngameEnterParams params{
      .useBoosters = useBoosters, .freeBoosterStatus = freeBoosterStatus, .isSolverPlay = isSolverPlay};
  return ChangeScene("IngameV2", params, true);
}

Task<SceneChange> IngameMain::ChangeLobbyScene(OutgameEnterParams result) {
  return ChangeScene("OutgameV2", result, false);
}

bool IngameMain::ChooseLevel(int stage) try {
  Data::Root& root = Root::Data();
  const auto level = Data::LevelGameDataLoader::LoadLevelGameData(stage);
  if (level) root.currentLevel = {root.levelData.at(static_cast<std::size_t>(stage)), *level};
  return level.has_value();
}
FAILS_WITH(false)

// ---- opening and closing ----

void IngameMain::OnOpen(const IngameEnterParams& params) {
  SceneLoading::HideIndicator();
  useBoosters_ = params.useBoosters;
  freeBooster_ = params.freeBoosterStatus;
  // The board is a thing of the world, not of the canvas.
  puzzleCtrl->Object().SetParent({}, SceneObject::Keep::Local);
  FitCamera();
  engine::Device::Current().screenChanged.Add(Ref(this), &IngameMain::FitCamera);

  Director::bgmName = Director::IsChampionsLeague ? "champs_play" : "play";
  Director::BGMSetting(true);
  tapToSkip->SetActive(false);
  floatingButtons->SetActive(false);
  menuCurtain->SetActive(false);
  const Data::OptionsRecord& options = Root::Data().options.record();
  bgmCheck->SetActive(!options.bgm);
  sfxCheck->SetActive(!options.sfx);

  Subscribe(true);
  if (!params.isSolverPlay) Init();
  SelectableBlockerManager::Instance().AddBlocker(*this);
}

void IngameMain::OnPreExit() {
  Subscribe(false);
  SelectableBlockerManager::Instance().RemoveBlocker(*this);
}

void IngameMain::Subscribe(bool joins) {
  const auto hear = [&]<class... A>(Event<A...>& event, void (IngameMain::*handler)(A...)) {
    joins ? void(event.Add(Ref(this), handler)) : event.Remove(Ref(this), handler);
  };
  using Level = PuzzleCtrlEventHandler;
  hear(Level::onPuzzlePrevClear, &IngameMain::OnPrevClear);
  hear(Level::onPuzzleClear, &IngameMain::OnClear);
  hear(Level::onPuzzleFail, &IngameMain::OnFail);
  hear(Level::onRemainCount, &IngameMain::OnRemainCount);
  hear(Level::onUseItem, &IngameMain::OnUseItem);
  hear(Level::onToggleIsSkippable, &IngameMain::ActivateTapToSkip);
  hear(Level::onPlayWinningStreak, &IngameMain::OnPlayWinningStreak);
}

// A unit of the canvas is the same piece of the board on every screen, so that the widest board fits the narrowest one.
void IngameMain::FitCamera() {
  constexpr float worldOfUnit = 0.00822f;
  const Ref<engine::Camera> camera = engine::Camera::Main();
  const Ref<engine::Canvas> canvas = SceneUIManager::Instance()->MainCanvas();
  if (!camera || !canvas) return;
  camera->size = engine::Device::Current().facts.screenSize.y / canvas->UnitPixels() / 2 * worldOfUnit;
  canvas->Fit();
}

void IngameMain::OnBackButton(bool&) {
  if (IsArmed()) return;
  isShowMenu_ ? OnCloseFloatingButtons() : OnClickMenu();
}

// ---- level start ----

int IngameMain::Init() try {
  isFreeContinueOrRewardContinue_ = isClearTime_ = false;
  retryCount_ = 0;
  Data::LevelData& level = Root::Data().currentLevel;
  if (level.stage == -1 && !ChooseLevel(0)) return Fail;
  if (const int moves = GetAndroidTouchLimit(level.stage); moves > 0) level.touchLimit = moves;

  SetItemActive();
  SetItemCount();
  SetItemCheck(UseItem::NONE);
  SetHardLevelUI();
  SetCtrlPosition();
  remainCount->SetText(std::to_string(level.touchLimit));
  return LoadLevel([this] { Ask(ReadyRibbonQuestion{}, Ref(this), &IngameMain::CloseRibbonPopup); });
}
FAILS_WITH(Fail)

int IngameMain::LoadLevel(std::function<void()> callback) try {
  Data::Root& root = Root::Data();
  Data::GameData& game = root.gamedata;
  game.record().isLastLevelPlay = !Director::IsChampionsLeague && !root.CurrentEntry().record().isClear;
  game.SaveContext();
  puzzleCtrl->LoadLevel(root.currentLevel, game.record().carrotLevel, useBoosters_, freeBooster_, std::move(callback));
  return Success;
}
FAILS_WITH(Fail)

// Halfway between the bars.
void IngameMain::SetCtrlPosition() {
  World::Current().arranges();
  const float middle = (topPoint->WorldPosition().y + bottomPoint->WorldPosition().y) / 2;
  puzzleCtrl->Object().SetPosition({0, middle, 0});
}
