/*
 * Builds the overlay from its template and shows or hides it by switching its object on and off.
 * The static functions work on one copy that the world owns and that is made at first need; Make
 * gives a separate copy to whoever wants his own.
 */
#include "foundation/IndicatorWithMessage.h"

#include "engine/draw/Canvas.h"
#include "engine/ui/Templates.h"
#include "foundation/Guard.h"

namespace utility {

static constexpr float curtainAlpha = 0.8f;
static constexpr int aboveScreens = 10'000;

Ref<IndicatorWithMessage> IndicatorWithMessage::Make() {
  const Ref<SceneObject> object = engine::Templates::Make("IndicatorWithMessage", {}, false);
  engine::Canvas& canvas = object->Add<engine::Canvas>();
  canvas.kind = engine::CanvasKind::Overlay;
  canvas.sortingOrder = aboveScreens;
  // Switched on only after the canvas has its kind and order.
  object->SetActive(true);
  return object->Get<IndicatorWithMessage>();
}

void IndicatorWithMessage::Created() { World::Current().Keep(Object()); }

// Runs at each switching on. The old turn is ended and the angle set back first, so that turns do
// not pile up.
void IndicatorWithMessage::Enabled() {
  if (!indicator) return;
  World::Current().tweens.Kill(indicator);
  indicator->SetAngle(0);
  // A full turn ends where it began, so the loop shows no jump. Unscaled, it also turns while game
  // time stands still.
  TurnTo(indicator, -360, 1).Eased(Ease::Linear).Looped(-1).Unscaled();
}

void IndicatorWithMessage::ShowInternal(bool enableCurtain, const std::string& text, bool enableIndicator) {
  Object().SetActive(true);
  // Without the curtain the image stays, with alpha 0. A plain Lock() thus comes here with no
  // dimming, no words and no spinner.
  curtain->color = {0, 0, 0, enableCurtain ? curtainAlpha : 0};
  message->SetText(enableCurtain ? text : "");
  indicator->SetActive(enableCurtain || enableIndicator);
}

void IndicatorWithMessage::HideInternal() { Object().SetActive(false); }

void IndicatorWithMessage::SetInternalText(const std::string& text) { message->SetText(text); }

// ---- the copy that all share ----

static Ref<IndicatorWithMessage>& TheShared() { return World::Current().Own<Ref<IndicatorWithMessage>>(); }

Ref<IndicatorWithMessage> IndicatorWithMessage::Shared() {
  if (!TheShared()) TheShared() = Make();
  return TheShared();
}

void IndicatorWithMessage::Initialize() try { Shared(); }
FAILS_WITH()

void IndicatorWithMessage::Show(bool enableCurtain, const std::string& text, bool enableIndicator) try {
  Shared()->ShowInternal(enableCurtain, text, enableIndicator);
}
FAILS_WITH()

void IndicatorWithMessage::Hide() {
  // Does not make a copy merely to hide it.
  if (TheShared()) TheShared()->HideInternal();
}

// Makes the copy if there is none, and sets the words whether or not the curtain is dimmed. A
// failure here reaches the caller.
void IndicatorWithMessage::SetText(const std::string& text) { Shared()->SetInternalText(text); }

}  // namespace utility
