#include "ui/screens/SceneUIManager.h"

#include <algorithm>

#include "engine/controls/Input.h"
#include "engine/data/Resources.h"
#include "foundation/Guard.h"

void SceneUIManager::Initialize() try {
  recycles_ = &World::Current().Make("recycledUIs", &Object(), false);
  recycles_->MakeRect();
  ResetNodeRefs();
  SelectableBlockerManager::Instance().AddBlocker(*this);
  const auto text = engine::Resources::Load<engine::TextAsset>("GameDatas/sceneUIDatas");
  table_.Read(text->text, {topMenuDefaultResPanelTypes, topMenuDefaultBtnTypes});
}
FAILS_WITH()

void SceneUIManager::Destroyed() { SelectableBlockerManager::Instance().RemoveBlocker(*this); }

void SceneUIManager::Tick() {
  if (engine::Input::Current().WentUp(engine::Key::Back)) OnEventBackKey();
}

void SceneUIManager::LateTick() {
  FadeDimLayer();
  PumpRequests();
}

// ---- requests ----

bool SceneUIManager::IsKeyInUse(const std::string& key) const {
  const auto hasKey = [&](const auto& one) { return one.key == key; };
  return std::any_of(uiStacks_.begin(), uiStacks_.end(),
                     [&](const UIStackData& one) { return one.state != UIState::Exiting && hasKey(one); }) ||
         std::any_of(waitingUIDatas_.begin(), waitingUIDatas_.end(), hasKey) ||
         std::any_of(queuingUIDatas_.begin(), queuingUIDatas_.end(), hasKey);
}

PushReqCode SceneUIManager::CheckRequest(const std::string& uiName, const std::string& key) const {
  if (IsKeyInUse(key)) return PushReqCode::DuplicatedKey;
  return table_.FindUI(uiName) ? PushReqCode::OK : PushReqCode::NotExistUIName;
}

PushReqCode SceneUIManager::RequestPushUIWithKey(const std::string& uiName, const std::string& key, UIParameter data,
                                                 UICloseCallback closeCallback) {
  if (const PushReqCode refusal = CheckRequest(uiName, key); refusal != PushReqCode::OK) return refusal;
  WaitingUIData request{table_.FindUI(uiName), uiIncAcc_++, key, std::move(data), std::move(closeCallback)};
  if (const Ref<UIBase> ui = TakeFromPool(uiName))
    return Open(std::move(request), ui) ? PushReqCode::OK : PushReqCode::Failed;
  waitingUIDatas_.push_back(std::move(request));
  return PushReqCode::OK;
}

PushReqCode SceneUIManager::RequestQueueUIWithKey(const std::string& uiName, const std::string& key, UIParameter data,
                                                  UICloseCallback closeCallback) {
  if (const PushReqCode refusal = CheckRequest(uiName, key); refusal != PushReqCode::OK) return refusal;
  WaitingUIData request{table_.FindUI(uiName), 0, key, std::move(data), std::move(closeCallback), true};
  if (!hasUIFromQueue_ && queuingUIDatas_.empty())
    if (const Ref<UIBase> ui = TakeFromPool(uiName)) {
      request.inc = uiIncAcc_++;
      return Open(std::move(request), ui) ? PushReqCode::OK : PushReqCode::Failed;
    }
  queuingUIDatas_.push_back(std::move(request));
  return PushReqCode::OK;
}

// One screen is loaded at a time, in the order of the requests.
void SceneUIManager::PumpRequests() {
  if (currLoadingUIData_) return;
  if (!waitingUIDatas_.empty()) {
    currLoadingUIData_ = std::make_shared<WaitingUIData>(std::move(waitingUIDatas_.front()));
    waitingUIDatas_.pop_front();
    LoadNext(currLoadingUIData_).Forget();
  } else if (!hasUIFromQueue_ && !queuingUIDatas_.empty()) {
    waitingUIDatas_.push_back(std::move(queuingUIDatas_.front()));
    queuingUIDatas_.pop_front();
    waitingUIDatas_.back().inc = uiIncAcc_++;
    hasUIFromQueue_ = true;
  }
}

