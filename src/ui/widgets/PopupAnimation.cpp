/*
 * Runs the popup motions and lets a routine wait for their end. Each kind builds one tween and
 * hands it to Play, which keeps a single sequence for the popup and appends the callback behind
 * the tween. The two Co routines pass a callback that gives a signal, and then wait for it.
 */
#include "ui/widgets/PopupAnimation.h"

#include "platform/TaskManager.h"

static constexpr Vec3 above{0, 1200, 0};

Routine PopupAnimation::CoShowAnimation() {
  const Signal<> shown;
  AnimateShow([shown] { shown.Give(); });
  // The motion may have ended inside AnimateShow already, so the signal is asked before it is
  // waited for.
  if (!shown.IsGiven()) co_await shown.Given();
}

Routine PopupAnimation::CoHideAnimation() {
  const Signal<> hidden;
  AnimateClose([hidden] { hidden.Give(); });
  if (!hidden.IsGiven()) co_await hidden.Given();
}

void PopupAnimation::Play(Tween motion, std::function<void()> onComplete) {
  sequence_.Kill();
  sequence_ = Sequence::Begin();
  sequence_.Append(motion);
  if (onComplete) sequence_.AppendCall(std::move(onComplete));
}

// ---- PopupAnimationV2 ----

void PopupAnimationV2::AnimateShow(std::function<void()> onComplete) {
  // The start is fixed at a height of 1200, wherever the target stands now.
  Play(MoveTo(target, originalPos_, showDuration).From(above).Eased(showEase, ShowShape(0.8f)), std::move(onComplete));
}

void PopupAnimationV2::AnimateClose(std::function<void()> onComplete) {
  Play(MoveTo(target, above, closeDuration).Eased(closeEase, CloseShape(0.8f)), std::move(onComplete));
}

// ---- PopupScaleAnimation ----

void PopupScaleAnimation::AnimateShow(std::function<void()> onComplete) {
  if (bg) bg->SetActive(true);
  // The tween names only its end, so the start has to be set here.
  target->SetScale(0);
  // At full size the layout needs two more frames until everything has its place.
  Play(ScaleTo(target, 1, showDuration).Eased(showEase, ShowShape(easeParam)), [done = std::move(onComplete)] {
    if (done) TaskManager::DoNextFrame(done, 2);
  });
}

void PopupScaleAnimation::AnimateClose(std::function<void()> onComplete) {
  if (bg) bg->SetActive(false);
  target->SetScale(1);
  Play(ScaleTo(target, 0, closeDuration).Eased(closeEase, CloseShape(easeParam)), std::move(onComplete));
}
