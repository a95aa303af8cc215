/*
 * Shows popups as a stack of items, each with its callback and the items that wait behind it.
 * Showing lifts the popup above the top one, pushes it and awaits its motion; closing takes the
 * item off first, awaits the motion, tells the callback and then brings up the next that waits.
 * Both hold a Change meanwhile, which keeps other openings and closings out. Clear may end it
 * early, so both look after the motion whether their Change is still on.
 */
#include "spare/popups/PopupManager.h"

#include <algorithm>
#include <utility>

#include "foundation/TSNLogger.h"
#include "ui/screens/SceneUIManager.h"

static constexpr const char* backKeySource = "PopupManager";

// The time in which a popup comes or goes. It may be over early: when all popups are swept away.
class PopupManager::Change {
 public:
  explicit Change(PopupManager& manager) : manager_(manager) {
    manager.HoldBackKey();
    manager.locks_ = std::make_shared<ChangeLocks>();
    locks_ = manager.locks_;
  }
  ~Change() {
    // After Clear the manager may already hold the lock of a newer Change. This one's weak pointer
    // has expired by then, so it leaves that lock alone.
    if (IsOn()) manager_.locks_.reset();
  }
  Change(const Change&) = delete;
  bool IsOn() const { return !locks_.expired(); }

 private:
  PopupManager& manager_;
  std::weak_ptr<ChangeLocks> locks_;
};

// ---- popups by name ----

bool PopupManager::Add(const std::string& popupName, Ref<PopupHandler> popup) {
  const bool isNew = popups_.try_emplace(popupName, popup).second;
  if (!isNew) TSNLogger::LogWarning("there is a popup " + popupName + " already");
  return isNew;
}

Ref<PopupHandler> PopupManager::Find(const std::string& popupName) {
  if (const auto known = popups_.find(popupName); known != popups_.end()) return known->second;
  const Ref<PopupHandler> popup = MemoryPolicy->LoadPopup(popupName);
  if (popup)
    popups_[popupName] = popup;
  else
    TSNLogger::LogWarning("POPUP NOT EXIST: " + popupName);
  return popup;
}

// One that has been opened anew meanwhile, or is to open, stays.
void PopupManager::Destroy(const std::string& popupName) {
  // The policy is asked just when no item on the stack, nor one waiting behind it, bears the name.
  // For a popup of a scene it says false, and the entry stays for the next Show.
  if (!Holds(stack_, popupName) && MemoryPolicy->DestroyPopup(popupName)) popups_.erase(popupName);
}

bool PopupManager::Holds(const std::vector<Item>& items, const std::string& popupName) {
  return std::ranges::any_of(
      items, [&](const Item& item) { return item.popup->GetName() == popupName || Holds(item.waiting, popupName); });
}

// ---- opening ----

void PopupManager::Show(const std::string& popupName, UIParameter param, CloseCallback closeCallback) {
  if (const Ref<PopupHandler> popup = Find(popupName))
    ShowItem({popup, std::move(param), std::move(closeCallback), {}}).Forget();
}

void PopupManager::Queue(const std::string& popupName, UIParameter param, CloseCallback closeCallback) {
  if (const Ref<PopupHandler> popup = Find(popupName))
    QueueItem({popup, std::move(param), std::move(closeCallback), {}});
}

namespace {

// Gives the value to whoever awaits it; nothing once nobody is left who could call it.
struct Answer {
  Signal<UIParameter> value;
  // A refused or dropped popup takes its callback along, and this goes with the last copy of it.
  // Whoever awaits then gets an empty value instead of waiting forever.
  ~Answer() {
    if (!value.IsGiven()) value.Give();
  }
};
PopupManager::CloseCallback AnswerTo(Signal<UIParameter> signal) {
  return [answer = std::make_shared<Answer>(signal)](const UIParameter& value) { answer->value.Give(value); };
}

}  // namespace

Task<UIParameter> PopupManager::ShowAsync(std::string popupName, UIParameter param) {
  const Signal<UIParameter> answer;
  Show(popupName, std::move(param), AnswerTo(answer));
  co_await answer.Given();
  co_return answer.Value();
}

Task<UIParameter> PopupManager::QueueAsync(std::string popupName, UIParameter param) {
  const Signal<UIParameter> answer;
  Queue(popupName, std::move(param), AnswerTo(answer));
  co_await answer.Given();
  co_return answer.Value();
}