Task<> SceneUIManager::LoadNext(std::shared_ptr<WaitingUIData> request) {
  Ref<UIBase> ui = TakeFromPool(request->row->uiName);
  if (!ui) ui = co_await LoadUI(request->row);
  if (currLoadingUIData_ == request) currLoadingUIData_ = nullptr;
  if (request->noNeedOpen) {
    if (ui) World::Current().Destroy(ui->Object());
  } else if (ui) {
    Open(std::move(*request), ui);
  } else if (request->fromQueue) {
    hasUIFromQueue_ = false;
  }
}

bool SceneUIManager::Open(WaitingUIData request, Ref<UIBase> ui) {
  if (request.fromQueue) hasUIFromQueue_ = true;
  ui->Object().name = request.key;
  ui->Key = request.key;
  return PushUI({request.inc, request.row, request.key, ui, UIState::Initialized, request.fromQueue,
                 std::move(request.closeCallback)},
                request.data);
}

// ---- opening ----

// A screen that cannot be set up is taken back: it stands neither open nor half open.
bool SceneUIManager::PushUI(UIStackData record, const UIParameter& data) {
  const Ref<UIBase> ui = record.ui;
  const std::string key = record.key, uiName = record.row->uiName;
  const bool fromQueue = record.fromQueue;
  try {
    if (record.row->isTopMenuOwn) {
      CreateTopMenu();
      if (topMenu_) topMenu_->SetState(record.row->topMenuState);
    }
    ui->Object().SetActive(true);
    ui->OnPreEnter(data);
  } catch (...) {
    engine::Log::Error("The screen '" + uiName + "' could not be opened: " + engine::CaughtText());
    if (fromQueue) hasUIFromQueue_ = false;
    PoolingUI(uiName, ui);
    return false;
  }
  OnUITransactionEvent(UITransaction::Entering, key, ui);
  record.state = UIState::Entering;
  const auto after = std::upper_bound(uiStacks_.begin(), uiStacks_.end(), record.inc,
                                      [](std::int64_t inc, const UIStackData& other) { return inc < other.inc; });
  uiStacks_.insert(after, std::move(record));
  Arrange(false);
  World::Current().arranges();  // the animation starts from the finished layout
  ui->StartEnterAnimation([self = Ref<SceneUIManager>(this), ui] {
    if (self) self->OnEndEnterAnimation(ui);
  });
  return true;
}

std::vector<SceneUIManager::UIStackData>::iterator SceneUIManager::Find(const Ref<UIBase>& ui) {
  return std::find_if(uiStacks_.begin(), uiStacks_.end(), [&](const UIStackData& one) { return one.ui == ui; });
}

void SceneUIManager::OnEndEnterAnimation(Ref<UIBase> ui) {
  const auto record = Find(ui);
  if (record == uiStacks_.end() || record->state != UIState::Entering) return;
  record->state = UIState::Entered;
  const std::string key = record->key;
  if (record->row->uiType == UIType::Cover) HideCovered(*record);
  ui->OnPostEnter();
  OnUITransactionEvent(UITransaction::EnterFinished, key, ui);
}

// The screens from the lowest cover up to this one. Those below the lowest cover stay.
void SceneUIManager::HideCovered(const UIStackData& cover) {
  bool isCovered = false;
  for (const UIStackData& below : uiStacks_) {
    if (&below == &cover) return;
    isCovered |= below.row->uiType == UIType::Cover;
    if (isCovered) below.ui->Object().SetActive(false);
  }
}

// After a cover has gone: from the top down to the next one.
void SceneUIManager::ShowUncovered() {
  for (auto record = uiStacks_.rbegin(); record != uiStacks_.rend(); ++record) {
    record->ui->Object().SetActive(true);
    if (record->row->uiType == UIType::Cover) return;
  }
}

// ---- closing ----

PopReqCode SceneUIManager::RequestPopUI(UIBase& ui, UIParameter value) {
  const auto record = Find(&ui);
  if (record == uiStacks_.end() || record->state == UIState::Exiting) return PopReqCode::NotExist;
  PopUI(*record, std::move(value));
  return PopReqCode::OK;
}

PopReqCode SceneUIManager::RequestPopUI(const std::string& key, UIParameter value) {
  const auto withdrawn = std::find_if(waitingUIDatas_.begin(), waitingUIDatas_.end(),
                                      [&](const WaitingUIData& one) { return one.key == key; });
  if (withdrawn != waitingUIDatas_.end()) {
    if (withdrawn->fromQueue) hasUIFromQueue_ = false;
    waitingUIDatas_.erase(withdrawn);
    return PopReqCode::OK;
  }
  for (UIStackData& record : uiStacks_)
    if (record.key == key) return RequestPopUI(*record.ui, std::move(value));
  return PopReqCode::NotExist;
}

