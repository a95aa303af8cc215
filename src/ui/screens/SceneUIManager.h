#pragma once

#include <deque>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/core/SceneLoad.h"
#include "foundation/SingletonBehaviour.h"
#include "ui/screens/SceneUIData.h"
#include "ui/screens/SelectableBlocker.h"
#include "ui/screens/UIBase.h"

namespace engine {
class Canvas;
}

enum class UITransaction : int { Entering, EnterFinished, Exiting, ExitFinished };
enum class PushReqCode : int { OK, DuplicatedKey, NotExistUIName, Failed };
enum class PopReqCode : int { OK, NotExist };

using UICloseCallback = std::function<void(const UIParameter&)>;

// A change of scene on its way. The new scene waits while `allowSceneActivation` is false.
class SceneLoadAsyncOperationWrapper {
 public:
  bool allowSceneActivation = true;
  Event<> completed;

  float Progress() const { return load_.Progress(); }
  bool IsDone() const { return load_.IsDone(); }

 private:
  friend class SceneUIManager;
  explicit SceneLoadAsyncOperationWrapper(engine::SceneLoad load) : load_(std::move(load)) {}
  engine::SceneLoad load_;
};

// Opens, stacks, queues and closes the screens of a scene by name, and changes scenes. Screens stand in the order in
// which they were asked for; the topmost popup has a dim layer below it; a closed screen is kept for its next opening.
class SceneUIManager : public SingletonBehaviour<SceneUIManager>, public ISelectableBlocker {
 public:
  static Event<UITransaction, const std::string&, Ref<UIBase>>& OnUITransactionEvent();
  static Event<const std::string&>& OnSceneLoadedEvent();
  // The new scene has no screen that could take over from the transition's picture.
  static Event<>& OnSceneWithoutScreenEvent();

  // For screens whose row says nothing of them.
  std::vector<TopMenuResourcePanelType> topMenuDefaultResPanelTypes;
  std::vector<TopMenuButtonType> topMenuDefaultBtnTypes;

  // From the start of a scene change until the new scene's screens are asked for. Callers may set it earlier.
  bool isSceneChanging = false;

  // Reads the table of screens and finds the scene's nodes. Once, from the first scene.
  void Initialize();

  // ---- screens ----
  // The floor below Ask and Asked (Question.h), with which the game opens its screens. A refusal is logged, but for
  // that of a key in use.

  PushReqCode RequestPushUI(const std::string& uiName, UIParameter data = {}, UICloseCallback closeCallback = {}) {
    return RequestPushUIWithKey(uiName, uiName, std::move(data), std::move(closeCallback));
  }
  PushReqCode RequestPushUIWithKey(const std::string& uiName, const std::string& key, UIParameter data = {},
                                   UICloseCallback closeCallback = {});
  // Queued screens open one after another, each once the one before has closed. Pushed ones do not wait for them.
  PushReqCode RequestQueueUI(const std::string& uiName, UIParameter data = {}, UICloseCallback closeCallback = {}) {
    return RequestQueueUIWithKey(uiName, uiName, std::move(data), std::move(closeCallback));
  }
  PushReqCode RequestQueueUIWithKey(const std::string& uiName, const std::string& key, UIParameter data = {},
                                    UICloseCallback closeCallback = {});

  // Makes a screen ahead of its first opening: then it opens within the call.
  void Prepare(const std::string& uiName);

  // Starts the exit; the close callback comes with the value when it has ended.
  PopReqCode RequestPopUI(UIBase& ui, UIParameter dataToCloseCallback = {});
  // The same for the screen of that key. A request that still waits or loads is withdrawn; its callback never comes.
  PopReqCode RequestPopUI(const std::string& key, UIParameter dataToCloseCallback = {});
  // Never the bottom screen.
  PopReqCode RequestPopTopUI(UIParameter dataToCloseCallback = {});
  // All but the bottom screen, at once, without animation, events or callbacks.
  void PopAllUI();
  void RemoveAllQueueUI() { queuingUIDatas_.clear(); }

  Ref<UIBase> GetUIBase(const std::string& uiKey) const;
  // Whether the table has a row for it.
  bool HasScreen(const std::string& uiName) const { return table_.FindUI(uiName) != nullptr; }
  // Whether one is open, and darkens what lies below it.
  bool HasPopup() const { return isDimLayerOn_; }
  // Made just now, to open under that key.
  bool IsLoading(const std::string& key) const { return currLoadingUIData_ && currLoadingUIData_->key == key; }
  // Open, waiting and queued.
  int CurrentUICount() const;
  std::vector<std::string> GetAllLoadedUIKeys() const;
  // Lets a rectangle cover the main canvas, wherever it stands below it.
  void SetSizeAsDimlayer(SceneObject& target) const;

  // ---- the back key and taps ----

  void OnEventBackKey();
  // A source that blocks twice must release twice.
  void BlockBackKey(const std::string& srcKey) { blockBackKeySources_.push_back(srcKey); }
  void ReleaseBackKey(const std::string& srcKey);

