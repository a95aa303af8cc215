// How the screen manager lays screens, dim layer and top menu over each other.

#include <algorithm>

#include "engine/controls/Button.h"
#include "engine/draw/Canvas.h"
#include "engine/ui/Templates.h"
#include "ui/screens/SceneUIManager.h"

static constexpr float depthStep = -1500;  // no screen's content reaches further
static constexpr float dimAlpha = 0.82f, dimSpeed = 5;

static void PutBehindAll(SceneObject& object, float depth, bool hasDepth) {
  object.SetSiblingIndex(0);
  if (!hasDepth) return;
  Vec3 place = object.Position();
  place.z = depth;
  object.SetPosition(place);
}

// Walks from the top down and puts each thing behind all that came before: screens, the top menu below the screen that
// it belongs to, the dim layer below the topmost popup.
void SceneUIManager::Arrange(bool isAfterExit) {
  const bool hasDepth = !mainCanvas_ || !mainCanvas_->IsOverlay();
  bool isMenuPlaced = false;
  isDimLayerOn_ = false;
  for (std::size_t i = uiStacks_.size(); i-- > 0;) {
    const UIStackData& record = uiStacks_[i];
    const float depth = depthStep * static_cast<float>(i);
    const bool isExiting = record.state == UIState::Exiting;
    if (topMenu_ && !isMenuPlaced && record.row->isTopMenuOwn && !(isAfterExit && isExiting)) {
      isMenuPlaced = true;
      topMenu_->SetState(record.row->topMenuState);
      PutBehindAll(topMenu_->Object(), depth - 1, hasDepth);
    }
    PutBehindAll(record.ui->Object(), depth, hasDepth);
    if (!isExiting && record.row->uiType == UIType::Popup && !isDimLayerOn_) {
      CreateDimLayer();
      isDimLayerOn_ = true;
      if (dimLayer_) PutBehindAll(*dimLayer_, depth + 1, hasDepth);
    }
  }
  if (topMenu_) topMenu_->Object().SetActive(isMenuPlaced);
}

// ---- the dim layer ----

void SceneUIManager::CreateDimLayer() {
  if (dimLayer_) return;
  dimLayer_ = engine::Templates::Make("Dim", canvasMainNode_);
  if (!dimLayer_) return;
  dimLayer_->name = "DimLayer";
  dimLayer_->alpha = 0;
  FitDimLayer();
  if (const Ref<engine::Button> button = dimLayer_->Get<engine::Button>())
    button->click.Add(Ref<SceneUIManager>(this), &SceneUIManager::OnClickDimLayer);
}

void SceneUIManager::FitDimLayer() {
  SetSizeAsDimlayer(*dimLayer_);
  dimLayer_->SetScale(2);
}

// The dark that the last popup leaves stays until the next scene's picture has covered it. It does not fade in its
// first frame: whoever has waited for the popup opens the next one only then.
void SceneUIManager::FadeDimLayer() {
  if (!dimLayer_ || (isSceneChanging && !isDimLayerOn_)) return;
  const bool isWindowPulled = mainCanvas_ && dimLayer_->GetRect().Size() != mainCanvas_->Object().GetRect().Size();
  if (isWindowPulled) FitDimLayer();
  constexpr float unseen = 0.001f;
  float& alpha = dimLayer_->alpha;
  const float target = isDimLayerOn_ ? dimAlpha : 0;
  const float step = alpha == dimAlpha ? unseen : dimSpeed * World::Current().clock.Delta();
  alpha = alpha < target ? std::min(alpha + step, target) : std::max(alpha - step, target);
  dimLayer_->SetActive(alpha > 0);
}

// A press beside a popup is a press on the back key.
void SceneUIManager::OnClickDimLayer() {
  if (isDimLayerOn_) OnEventBackKey();
}

void SceneUIManager::SetSizeAsDimlayer(SceneObject& target) const {
  if (!mainCanvas_) return;
  engine::Rect& rect = target.MakeRect();
  rect.SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
  rect.SetPivot({0.5f, 0.5f});
  const SceneObject& canvas = mainCanvas_->Object();
  rect.SetSize(canvas.GetRect().Size());
  const engine::Placement around = target.Parent()->WorldPlacement(), whole = canvas.WorldPlacement();
  const Vec3 middle = around.Undo(whole.origin);
  rect.SetAnchoredPosition({});
  rect.SetAnchoredPosition(middle.XY() - target.Position().XY());
  target.SetScale({whole.right.Length() / around.right.Length(), whole.up.Length() / around.up.Length(), 1});
}

// ---- the top menu ----

void SceneUIManager::CreateTopMenu() {
  if (!topMenu_)
    if (const Ref<SceneObject> made = engine::Templates::Make("UI/Outgame/TopMenu", recycles_))
      topMenu_ = made->Get<TopMenuBase>();
  if (!topMenu_ || topMenu_->Object().Parent() == canvasMainNode_) return;
  SceneObject& menu = topMenu_->Object();
  menu.SetParent(canvasMainNode_, SceneObject::Keep::Local);
  menu.SetScale(1);
}

void SceneUIManager::RemoveTopMenu() {
  if (topMenu_) World::Current().Destroy(topMenu_->Object());
  topMenu_ = nullptr;
}

void SceneUIManager::RecycleTopMenu() {
  if (topMenu_) topMenu_->Object().SetParent(recycles_, SceneObject::Keep::Local);
}

void SceneUIManager::SetTopMenuActive(bool active) {
  if (topMenu_) topMenu_->Object().SetActive(active);
}

void SceneUIManager::SetTopMenuResourcePanelTypes(const std::string& uiName,
                                                  std::vector<TopMenuResourcePanelType> types) {
  const auto row = table_.uis.find(uiName);
  if (row == table_.uis.end()) return;
  if (row->second.isTopMenuOwn) row->second.topMenuState.resPanelTypes = std::move(types);
  if (topMenu_) topMenu_->SetState(row->second.topMenuState);
}
