/*
 * Moves, scales and fades the parts of a screen with one tween sequence per part. Created notes
 * where each part rests and fills in missing numbers; entrances and exits are both reckoned from
 * these values, so it has to come before the first run. Both directions go through Run, which ends
 * the former run, starts the parts one by one and waits for the sequence of the last one. The
 * sequences and the single end callback are shared by both directions, so an exit started during
 * an entrance replaces it.
 */
#include "ui/screens/TSNAnimatableBehaviour.h"

#include <cmath>

#include "foundation/Guard.h"
#include "ui/screens/UIManagementsConst.h"

void TSNAnimatableBehaviour::Created() {
  TSNBehaviour::Created();
  const auto orElse = [](float& value, float standard) {
    // Anything within a millionth of zero counts as not set, so a zero distance or duration cannot
    // be asked for. A fadeDuration of zero gets no standard value and stays zero.
    if (std::abs(value) < 1e-6f) value = standard;
  };
  for (UIAnimationElement& element : animationElements) {
    if (element.baseRectTr) {
      element.baseOriginPos = element.baseRectTr->GetRect().AnchoredPosition();
      element.baseOriginScale = element.baseRectTr->Scale().XY();
    }
    UIAnimationFactor &in = element.inAnimFactor, &out = element.outAnimFactor;
    orElse(in.distance, UIManagementsConst::UIDefault_InDistance);
    orElse(out.distance, UIManagementsConst::UIDefault_OutDistance);
    orElse(in.duration, UIManagementsConst::UIDefault_EnterDuration);
    orElse(out.duration, UIManagementsConst::UIDefault_ExitDuration);
    // A delay gets a standard value just for the type that consists of nothing else; for other
    // types zero means starting at once.
    if (element.inAnim == UIAnimationInType::Delay) orElse(in.delay, UIManagementsConst::UIDefault_EnterDuration);
    if (element.outAnim == UIAnimationOutType::Delay) orElse(out.delay, UIManagementsConst::UIDefault_ExitDuration);
  }
}

void TSNAnimatableBehaviour::Destroyed() {
  TSNBehaviour::Destroyed();
  for (UIAnimationElement& element : animationElements) element.inOutSeq.Kill();
}

void TSNAnimatableBehaviour::End() {
  // The field is emptied before the call, so the callback may start a new run, whose own End then
  // finds nothing old to report.
  if (const auto callback = std::exchange(endCallback_, nullptr)) callback();
}

// `animate` starts one element and says whether a sequence runs.
void TSNAnimatableBehaviour::Run(std::function<void()> endCallback,
                                 const std::function<bool(UIAnimationElement&)>& animate) {
  // The overtaken call must be reported before its callback is overwritten, or its caller would
  // wait forever.
  End();
  endCallback_ = std::move(endCallback);
  bool lastRuns = false;
  for (UIAnimationElement& element : animationElements) {
    element.inOutSeq.Kill();
    try {
      // Overwritten on each pass, so the last element alone decides. If the first part runs for
      // 0.5 seconds and the last for 0.2, the end is reported after 0.2; if the last has no
      // animation, it is reported within this call.
      lastRuns = animate(element);
    } catch (...) {
      // A part that fails does not keep the others from starting, and if it is the last one the
      // callback still comes.
      lastRuns = false;
      LogCaught(std::source_location::current());
    }
  }
  // With an empty list this also returns, which keeps back() below from being called on it.
  if (!lastRuns) return End();
  animationElements.back().inOutSeq.OnComplete([self = Ref<TSNAnimatableBehaviour>(this)] {
    if (self) self->End();
  });
}

void TSNAnimatableBehaviour::RunInAnimation(float globalDelay, std::function<void()> endCallback) {
  Run(std::move(endCallback), [=, this](UIAnimationElement& element) { return AnimateIn(element, globalDelay); });
}

void TSNAnimatableBehaviour::RunOutAnimation(float globalDelay, std::function<void()> endCallback) {
  Run(std::move(endCallback), [=, this](UIAnimationElement& element) { return AnimateOut(element, globalDelay); });
}

// What comes without an entrance of its own still has to come back from its last exit.
static void UndoExit(const UIAnimationElement& element) {
  // These exits change neither place, scale nor alpha, so there is nothing to undo and the part's
  // two objects are not touched.
  if (element.outAnim == UIAnimationOutType::None || element.outAnim == UIAnimationOutType::Delay) return;
  element.group->SetActive(true);
  element.group->takesHits = true;
  element.group->alpha = 1;
  element.baseRectTr->GetRect().SetAnchoredPosition(element.baseOriginPos);
  element.baseRectTr->SetScale({element.baseOriginScale.x, element.baseOriginScale.y, 1});
}

