#include "puzzle/views/ClearRibbon.h"

#include "player/Root.h"

void ClearRibbon::Init(Ref<SkipListener> listener) {
  listener_ = listener;
  ribbon->SetActive(false);
}

// Beginners see the whole show.
Routine ClearRibbon::CoStartAnimation() {
  ribbon->SetActive(true);
  co_await Seconds(1.7f);
  const int level = Root::Data().currentLevel.stage + 1;
  if (listener_) listener_->SetSkippable(level >= 4);
}
