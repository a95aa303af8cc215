/*
 * Takes requests for screens onto a stack and off it again. A push opens at once when the pool has
 * the screen; otherwise it waits for LateTick, which loads one screen at a time and hands it to
 * Open and PushUI. Each opened record carries a number from uiIncAcc_ that orders the stack and
 * lets the end of an animation find its record again. A record goes from Initialized through
 * Entering and Entered to Exiting, or straight from Entering to Exiting when closed early. Closed
 * screens return to the pool for their next opening.
 */
#include "ui/screens/SceneUIManager.h"

#include <algorithm>

#include "engine/controls/Input.h"
#include "engine/data/Resources.h"
#include "engine/ui/LayoutBox.h"
#include "foundation/Guard.h"
#include "foundation/ScreenLock.h"
#include "foundation/TSNLogger.h"

namespace {
// Kept by the World and not by the manager, so the static accessors need no instance.
struct Told {
  Event<UITransaction, const std::string&, Ref<UIBase>> transactions;
  Event<const std::string&> loadedScenes;
  Event<> scenesWithoutScreen;
};
}  // namespace

Event<UITransaction, const std::string&, Ref<UIBase>>& SceneUIManager::OnUITransactionEvent() {
  return World::Current().Own<Told>().transactions;
}
Event<const std::string&>& SceneUIManager::OnSceneLoadedEvent() { return World::Current().Own<Told>().loadedScenes; }
Event<>& SceneUIManager::OnSceneWithoutScreenEvent() { return World::Current().Own<Told>().scenesWithoutScreen; }

void SceneUIManager::Initialize() try {
  // Pooled screens hang here, apart from the canvas, whose objects go with the scene.
  recycles_ = &World::Current().Make("recycledUIs", &Object(), false);
  recycles_->MakeRect();
  ResetNodeRefs();
  SelectableBlockerManager::Instance().AddBlocker(this);
  const auto text = engine::Resources::Load<engine::TextAsset>("GameDatas/sceneUIDatas");
  table_.Read(text->text, {topMenuDefaultResPanelTypes, topMenuDefaultBtnTypes});
}
FAILS_WITH()

void SceneUIManager::Tick() {
  if (engine::Input::Current().WentUp(engine::Key::Back)) OnEventBackKey();
}

void SceneUIManager::LateTick() {
  FadeDimLayer();
  PumpRequests();
}

// ---- requests ----

bool SceneUIManager::IsKeyInUse(const std::string& key) const {
  // A screen on its way out has already given up its key, so it can be asked for again while the
  // old one still moves. The request being loaded stands in none of these lists; questions::Open
  // asks IsLoading about it.
  const auto hasKey = [&](const auto& one) { return one.key == key; };
  return std::ranges::any_of(uiStacks_,
                             [&](const UIStackData& one) { return one.state != UIState::Exiting && hasKey(one); }) ||
         std::ranges::any_of(waitingUIDatas_, hasKey) || std::ranges::any_of(queuingUIDatas_, hasKey);
}

PushReqCode SceneUIManager::CheckRequest(const std::string& uiName, const std::string& key) const {
  if (IsKeyInUse(key)) return PushReqCode::DuplicatedKey;
  if (table_.FindUI(uiName)) return PushReqCode::OK;
  TSNLogger::LogError("The table has no row for the screen '" + uiName + "'");
  return PushReqCode::NotExistUIName;
}

PushReqCode SceneUIManager::RequestPushUIWithKey(const std::string& uiName, const std::string& key, UIParameter data,
                                                 UICloseCallback closeCallback) {
  if (const PushReqCode refusal = CheckRequest(uiName, key); refusal != PushReqCode::OK) return refusal;
  // The number is drawn at the request, not at the opening, so a screen that loads slowly still
  // takes its place below those asked for after it.
  WaitingUIData request{table_.FindUI(uiName), uiIncAcc_++, key, std::move(data), std::move(closeCallback)};
  if (const Ref<UIBase> ui = TakeFromPool(uiName))
    return Open(std::move(request), ui) ? PushReqCode::OK : PushReqCode::Failed;
  waitingUIDatas_.push_back(std::move(request));
  return PushReqCode::OK;
}

