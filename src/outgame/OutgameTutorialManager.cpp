#include "outgame/OutgameTutorialManager.h"

#include <algorithm>

#include "engine/draw/Canvas.h"
#include "engine/draw/Text.h"
#include "engine/ui/Templates.h"
#include "ui/screens/SceneUIManager.h"

static constexpr const char* backKeySource = "OutgameTutorialManager";
static constexpr int aboveTheDark = 101;  // the template's own layers stand before and behind it

bool OutgameTutorialManager::SetTutorials(OutgameTutorial step) {
  if (shown_) return false;
  const Ref<SceneObject> overlay =
      engine::Templates::Make("UI/Outgame/Tutorial", SceneUIManager::Instance()->FloatingNode());
  if (!overlay) return false;
  shown_ = overlay->Get<OutgameTutorialManager>();
  shown_->Begin(std::move(step));
  return true;
}

void OutgameTutorialManager::Begin(OutgameTutorial step) {
  step_ = std::move(step);
  SceneUIManager::Instance()->BlockBackKey(backKeySource);
  SelectableBlockerManager::Instance().AddBlocker(Ref(this));
  if (step_.fingerTarget) Lift(step_.fingerTarget);
  for (const Ref<SceneObject>& control : step_.otherTutorialObjs) {
    Lift(control);
    lifted_.back()->takesHits = !step_.isTapAnywhereOn;  // a tap on it is one anywhere
  }

  finger->SetActive(bool(step_.fingerTarget));
  if (step_.fingerTarget) Point();
  const bool hasText = step_.text.find_first_not_of(" \t\n") != std::string::npos;
  textNode->SetActive(hasText);
  if (hasText) {
    text->SetText(step_.text);
    textNode->GetRect().SetAnchoredPosition({0, step_.textPosY});
    textNode->SetScale(0);
    ScaleTo(textNode, 1, 0.6f).Eased(Ease::OutBack).Delayed(0.2f);
  }
  tapAnywhere->SetActive(step_.isTapAnywhereOn);
  tapAnywhere->GetRect().SetAnchoredPosition({0, step_.tapAnywherePosY});
}

// A control stays where it stands and is drawn before the dark, with all that belongs to it.
void OutgameTutorialManager::Lift(Ref<SceneObject> control) {
  engine::Canvas& canvas = control->Add<engine::Canvas>();
  canvas.overridesSorting = true;
  canvas.sortingOrder = aboveTheDark;
  lifted_.push_back(&canvas);
}

// The tip lies on the control's lower edge, so that the hand hides nothing of it. Near the right edge the hand comes
// from the left, and from above where there is no room below.
void OutgameTutorialManager::Point() {
  constexpr float length = 130;
  const auto corners = step_.fingerTarget->GetRect().WorldCorners();
  const Vec3 right = corners[3] - corners[0], up = corners[1] - corners[0];
  const Vec3 lowRight = finger->Parent()->WorldPlacement().Undo(corners[3]);
  const bool isMirrored = lowRight.x > 300, isFromAbove = lowRight.y - length < Object().GetRect().Area().y;
  finger->SetRotation({0, isMirrored ? 180.0f : 0.0f, isFromAbove ? 180.0f : 0.0f});
  finger->SetWorldPosition(corners[0] + right * (isMirrored ? 0.4f : 0.6f) + up * (isFromAbove ? 0.85f : 0.15f));
}

// What cannot be seen cannot be pressed.
void OutgameTutorialManager::LateFrameTick() {
  if (!finger->IsActiveItself()) return;
  const Ref<SceneObject>& target = step_.fingerTarget;
  target && target->IsActive() ? Point() : End();
}

bool OutgameTutorialManager::IsAllowSelectable(const std::string& buttonName) {
  const std::vector<std::string>& allowed = step_.allowButtonNames;
  return hasEnded_ || allowed.empty() || std::ranges::find(allowed, buttonName) != allowed.end();
}

void OutgameTutorialManager::End() {
  if (std::exchange(hasEnded_, true)) return;
  shown_ = nullptr;
  SelectableBlockerManager::Instance().RemoveBlocker(Ref(this));
  if (SceneUIManager::HasInstance()) SceneUIManager::Instance()->ReleaseBackKey(backKeySource);
  for (const Ref<engine::Canvas>& canvas : lifted_)
    if (canvas) World::Current().Destroy(*canvas);
  World::Current().Destroy(Object());
  if (step_.finCallback) step_.finCallback();
}