  bool IsAllowSelectable(const std::string& selectableName) override;
  void OnClicked(const std::string&) override {}
  int GetPriority() const override { return 0; }

  // ---- the top menu ----

  Ref<TopMenuBase> TopMenu() const { return topMenu_; }
  void CreateTopMenu();
  void RemoveTopMenu();
  void RecycleTopMenu();
  void SetTopMenuActive(bool active);
  void SetTopMenuResourcePanelTypes(const std::string& uiName, std::vector<TopMenuResourcePanelType> types);

  // ---- scenes ----

  // While a change runs, another request gives that one.
  std::shared_ptr<SceneLoadAsyncOperationWrapper> ChangeScene(const std::string& sceneName,
                                                              UIParameter defaultUIData = {});
  const std::string& CurrentSceneName() const { return currentSceneName_; }
  Ref<SceneObject> MainNode() const { return canvasMainNode_; }
  Ref<SceneObject> FloatingNode() const { return floatingNode_; }
  Ref<engine::Canvas> MainCanvas() const { return mainCanvas_; }

  // The game ends, and its last frames serve nobody: neither buttons nor the back key do anything, no screen opens, and
  // whoever asks a question hears no answer.
  void StopServing() { hasStopped_ = true; }

  void Tick() override;
  void LateTick() override;

 private:
  enum class UIState { Initialized, Entering, Entered, Exiting };

  struct UIStackData {
    std::int64_t inc = 0;  // the number of its request: the stack's order
    const UIData* row = nullptr;
    std::string key;
    Ref<UIBase> ui;
    UIState state = UIState::Initialized;
    bool fromQueue = false;
    UICloseCallback closeCallback;
    double openedAt = 0;  // seconds of the game
  };
  struct WaitingUIData {
    const UIData* row = nullptr;
    std::int64_t inc = 0;
    std::string key;
    UIParameter data;
    UICloseCallback closeCallback;
    bool fromQueue = false;
    bool noNeedOpen = false;  // withdrawn while it was loaded
  };

  // screens
  bool IsKeyInUse(const std::string& key) const;
  PushReqCode CheckRequest(const std::string& uiName, const std::string& key) const;
  bool Open(WaitingUIData request, Ref<UIBase> ui);
  bool PushUI(UIStackData record, const UIParameter& data);
  void PopUI(UIStackData& record, UIParameter value);
  void Release(const UIStackData& record);
  // Screens are opened again and again, so an animation's end names the request that it belongs to.
  void OnEndEnterAnimation(std::int64_t inc);
  void OnEndExitAnimation(std::int64_t inc, const UIParameter& value);
  std::vector<UIStackData>::iterator Find(std::int64_t inc, UIState state);
  std::vector<UIStackData>::iterator Find(const Ref<UIBase>& ui);
  void HideCovered(const UIStackData& cover);
  void ShowUncovered();
  void Arrange(bool isAfterExit);

  // loading and keeping
  Task<> LoadNext(std::shared_ptr<WaitingUIData> request);
  Task<Ref<UIBase>> LoadUI(const UIData* row);
  void PumpRequests();
  void PoolingUI(const std::string& uiName, Ref<UIBase> ui);
  Ref<UIBase> TakeFromPool(const std::string& uiName);
  void ClearUIPool();

  // the dim layer
  void CreateDimLayer();
  void FitDimLayer();
  void FadeDimLayer();
  void OnClickDimLayer();

  // scenes
  Routine CoChangeScene(std::string sceneName, std::shared_ptr<SceneLoadAsyncOperationWrapper> change);
  Task<> PoolDefaultUI(std::string uiName, std::shared_ptr<int> left);
  void TearDownScreens();
  void DropRequests();
  void OnSceneLoaded(const std::string& sceneName, const UIParameter& defaultUIData);
  void ResetNodeRefs();

  SceneUITable table_;
  std::map<std::string, std::deque<Ref<UIBase>>> lobbyUIPool_;
  std::vector<UIStackData> uiStacks_;
  std::shared_ptr<WaitingUIData> currLoadingUIData_;
  std::deque<WaitingUIData> waitingUIDatas_, queuingUIDatas_;
  std::int64_t uiIncAcc_ = 0;
  bool hasUIFromQueue_ = false;

  std::string currentSceneName_;
  std::shared_ptr<SceneLoadAsyncOperationWrapper> sceneChange_;
  bool isBetweenScenes_ = false;  // the old screens are gone, the new ones not there yet
  bool hasStopped_ = false;
  Ref<engine::Canvas> mainCanvas_;
  Ref<SceneObject> canvasMainNode_, floatingNode_, recycles_;
  Ref<SceneObject> dimLayer_;
  bool isDimLayerOn_ = false;
  Ref<TopMenuBase> topMenu_;
  std::vector<std::string> blockBackKeySources_;
};
