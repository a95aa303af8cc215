/*
 * Hands widget component types to the engine's Register, each with a text name that repeats its
 * class name. RegisterWidgets does nothing else: it creates no widget and keeps no state of its
 * own. The types come from the headers included above, so a type must be declared in one of them
 * before it can stand in the list.
 */
#include "ui/widgets/Widgets.h"

#include "engine/draw/Particles.h"
#include "engine/ui/Animator.h"
#include "engine/ui/Classes.h"
#include "ui/widgets/AnimationHelpers.h"
#include "ui/widgets/ButtonFeedback.h"
#include "ui/widgets/IdleMotion.h"
#include "ui/widgets/InputFieldChecker.h"
#include "ui/widgets/PopupAnimation.h"
#include "ui/widgets/SafeArea.h"
#include "ui/widgets/ScreenFit.h"
#include "ui/widgets/TableView.h"
#include "ui/widgets/UIExtension.h"

using engine::Register;

void RegisterWidgets() {
  // The name is plain text that the compiler does not compare with the type. Renaming a class
  // changes only what stands between the angle brackets, and the old name stays until the text is
  // changed too.
  Register<ButtonEventHook>("ButtonEventHook");
  Register<ButtonScaleUpDown>("ButtonScaleUpDown");
  Register<ButtonTweenCanvas>("ButtonTweenCanvas");
  Register<ButtonTweenCanvasWithGraph>("ButtonTweenCanvasWithGraph");
  Register<JellyButtonTween>("JellyButtonTween");

  Register<Rotate>("Rotate");
  Register<AnimateBreathing>("AnimateBreathing");
  Register<AnimateFadeInOut>("AnimateFadeInOut");
  Register<AnimateScale>("AnimateScale");
  Register<AnimateShine>("AnimateShine");
  Register<AnimateTongTong>("AnimateTongTong");
  Register<AnimateUpDown>("AnimateUpDown");
  Register<PuddingAnimation2>("PuddingAnimation2");

  Register<AnimationSound>("AnimationSound");
  Register<AnimatorContinuousPlayer>("AnimatorContinuousPlayer");
  Register<AnimatorEventReceiver>("AnimatorEventReceiver");
  Register<AnimatorParticleRunner>("AnimatorParticleRunner");
  Register<BGScaler>("BGScaler");

  Register<PopupAnimationV2>("PopupAnimationV2");
  Register<PopupScaleAnimation>("PopupScaleAnimation");

  Register<SafeArea>("SafeArea");
  Register<SafeAreaController>("SafeAreaController");
  Register<ParameterizedBehaviour>("ParameterizedBehaviour");
  Register<InputFieldChecker>("InputFieldChecker");
  Register<TableView>("TableView");
}
