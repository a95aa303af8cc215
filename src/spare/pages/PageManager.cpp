#include "spare/pages/PageManager.h"

#include <utility>

// Whoever waits for a transition may come back to a scene that is gone, or to pages that were cleared.
Task<bool> PageManager::ChangeAsync(std::string name, UIParameter param, bool enableTransition) {
  const Ref<PageHandler> next = IsChanging() ? Ref<PageHandler>() : Find(name);
  if (!next) co_return false;
  const auto locks = std::make_shared<ChangeLocks>();
  change_ = locks;
  const std::shared_ptr<IPageTransition> transition = enableTransition ? Transition : nullptr;
  if (current_) {
    BeginToLeave();
    if (transition) co_await transition->TransitionOut(current_);
    if (change_.lock() != locks || !next) co_return false;
    if (current_) Leave();
  }
  current_ = next;
  isLeaving_ = false;
  next->Show();
  Tell([&] { next->OnWillEnter(param); }, GameSceneEvent::Instance().OnWillEnter);
  if (transition) co_await transition->TransitionIn(next);
  if (change_.lock() != locks || !next) co_return false;
  EscapeButtonHandler::Instance()->Insert(0, next);
  Tell([&] { next->OnDidEnter(param); }, GameSceneEvent::Instance().OnDidEnter);
  co_return true;
}

// Once, also when the pages are cleared while it is on its way.
void PageManager::BeginToLeave() {
  if (!std::exchange(isLeaving_, true))
    Tell([this] { current_->OnWillLeave(); }, GameSceneEvent::Instance().OnWillLeave);
}

void PageManager::Leave() {
  Tell([this] { current_->OnDidLeave(); }, GameSceneEvent::Instance().OnDidLeave);
  current_->Hide();
  EscapeButtonHandler::Instance()->Remove(current_);
}

void PageManager::Clear() {
  change_.reset();
  if (!current_) return;
  BeginToLeave();
  Leave();
  current_ = {};
}

// With its scene, without having left.
void PageHandler::Left() {
  if (EscapeButtonHandler::HasInstance()) EscapeButtonHandler::Instance()->Remove(this);
}
