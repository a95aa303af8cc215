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
  object->SetActive(true);
  return object->Get<IndicatorWithMessage>();
}

void IndicatorWithMessage::Created() { World::Current().Keep(Object()); }

void IndicatorWithMessage::Enabled() {
  if (!indicator) return;
  World::Current().tweens.Kill(indicator);
  indicator->SetAngle(0);
  TurnTo(indicator, -360, 1).Eased(Ease::Linear).Looped(-1).Unscaled();
}

int IndicatorWithMessage::ShowInternal(bool enableCurtain, const std::string& text, bool enableIndicator) try {
  Object().SetActive(true);
  curtain->color = {0, 0, 0, enableCurtain ? curtainAlpha : 0};
  message->SetText(enableCurtain ? text : "");
  indicator->SetActive(enableCurtain || enableIndicator);
  return Success;
}
FAILS_WITH(Fail)

int IndicatorWithMessage::HideInternal() try {
  Object().SetActive(false);
  return Success;
}
FAILS_WITH(Fail)

void IndicatorWithMessage::SetInternalText(const std::string& text) { message->SetText(text); }

int IndicatorWithMessage::Initialize() try {
  if (!instance) instance = Make();
  return Success;
}
FAILS_WITH(Fail)

int IndicatorWithMessage::Show(bool enableCurtain, const std::string& text, bool enableIndicator) try {
  Initialize();
  return instance->ShowInternal(enableCurtain, text, enableIndicator);
}
FAILS_WITH(Fail)

int IndicatorWithMessage::Hide() try {
  Initialize();
  return instance->HideInternal();
}
FAILS_WITH(Fail)

void IndicatorWithMessage::SetText(const std::string& text) { instance->SetInternalText(text); }

}  // namespace utility