PushReqCode SceneUIManager::RequestQueueUIWithKey(const std::string& uiName, const std::string& key, UIParameter data,
                                                  UICloseCallback closeCallback) {
  if (const PushReqCode refusal = CheckRequest(uiName, key); refusal != PushReqCode::OK) return refusal;
  // The 0 only fills the place: the real number is drawn when its turn comes, which puts it above
  // everything pushed until then.
  WaitingUIData request{table_.FindUI(uiName), 0, key, std::move(data), std::move(closeCallback), true};
  // It may skip the queue only if no queued screen is open or on its way and none waits before it.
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
  // Direct pushes go before queued ones. A queued request first moves to the waiting list and is
  // loaded by a later call.
  if (currLoadingUIData_ || isBetweenScenes_ || hasStopped_) return;
  if (!waitingUIDatas_.empty()) {
    currLoadingUIData_ = std::make_shared<WaitingUIData>(std::move(waitingUIDatas_.front()));
    waitingUIDatas_.pop_front();
    LoadNext(currLoadingUIData_).Forget();
  } else if (!hasUIFromQueue_ && !queuingUIDatas_.empty()) {
    waitingUIDatas_.push_back(std::move(queuingUIDatas_.front()));
    queuingUIDatas_.pop_front();
    waitingUIDatas_.back().inc = uiIncAcc_++;
    // Set from here until the screen is released, fails or is withdrawn; meanwhile the next in the
    // queue stays back.
    hasUIFromQueue_ = true;
  }
}

Task<> SceneUIManager::LoadNext(std::shared_ptr<WaitingUIData> request) {
  // The pool is asked again, as a screen of this name may have closed since the request was made.
  Ref<UIBase> ui = TakeFromPool(request->row->uiName);
  if (!ui) ui = co_await LoadUI(request->row);
  if (hasStopped_) co_return;
  // RequestPopUI may have let go of this request while it loaded, and the next may be loading by
  // now; that one must stay.
  if (currLoadingUIData_ == request) currLoadingUIData_ = nullptr;
  // Whoever set the mark has already settled hasUIFromQueue_. Clearing it here could free a place
  // that another queued screen holds by now.
  if (request->noNeedOpen) {
    if (ui) World::Current().Destroy(ui->Object());
  } else if (ui) {
    Open(std::move(*request), ui);
  } else if (request->fromQueue) {
    hasUIFromQueue_ = false;
  }
}

bool SceneUIManager::Open(WaitingUIData request, Ref<UIBase> ui) {
  // Needed for a screen that came straight from the pool and never passed PumpRequests.
  if (request.fromQueue) hasUIFromQueue_ = true;
  ui->Object().name = request.key;
  ui->Key = request.key;
  return PushUI({request.inc, request.row, request.key, ui, UIState::Initialized, request.fromQueue,
                 std::move(request.closeCallback)},
                request.data);
}

// ---- opening ----

// What a screen does wrong in a hook keeps nobody from opening or closing.
template <class Hook>
static void Guarded(Hook hook) try {
  hook();
}
FAILS_WITH()

// A screen that cannot be set up is taken back: it stands neither open nor half open.
bool SceneUIManager::PushUI(UIStackData record, const UIParameter& data) {
  const Ref<UIBase> ui = record.ui;
  // Copied, because the record is moved into the stack below while these are still needed.
  const std::string key = record.key, uiName = record.row->uiName;
  const std::int64_t inc = record.inc;
  try {
    if (record.row->isTopMenuOwn) CreateTopMenu();
    ui->Object().SetActive(true);
    engine::Layout::Run();  // a list must know its size before it is filled
    ui->Enter(data);
  } catch (...) {
    TSNLogger::LogError("The screen '" + uiName + "' could not be opened: " + engine::CaughtText());
    if (record.fromQueue) hasUIFromQueue_ = false;
    PoolingUI(uiName, ui);
    // CreateTopMenu may have brought in the menu for this screen; this hides it again if no screen
    // on the stack owns it.
    Arrange(true);
    return false;
  }
  // Told before the record joins the stack: a listener gets the screen here but would not find it
  // by GetUIBase yet.
  OnUITransactionEvent()(UITransaction::Entering, key, ui);
  record.state = UIState::Entering;
  record.openedAt = World::Current().clock.GameSeconds();
  // Sorted by number: if 4 and 6 are open and 5 has only now been loaded, it goes between them.
  const auto after = std::ranges::upper_bound(uiStacks_, inc, {}, &UIStackData::inc);
  uiStacks_.insert(after, std::move(record));
  Arrange(false);
  World::Current().arranges();  // the animation starts from the finished layout
  // Holds the number and not the record, since the stack may change before the animation ends, and
  // checks that the manager still exists.
  const auto ended = [self = Ref(this), inc] {
    if (self) self->OnEndEnterAnimation(inc);
  };
  try {
    ui->StartEnterAnimation(ended);
  } catch (...) {
    LogCaught(std::source_location::current());
    // An animation that fails counts as ended; otherwise the screen would stay Entering and block
    // taps and the back key. Should the end be told twice, the second finds no Entering record.
    ended();
  }
  return true;
}