bool TSNAnimatableBehaviour::AnimateIn(UIAnimationElement& element, float globalDelay) {
  if (element.inAnim == UIAnimationInType::None) return UndoExit(element), false;
  const UIAnimationFactor& factor = element.inAnimFactor;
  Sequence& sequence = element.inOutSeq;
  sequence = Sequence::Begin();
  sequence.AppendPause(factor.delay + globalDelay);
  // The part shows at once, and the sequence merely holds back the end: a delay of 0.3 with a
  // globalDelay of 0.2 reports it after 0.5 seconds.
  if (element.inAnim == UIAnimationInType::Delay) return UndoExit(element), true;

  const Ref<SceneObject> group = element.group, base = element.baseRectTr;
  const Vec2 rest = element.baseOriginPos, scale = element.baseOriginScale;
  const auto scaled = [scale](float by) { return Vec3{scale.x * by, scale.y * by, 1}; };
  group->alpha = 0;
  // Hidden through the pause, so that the part is not seen before its turn; the call appended next
  // switches it on when the pause is over.
  group->SetActive(false);
  sequence.AppendCall([group] {
    group->SetActive(true);
    group->takesHits = true;
  });
  const float begin = factor.delay + globalDelay;

  if (element.inAnim == UIAnimationInType::Appear) {
    group->takesHits = false;
    base->SetScale(scaled(0.9f));
    const float d = factor.duration;
    // The scale overshoots and settles. With a duration of 0.5 it goes from 0.9 to 1.02 by 0.15
    // seconds, to 0.99 by 0.4 and to 1 at 0.5, counted from begin.
    sequence.Insert(begin, FadeTo(group, 1, factor.fadeDuration))
        .Insert(begin, ScaleTo(base, scaled(1.02f), 0.3f * d).Eased(Ease::OutCirc))
        .Insert(begin + 0.3f * d, ScaleTo(base, scaled(0.99f), 0.5f * d).Eased(Ease::InOutCirc))
        .Insert(begin + 0.8f * d, ScaleTo(base, scaled(1), 0.2f * d).Eased(Ease::InOutCirc));
    return true;
  }
  // The start lies opposite to the direction of travel: with rest.x 100 and distance 50,
  // AppearToLeft starts at 150. AppearWithoutScaleAnim matches none of the cases, starts at rest
  // and just fades in.
  Vec2 from = rest;
  if (element.inAnim == UIAnimationInType::AppearToLeft) from.x += factor.distance;
  if (element.inAnim == UIAnimationInType::AppearToRight) from.x -= factor.distance;
  if (element.inAnim == UIAnimationInType::AppearToUp) from.y -= factor.distance;
  if (element.inAnim == UIAnimationInType::AppearToDown) from.y += factor.distance;
  base->GetRect().SetAnchoredPosition(from);
  // An earlier Disappear leaves the part at 0.9 of its scale, and no tween below would bring it
  // back.
  base->SetScale(scaled(1));
  sequence.Insert(begin, AnchorTo(base, rest, factor.duration).Eased(Ease::OutSine))
      .Insert(begin, FadeTo(group, 1, factor.fadeDuration));
  return true;
}

bool TSNAnimatableBehaviour::AnimateOut(UIAnimationElement& element, float globalDelay) {
  // The part stays as it is and gives no sequence to wait for.
  if (element.outAnim == UIAnimationOutType::None) return false;
  const UIAnimationFactor& factor = element.outAnimFactor;
  Sequence& sequence = element.inOutSeq;
  sequence = Sequence::Begin();
  const float begin = factor.delay + globalDelay;
  sequence.AppendPause(begin);
  if (element.outAnim == UIAnimationOutType::Delay) return true;

  const Ref<SceneObject> group = element.group, base = element.baseRectTr;
  const Vec2 rest = element.baseOriginPos, scale = element.baseOriginScale;
  group->takesHits = element.outAnim != UIAnimationOutType::Disappear;
  if (element.outAnim == UIAnimationOutType::Disappear) {
    const Vec3 small{scale.x * 0.9f, scale.y * 0.9f, 1};
    sequence.Insert(begin, ScaleTo(base, small, factor.duration).Eased(Ease::InBack));
  } else {
    Vec2 to = rest;
    if (element.outAnim == UIAnimationOutType::DisappearToLeft) to.x -= factor.distance;
    if (element.outAnim == UIAnimationOutType::DisappearToRight) to.x += factor.distance;
    if (element.outAnim == UIAnimationOutType::DisappearToUp) to.y += factor.distance;
    if (element.outAnim == UIAnimationOutType::DisappearToDown) to.y -= factor.distance;
    sequence.Insert(begin, AnchorTo(base, to, factor.duration).Eased(Ease::InSine));
  }
  // The fade ends together with the move.
  const float fade = std::min(factor.fadeDuration, factor.duration);
  // With a duration of 0.4 and a fade of 0.1, the fade starts 0.3 after begin. The cap above keeps
  // a longer fade from starting before the move.
  sequence.Insert(begin + factor.duration - fade, FadeTo(group, 0, fade)).InsertCall(begin + factor.duration, [group] {
    group->SetActive(false);
  });
  return true;
}