Task<> PopupManager::ShowItem(Item item) {
  const Ref<PopupHandler> popup = item.popup;
  if (IsChanging() || popup->IsActivePopup()) {
    TSNLogger::LogWarning(popup->GetName() + (IsChanging() ? " comes while another changes" : " is open already"));
    co_return;
  }
  // Read before the push, while the top is still the popup below. If its highest canvas is at 5,
  // the new one is lifted by 6; on an empty stack it is lifted by 1.
  const int below = stack_.empty() ? 0 : CurrentPopup()->GetSortingOrder();
  const Change change(*this);
  // A copy, for the item moves to the stack and may be swept from there before OnDidEnter.
  const UIParameter param = item.param;
  popup->AddSortingOrder(below + 1);
  stack_.push_back(std::move(item));
  popup->Show();
  Tell([&] { popup->OnWillEnter(param); }, PopupEvent::Instance().OnWillEnter);
  if (GlobalAnimation && GlobalAnimation->CanAnimateIn(popup->GetName()))
    co_await GlobalAnimation->CoShowAnimation();
  else if (const Ref<IAnimationHandler> animation = popup->GetAnimation())
    co_await animation->CoShowAnimation();
  // Either Clear has already made it leave or its object is gone: it must not hear that it
  // entered, nor get the back key.
  if (!change.IsOn() || !popup) co_return;
  Tell([&] { popup->OnDidEnter(param); }, PopupEvent::Instance().OnDidEnter);
  EscapeButtonHandler::Instance()->PushListener(popup);
}

void PopupManager::QueueItem(Item item) {
  if (stack_.empty()) return ShowItem(std::move(item)).Forget();
  // The lists stay flat: when B comes with C and D behind it and X waits already, the top gets X,
  // B, C, D. CloseItem relies on this, for it overwrites the list of the one it brings up.
  std::vector<Item> behind = std::exchange(item.waiting, {});
  std::vector<Item>& waiting = stack_.back().waiting;
  waiting.push_back(std::move(item));
  std::ranges::move(behind, std::back_inserter(waiting));
}

// ---- closing ----

PopupManager::Item PopupManager::TakeTop() {
  Item top = std::move(stack_.back());
  stack_.pop_back();
  return top;
}

void PopupManager::Close(UIParameter value, bool destroy) {
  if (!IsChanging() && !stack_.empty()) CloseItem(TakeTop(), std::move(value), destroy, Way::Animated).Forget();
}

void PopupManager::CloseAll(UIParameter value, bool destroy) {
  if (!IsChanging()) CloseOneByOne(std::move(value), destroy).Forget();
}

// What its end brings up may still be coming.
Task<> PopupManager::CloseOneByOne(UIParameter value, bool destroy) {
  // What waits behind a popup comes onto the stack as that one closes, so the loop gets to it as
  // well.
  while (!stack_.empty()) {
    co_await CloseItem(TakeTop(), value, destroy, Way::Animated);
    if (IsChanging()) co_await Until([this] { return !IsChanging(); });
  }
}

void PopupManager::CloseByName(const std::string& popupName, UIParameter value, bool destroy) {
  const auto named = std::ranges::find(stack_, popupName, [](const Item& item) { return item.popup->GetName(); });
  if (IsChanging() || named == stack_.end()) return;
  Item item = std::move(*named);
  stack_.erase(named);
  CloseItem(std::move(item), std::move(value), destroy, Way::Animated).Forget();
}

void PopupManager::CloseImmediate(UIParameter value) {
  if (!IsChanging() && !stack_.empty()) CloseItem(TakeTop(), std::move(value), false, Way::Immediate).Forget();
}

void PopupManager::CloseAllImmediate(UIParameter value, bool destroy) {
  // Counted once at the start, so that callbacks which open popups again can't keep the loop
  // running.
  for (int left = GetPopupStackCount(); left > 0 && !IsChanging() && !stack_.empty(); --left)
    CloseItem(TakeTop(), value, destroy, Way::Immediate).Forget();
}