PopReqCode SceneUIManager::RequestPopTopUI(UIParameter value) {
  if (uiStacks_.size() < 2) return PopReqCode::NotExist;
  return RequestPopUI(*uiStacks_.back().ui, std::move(value));
}

void SceneUIManager::PopUI(UIStackData& record, UIParameter value) {
  const Ref<UIBase> ui = record.ui;
  record.state = UIState::Exiting;
  const std::string key = record.key;
  ui->OnPreExit();
  OnUITransactionEvent(UITransaction::Exiting, key, ui);
  ui->StartExitAnimation([self = Ref<SceneUIManager>(this), ui, value = std::move(value)] {
    if (self) self->OnEndExitAnimation(ui, value);
  });
}

void SceneUIManager::OnEndExitAnimation(Ref<UIBase> ui, const UIParameter& value) {
  const auto found = Find(ui);
  if (found == uiStacks_.end() || found->state != UIState::Exiting) return;  // it was swept away meanwhile
  const UIStackData record = std::move(*found);
  uiStacks_.erase(found);
  if (record.row->uiType == UIType::Cover) ShowUncovered();
  Arrange(true);
  ui->OnPostExit();
  PoolingUI(record.row->uiName, ui);
  if (record.fromQueue) hasUIFromQueue_ = false;
  if (record.closeCallback) try {
      record.closeCallback(value);
    } catch (...) {
      LogCaught(std::source_location::current());
    }
  OnUITransactionEvent(UITransaction::ExitFinished, record.key, ui);
}

void SceneUIManager::PopAllUI() {
  while (uiStacks_.size() > 1) {
    const UIStackData record = std::move(uiStacks_.back());
    uiStacks_.pop_back();
    if (record.state != UIState::Exiting) record.ui->OnPreExit();
    record.ui->OnPostExit();
    PoolingUI(record.row->uiName, record.ui);
    if (record.fromQueue) hasUIFromQueue_ = false;
  }
  if (!uiStacks_.empty()) uiStacks_.back().ui->Object().SetActive(true);
  Arrange(true);
}

// ---- questions ----

Ref<UIBase> SceneUIManager::GetUIBase(const std::string& uiKey) const {
  for (const UIStackData& record : uiStacks_)
    if (record.key == uiKey) return record.ui;
  return {};
}

int SceneUIManager::CurrentUICount() const {
  return static_cast<int>(queuingUIDatas_.size() + waitingUIDatas_.size() + uiStacks_.size());
}

std::vector<std::string> SceneUIManager::GetAllLoadedUIKeys() const {
  std::vector<std::string> keys;
  for (const UIStackData& record : uiStacks_) keys.push_back(record.key);
  return keys;
}

// ---- the back key and taps ----

void SceneUIManager::ReleaseBackKey(const std::string& srcKey) {
  const auto source = std::find(blockBackKeySources_.begin(), blockBackKeySources_.end(), srcKey);
  if (source != blockBackKeySources_.end()) blockBackKeySources_.erase(source);
}

static bool IsMoving(auto state) { return state == decltype(state)::Entering || state == decltype(state)::Exiting; }

void SceneUIManager::OnEventBackKey() {
  const auto isMoving = [](const UIStackData& record) { return IsMoving(record.state); };
  if (isSceneChanging || !waitingUIDatas_.empty() || !blockBackKeySources_.empty() ||
      std::any_of(uiStacks_.begin(), uiStacks_.end(), isMoving))
    return;
  std::vector<Ref<UIBase>> screens;
  for (const UIStackData& record : uiStacks_) screens.push_back(record.ui);
  for (auto ui = screens.rbegin(); ui != screens.rend(); ++ui) {
    bool offPrevUI = false;
    (*ui)->OnBackButton(offPrevUI);
    if (!offPrevUI) return;
  }
}

bool SceneUIManager::IsAllowSelectable(const std::string&) {
  return waitingUIDatas_.empty() && !currLoadingUIData_ &&
         std::none_of(uiStacks_.begin(), uiStacks_.end(), [](const UIStackData& one) { return IsMoving(one.state); });
}
