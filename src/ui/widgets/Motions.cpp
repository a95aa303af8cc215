/*
 * Registers the motion components, each under a string equal to its class name. The strings are
 * written out, so renaming a class does not change the name it is registered under.
 */
#include "engine/draw/Particles.h"
#include "engine/ui/Animator.h"
#include "engine/ui/Classes.h"
#include "ui/widgets/AnimationHelpers.h"
#include "ui/widgets/IdleMotion.h"
#include "ui/widgets/PopupAnimation.h"

using engine::Register;

void RegisterMotions() {
  Register<AnimateBreathing>("AnimateBreathing");

  Register<AnimationSound>("AnimationSound");
  Register<AnimatorContinuousPlayer>("AnimatorContinuousPlayer");
  Register<AnimatorEventReceiver>("AnimatorEventReceiver");
  Register<AnimatorParticleRunner>("AnimatorParticleRunner");

  Register<PopupAnimationV2>("PopupAnimationV2");
  Register<PopupScaleAnimation>("PopupScaleAnimation");
}
