/*
 * Init hides the ribbon and keeps the listener, which CoStartAnimation tells after 1.7 seconds
 * whether skipping is allowed.
 */
#include "puzzle/views/ClearRibbon.h"

void ClearRibbon::Init(Ref<SkipListener> listener, bool isForBeginners) {
  listener_ = listener;
  isForBeginners_ = isForBeginners;
  ribbon->SetActive(false);
}

Routine ClearRibbon::CoStartAnimation() {
  ribbon->SetActive(true);
  co_await Seconds(1.7f);
  if (listener_) listener_->SetSkippable(!isForBeginners_);
}
