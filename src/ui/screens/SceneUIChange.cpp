// How the screen manager changes scenes, and keeps screens between their openings.

#include <algorithm>

#include "engine/controls/Pointer.h"
#include "engine/data/Resources.h"
#include "engine/draw/Canvas.h"
#include "engine/ui/Templates.h"
#include "foundation/Guard.h"
#include "foundation/TSNLogger.h"
#include "ui/screens/SceneUIManager.h"
#include "ui/screens/UIManagementsConst.h"

// ---- keeping ----

void SceneUIManager::PoolingUI(const std::string& uiName, Ref<UIBase> ui) {
  // LoadUI gives nothing for a screen that cannot be made, and PoolDefaultUI passes that on
  // unchecked.
  if (!ui) return;
  ui->Object().SetActive(false);
  ui->Object().SetParent(recycles_, SceneObject::Keep::Local);
  lobbyUIPool_[uiName].push_back(ui);
}

Ref<UIBase> SceneUIManager::TakeFromPool(const std::string& uiName) {
  const auto pooled = lobbyUIPool_.find(uiName);
  if (pooled == lobbyUIPool_.end() || isBetweenScenes_ || hasStopped_) return {};
  // A list in the pool is never empty, because the last screen taken from it erases the entry; so
  // front needs no check, and contains tells whether a screen is there.
  const Ref<UIBase> ui = pooled->second.front();
  pooled->second.pop_front();
  if (pooled->second.empty()) lobbyUIPool_.erase(pooled);
  if (ui) ui->Object().SetParent(canvasMainNode_, SceneObject::Keep::Local);
  return ui;
}

void SceneUIManager::ClearUIPool() {
  // The pool is emptied before anything is destroyed, so nobody can take a screen from it that is
  // about to go.
  for (const auto& [uiName, pooled] : std::exchange(lobbyUIPool_, {}))
    for (const Ref<UIBase>& ui : pooled)
      if (ui) World::Current().Destroy(ui->Object());
}

// A screen that cannot be made is named in the log and gives nothing.
Task<Ref<UIBase>> SceneUIManager::LoadUI(const UIData* row) {
  if (!engine::Templates::IsReady(row->assetName)) co_await NextFrame();
  Ref<UIBase> ui;
  if (row->assetBundleName.empty())
    if (const Ref<SceneObject> made = engine::Templates::Make(row->assetName, canvasMainNode_, false)) {
      ui = made->Get<UIBase>();
      if (!ui) World::Current().Destroy(*made);
    }
  if (!ui) TSNLogger::LogError("There is no screen '" + row->assetName + "' for '" + row->uiName + "'");
  co_return ui;
}

// ---- changing ----

std::shared_ptr<SceneLoadAsyncOperationWrapper> SceneUIManager::ChangeScene(const std::string& sceneName,
                                                                            UIParameter defaultUIData) {
  // A call during a change joins the one under way; its own scene name and data are dropped.
  if (sceneChange_) return sceneChange_;
  const engine::SceneLoad load = World::Current().LoadScene(sceneName);
  // Held until CoChangeScene has the new default screens in the pool and has torn down the old
  // ones.
  load.Hold();
  sceneChange_.reset(new SceneLoadAsyncOperationWrapper(load));
  isSceneChanging = true;
  load.OnDone().Add(Ref<SceneUIManager>(this), std::function<void()>([this, sceneName, defaultUIData] {
                      // Emptied first, so that a screen opened by OnSceneLoaded, or whoever hears
                      // completed, can already ask for the next change.
                      const auto change = std::exchange(sceneChange_, nullptr);
                      OnSceneLoaded(sceneName, defaultUIData);
                      change->completed();
                    }));
  CoChangeScene(sceneName, sceneChange_);
  return sceneChange_;
}

Routine SceneUIManager::CoChangeScene(std::string sceneName, std::shared_ptr<SceneLoadAsyncOperationWrapper> change) {
  ClearUIPool();
  const auto left = std::make_shared<int>(0);
  if (const auto scene = table_.scenes.find(sceneName); scene != table_.scenes.end())
    for (const std::string& uiName : scene->second.defaultUINames) PoolDefaultUI(uiName, left).Forget();
  // At least one frame passes. Then three things must hold together: no default screen is still
  // loading, the load has reached 0.9, and activation is allowed.
  do co_await NextFrame();
  while (*left > 0 || change->Progress() < 0.9f || !change->allowSceneActivation);
  TearDownScreens();
  engine::Resources::FreeUnused();
  // Comes last: the old screens' objects go with their scene, so their closing hooks must have run
  // before the new one may take its place.
  change->load_.Release();
}