// The first one that waits behind it comes next, and takes the others along.
Task<> PopupManager::CloseItem(Item item, UIParameter value, bool destroy, Way way) {
  const Ref<PopupHandler> popup = item.popup;
  const std::string name = popup->GetName();
  bool isSwept = false;
  {
    // The block ends the change before the callback runs, so that the callback may open a popup
    // itself; within the block that would be refused.
    const Change change(*this);
    leaving_ = popup;
    Tell([&] { popup->OnWillLeave(); }, PopupEvent::Instance().OnWillLeave);
    if (way == Way::Immediate)
      item.waiting.clear();
    else if (GlobalAnimation && GlobalAnimation->CanAnimateOut(name))
      co_await GlobalAnimation->CoHideAnimation();
    else if (const Ref<IAnimationHandler> animation = popup->GetAnimation())
      co_await animation->CoHideAnimation();
    // Asked before the block ends. After a sweep Clear has already called Leave through leaving_,
    // and OnDidLeave must not be told twice.
    isSwept = !change.IsOn();
    if (popup && !isSwept) Leave(popup);
  }
  UniversalUtility::InvokeSafely(item.closeCallback, value);
  DropDestroyed(item.waiting);
  if (!isSwept && !item.waiting.empty()) {
    // Of B, C, D the first becomes next, with C and D behind it.
    Item next = std::move(item.waiting.front());
    next.waiting.assign(std::move_iterator(item.waiting.begin() + 1), std::move_iterator(item.waiting.end()));
    item.waiting.clear();
    if (IsChanging())
      QueueItem(std::move(next));
    else
      co_await ShowItem(std::move(next));
  }
  // Comes after the next is shown, so that Destroy finds the name on the stack if it is the same
  // popup again.
  if (destroy) Destroy(name);
  ReleaseBackKey().Forget();
}

// Takes the Ref by value, since Clear passes leaving_ itself, which is emptied here.
void PopupManager::Leave(Ref<PopupHandler> popup) {
  Tell([&] { popup->OnDidLeave(); }, PopupEvent::Instance().OnDidLeave);
  popup->ResetSortingOrder();
  popup->Hide();
  leaving_ = {};
  EscapeButtonHandler::Instance()->Remove(popup);
}

// The stack and the lock are emptied first, so that whoever is told below finds nothing open, and
// coroutines that still await a motion see on waking that they were swept. The callbacks come
// after all have left, for they may open new popups.
void PopupManager::Clear() {
  std::vector<Item> swept = std::exchange(stack_, {});
  locks_.reset();
  if (!swept.empty()) Tell([&] { swept.back().popup->OnWillLeave(); }, PopupEvent::Instance().OnWillLeave);
  if (leaving_) Leave(leaving_);
  for (const Item& item : swept) Leave(item.popup);
  for (const Item& item : swept) {
    UniversalUtility::InvokeSafely(item.closeCallback, UIParameter{});
    for (const Item& behind : item.waiting) UniversalUtility::InvokeSafely(behind.closeCallback, UIParameter{});
  }
  ReleaseBackKey().Forget();
}

std::vector<Ref<PopupHandler>> PopupManager::GetOpenedPopups() const {
  std::vector<Ref<PopupHandler>> popups;
  for (const Item& item : stack_) popups.push_back(item.popup);
  return popups;
}

// ---- popups that are gone ----

void PopupManager::DropDestroyed(std::vector<Item>& items) {
  std::erase_if(items, [](const Item& item) { return !item.popup; });
  for (Item& item : items) DropDestroyed(item.waiting);
}

void PopupManager::ForgetDestroyed() {
  std::erase_if(popups_, [](const auto& entry) { return !entry.second; });
  DropDestroyed(stack_);
  ReleaseBackKey().Forget();
}

// ---- the back key ----

void PopupManager::HoldBackKey() {
  if (!std::exchange(holdsBackKey_, true)) SceneUIManager::Instance()->BlockBackKey(backKeySource);
}

// Not in the frame of the press that closed the last popup.
Task<> PopupManager::ReleaseBackKey() {
  co_await NextFrame();
  // Asked anew after the wait, as another popup may have opened meanwhile. The flag is lowered
  // last in the test; if several of these wait, the others find it down and do nothing.
  if (!stack_.empty() || IsChanging() || !std::exchange(holdsBackKey_, false)) co_return;
  SceneUIManager::Instance()->ReleaseBackKey(backKeySource);
}
