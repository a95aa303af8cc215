/*
 * Shows one friend's animator out of a list; a touch plays its act once and then lets it idle.
 */
#include "album/screens/CollectionAnimationHandler.h"

#include "engine/ui/Animator.h"

void CollectionAnimationHandler::Show(int collectionKey) {
  shown_ = friends.at(static_cast<std::size_t>(collectionKey));
  for (const Ref<engine::Animator>& one : friends) one->Object().SetActive(one == shown_);
}

void CollectionAnimationHandler::OnClickCollection() {
  // An act still running is stopped first, so its wait cannot switch the new act to idle.
  acting_.Stop();
  acting_ = CoAct();
}

Routine CollectionAnimationHandler::CoAct() {
  co_await Seconds(shown_->Play("act"));
  shown_->Play("idle");
}