std::vector<SceneUIManager::UIStackData>::iterator SceneUIManager::Find(const Ref<UIBase>& ui) {
  return std::ranges::find_if(uiStacks_, [&](const UIStackData& one) { return one.ui == ui; });
}

std::vector<SceneUIManager::UIStackData>::iterator SceneUIManager::Find(std::int64_t inc, UIState state) {
  return std::ranges::find_if(uiStacks_, [&](const UIStackData& one) { return one.inc == inc && one.state == state; });
}

void SceneUIManager::OnEndEnterAnimation(std::int64_t inc) {
  const auto record = Find(inc, UIState::Entering);
  if (record == uiStacks_.end()) return;  // it closes already
  record->state = UIState::Entered;
  // Copied before the hook, which may open or close screens and so make the iterator invalid.
  const std::string key = record->key;
  const Ref<UIBase> ui = record->ui;
  if (record->row->uiType == UIType::Cover) HideCovered(*record);
  Guarded([&] { ui->OnPostEnter(); });
  OnUITransactionEvent()(UITransaction::EnterFinished, key, ui);
}

// The screens from the lowest cover up to this one. Those below the lowest cover stay.
void SceneUIManager::HideCovered(const UIStackData& cover) {
  // With a main screen, cover A, popup B and the new cover C on the stack, A and B are hidden and
  // the main screen stays.
  bool isCovered = false;
  for (const UIStackData& below : uiStacks_) {
    if (&below == &cover) return;
    isCovered |= below.row->uiType == UIType::Cover;
    if (isCovered) below.ui->Object().SetActive(false);
  }
}

// After a cover has gone: from the top down to the next one.
void SceneUIManager::ShowUncovered() {
  // The counterpart of HideCovered: once C has gone from above main screen, cover A and popup B,
  // it shows B and A and stops there.
  for (auto record = uiStacks_.rbegin(); record != uiStacks_.rend(); ++record) {
    record->ui->Object().SetActive(true);
    if (record->row->uiType == UIType::Cover) return;
  }
}

// ---- closing ----

PopReqCode SceneUIManager::RequestPopUI(UIBase& ui, UIParameter value) {
  const auto record = Find(&ui);
  // A second close while the screen moves out is refused, so the value of the first one stands.
  if (record == uiStacks_.end() || record->state == UIState::Exiting) return PopReqCode::NotExist;
  PopUI(*record, std::move(value));
  return PopReqCode::OK;
}

PopReqCode SceneUIManager::RequestPopUI(const std::string& key, UIParameter value) {
  // The load cannot be called back, so it is marked and let go: LoadNext destroys what arrives,
  // and the next request need not wait for it. For requests withdrawn before opening, the value
  // goes unused and the close callback is not called with it.
  if (IsLoading(key)) {
    currLoadingUIData_->noNeedOpen = true;
    if (currLoadingUIData_->fromQueue) hasUIFromQueue_ = false;
    currLoadingUIData_ = nullptr;
    return PopReqCode::OK;
  }
  const auto hasKey = [&](const WaitingUIData& one) { return one.key == key; };
  if (const auto withdrawn = std::ranges::find_if(waitingUIDatas_, hasKey); withdrawn != waitingUIDatas_.end()) {
    if (withdrawn->fromQueue) hasUIFromQueue_ = false;
    waitingUIDatas_.erase(withdrawn);
    return PopReqCode::OK;
  }
  // A request still in the queue has not set hasUIFromQueue_, so nothing needs clearing.
  if (std::erase_if(queuingUIDatas_, hasKey) > 0) return PopReqCode::OK;
  for (UIStackData& record : uiStacks_)
    if (record.key == key) return RequestPopUI(*record.ui, std::move(value));
  return PopReqCode::NotExist;
}

PopReqCode SceneUIManager::RequestPopTopUI(UIParameter value) {
  // The lowest screen cannot be closed this way.
  if (uiStacks_.size() < 2) return PopReqCode::NotExist;
  return RequestPopUI(*uiStacks_.back().ui, std::move(value));
}

void SceneUIManager::PopUI(UIStackData& record, UIParameter value) {
  const Ref<UIBase> ui = record.ui;
  // Set before Leave, so that a screen that asks to close from within that hook is refused instead
  // of closing twice.
  record.state = UIState::Exiting;
  // Key, number and screen are copied while the record is sure to exist; Leave and the listeners
  // may change the stack and leave the reference dangling.
  const std::string key = record.key;
  const auto ended = [self = Ref(this), inc = record.inc, value = std::move(value)] {
    if (self) self->OnEndExitAnimation(inc, value);
  };
  Guarded([&] { ui->Leave(); });
  OnUITransactionEvent()(UITransaction::Exiting, key, ui);
  try {
    ui->StartExitAnimation(ended);
  } catch (...) {
    LogCaught(std::source_location::current());
    ended();
  }
}

