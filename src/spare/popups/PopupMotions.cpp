/*
 * Moves a popup's root by tweens, and darkens the curtain where there is one, while the manager
 * awaits the routine. The routines wait for the motion of the root alone; fades run beside it. The
 * ways out leave the root fit to be shown again.
 */
#include "spare/popups/PopupMotions.h"

#include "engine/draw/Canvas.h"
#include "ui/screens/SceneUIManager.h"

static void Darken(const Ref<SceneObject>& curtain, float alpha, float seconds) {
  if (curtain) FadeTo(curtain, alpha, seconds).From(0);
}

Routine DefaultAnimation::CoShowAnimation() {
  Darken(curtain, inCurtainAlpha, inCurtainDuration);
  root->SetScale(0);
  const Sequence growing = Sequence::Begin();
  // With an inDuration of 0.25 the three steps take 0.12, 0.08 and 0.05 seconds, together the
  // whole.
  growing.Append(ScaleTo(root, 1.02f, 0.48f * inDuration));
  growing.Append(ScaleTo(root, 0.995f, 0.32f * inDuration));
  growing.Append(ScaleTo(root, 1, 0.2f * inDuration));
  co_await growing.Ended();
}

// The last motion may have been cut short.
Routine ScaleAnimation::CoShowAnimation() {
  World::Current().tweens.Kill(root);
  root->alpha = 1;
  Darken(curtain, inCurtainAlpha, inCurtainDuration);
  if (inFadeRoot) FadeTo(root, 1, inDuration).From(0);
  root->SetScale(inStartScale);
  co_await ScaleTo(root, 1, inDuration).Eased(inEaseType).Ended();
}

Routine ScaleAnimation::CoHideAnimation() {
  if (curtain) FadeTo(curtain, 0, outDuration);
  if (outFadeRoot) FadeTo(root, 0, outDuration);
  co_await ScaleTo(root, outEndScale, outDuration).Eased(outEaseType).Ended();
  // Killed first, or a fade still running could lower alpha again after it is set to 1.
  World::Current().tweens.Kill(root);
  root->alpha = 1;
}

Vec2 SlideAnimation::GetTargetPosition(DIRECTION direction) const {
  // RANDOM is 0 and LEFT is 1, so the draw starts at 1; DOWN, which is 4, takes the default branch
  // below.
  if (direction == DIRECTION::RANDOM) direction = static_cast<DIRECTION>(World::Current().random.Range(1, 5));
  const Vec2 screen = SceneUIManager::Instance()->MainCanvas()->Object().GetRect().Size();
  switch (direction) {
    case DIRECTION::LEFT: return {-screen.x, 0};
    case DIRECTION::RIGHT: return {screen.x, 0};
    case DIRECTION::UP: return {0, screen.y};
    default: return {0, -screen.y};
  }
}

Routine SlideAnimation::CoShowAnimation() {
  root->GetRect().SetAnchoredPosition(GetTargetPosition(inDirection));
  co_await AnchorTo(root, {}, inDuration).Eased(inEaseType).Ended();
}

Routine SlideAnimation::CoHideAnimation() {
  root->GetRect().SetAnchoredPosition({});
  co_await AnchorTo(root, GetTargetPosition(outDirection), outDuration).Eased(outEaseType).Ended();
  root->GetRect().SetAnchoredPosition({});
}