void SceneUIManager::Prepare(const std::string& uiName) {
  // Nobody waits for this load, so its counter is thrown away.
  if (!lobbyUIPool_.contains(uiName)) PoolDefaultUI(uiName, std::make_shared<int>(0)).Forget();
}

Task<> SceneUIManager::PoolDefaultUI(std::string uiName, std::shared_ptr<int> left) {
  const UIData* row = table_.FindUI(uiName);
  if (!row) {
    TSNLogger::LogError("The table has no row for the screen '" + uiName + "'");
    co_return;
  }
  // Counted only once the row is known, and counted down only after pooling: at zero, every
  // default screen that could be made lies in the pool, and a missing row holds up no change.
  ++*left;
  const Ref<UIBase> ui = co_await LoadUI(row);
  PoolingUI(uiName, ui);
  --*left;
}

void SceneUIManager::DropRequests() {
  waitingUIDatas_.clear();
  queuingUIDatas_.clear();
  hasUIFromQueue_ = false;
  // A load under way runs on; the mark makes LoadNext destroy its screen instead of opening it.
  if (currLoadingUIData_) currLoadingUIData_->noNeedOpen = true;
}

// The old scene's screens hear that they close; their objects go with the scene.
void SceneUIManager::TearDownScreens() {
  DropRequests();
  // Set before the hooks run: what they ask for now finds no pooled screen and is not loaded, but
  // waits until OnSceneLoaded drops it.
  isBetweenScenes_ = true;
  // The hooks already see an empty stack, and each record has its own try, so one that throws does
  // not keep the others from closing. Close callbacks are not called but dropped with their
  // records, which makes an open question answer itself with nothing.
  for (const UIStackData& record : std::exchange(uiStacks_, {})) try {
      if (record.state != UIState::Exiting) record.ui->Leave();
      record.ui->OnPostExit();
    } catch (...) {
      LogCaught(std::source_location::current());
    }
  dimLayer_ = nullptr;
  isDimLayerOn_ = false;
}

void SceneUIManager::OnSceneLoaded(const std::string& sceneName, const UIParameter& defaultUIData) try {
  currentSceneName_ = sceneName;
  // Before any screen opens, since TakeFromPool hangs it under canvasMainNode_, which until now
  // was the old scene's.
  ResetNodeRefs();
  DropRequests();  // what the old screens asked for in their last moment
  isBetweenScenes_ = false;
  bool anyOpened = false;
  // The name serves as the key too. The |= evaluates its right side each time, so all default
  // screens are opened and not just the first that succeeds; one that never reached the pool is
  // passed over.
  if (const auto scene = table_.scenes.find(sceneName); scene != table_.scenes.end())
    for (const std::string& uiName : scene->second.defaultUINames)
      anyOpened |=
          lobbyUIPool_.contains(uiName) && RequestPushUIWithKey(uiName, uiName, defaultUIData) == PushReqCode::OK;
  isSceneChanging = false;
  if (!anyOpened) OnSceneWithoutScreenEvent()();
  OnSceneLoadedEvent()(sceneName);
} catch (...) {
  // Left set, it would keep the back key dead, as OnEventBackKey returns while a scene is
  // changing.
  isSceneChanging = false;
  LogCaught(std::source_location::current());
}

void SceneUIManager::ResetNodeRefs() {
  engine::Pointer::Current().dragThreshold = static_cast<float>(UIManagementsConst::DragThreshold());
  const Ref<SceneObject> canvas = World::Current().Find("MainCanvas");
  if (!canvas) return;
  mainCanvas_ = canvas->Get<engine::Canvas>();
  canvasMainNode_ = canvas->Find("MainNode");
  floatingNode_ = canvas->Find("FloatingNode");
  // As in Arrange, depth counts only where the canvas is no overlay. Screen i lies at -1500 * i
  // there, so -12000 leaves room for the indices 0 to 7, the last at -10500.
  if (floatingNode_ && mainCanvas_ && !mainCanvas_->IsOverlay()) {
    Vec3 place = floatingNode_->Position();
    place.z = -12000;  // in front of every screen
    floatingNode_->SetPosition(place);
  }
}