void SceneUIManager::OnEndExitAnimation(std::int64_t inc, const UIParameter& value) {
  const auto found = Find(inc, UIState::Exiting);
  if (found == uiStacks_.end()) return;  // it was swept away meanwhile
  const UIStackData record = std::move(*found);
  // Off the stack before any hook or callback runs, so these see it as it will be and may open
  // screens themselves.
  uiStacks_.erase(found);
  if (record.row->uiType == UIType::Cover) ShowUncovered();
  Arrange(true);
  // Before the callback: the screen is back in the pool and its place in the queue is free, so a
  // callback that opens the same screen again can take it from there.
  Release(record);
  if (record.closeCallback) Guarded([&] { record.closeCallback(value); });
  OnUITransactionEvent()(UITransaction::ExitFinished, record.key, record.ui);
}

// What has left the stack is kept for its next opening.
void SceneUIManager::Release(const UIStackData& record) {
  Guarded([&] { record.ui->OnPostExit(); });
  PoolingUI(record.row->uiName, record.ui);
  if (record.fromQueue) hasUIFromQueue_ = false;
}

void SceneUIManager::PopAllUI() {
  if (uiStacks_.size() < 2) return;
  // These go without exit animations or transaction events. Their callbacks are not called but die
  // with this vector, upon which an open question answers itself with nothing.
  const std::vector<UIStackData> swept(std::make_move_iterator(uiStacks_.begin() + 1),
                                       std::make_move_iterator(uiStacks_.end()));
  // Cuts off the moved-from records before a hook can meet them.
  uiStacks_.resize(1);
  uiStacks_.front().ui->Object().SetActive(true);
  Arrange(true);
  for (auto record = swept.rbegin(); record != swept.rend(); ++record) {
    // One that was already moving out has had its Leave in PopUI.
    if (record->state != UIState::Exiting) Guarded([&] { record->ui->Leave(); });
    Release(*record);
  }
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
  // Removes a single entry, so a source that stands in the list twice still blocks until its
  // second release.
  const auto source = std::ranges::find(blockBackKeySources_, srcKey);
  if (source != blockBackKeySources_.end()) blockBackKeySources_.erase(source);
}

static bool IsMoving(auto state) { return state == decltype(state)::Entering || state == decltype(state)::Exiting; }

// A popup can be used before it can be left: whoever taps a sign twice would close what he has just opened.
void SceneUIManager::OnEventBackKey() {
  constexpr double secondTap = 0.5;
  const double now = World::Current().clock.GameSeconds();
  const auto isNew = [now](const UIStackData& record) {
    // A popup opened at 10.0 seconds holds the key off until 10.5, wherever it stands on the
    // stack.
    return IsMoving(record.state) || (record.row->uiType == UIType::Popup && now < record.openedAt + secondTap);
  };
  if (hasStopped_ || isSceneChanging || !waitingUIDatas_.empty() || !blockBackKeySources_.empty() ||
      ScreenLock::IsLock() || ScreenMultiLock::IsLock() || std::ranges::any_of(uiStacks_, isNew))
    return;
  // One screen's answer may close others: the key goes on to the next that is still open.
  const auto isOpen = [this](const Ref<UIBase>& ui) {
    return std::ranges::any_of(
        uiStacks_, [&](const UIStackData& record) { return record.ui == ui && record.state != UIState::Exiting; });
  };
  // A copy, because OnBackButton may close screens during the walk; isOpen looks each one up in
  // the real stack before it is asked.
  std::vector<Ref<UIBase>> screens;
  for (const UIStackData& record : uiStacks_) screens.push_back(record.ui);
  for (auto ui = screens.rbegin(); ui != screens.rend(); ++ui) {
    if (!isOpen(*ui)) continue;
    // A screen that sets this passes the key on to the one below; left false, the key ends with
    // it.
    bool offPrevUI = false;
    (*ui)->OnBackButton(offPrevUI);
    if (!offPrevUI) return;
  }
}

bool SceneUIManager::IsAllowSelectable(const std::string&) {
  // Requests in the queue do not count: they wait for an open screen to close, and that one must
  // still take taps.
  return !hasStopped_ && waitingUIDatas_.empty() && !currLoadingUIData_ &&
         std::ranges::none_of(uiStacks_, [](const UIStackData& one) { return IsMoving(one.state); });
}
