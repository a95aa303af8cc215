/*
 * Lifts the canvases of a popup above the popup below, and takes it off the back key and the
 * manager's lists when its object goes. Every lift counts from the orders noted at the first look,
 * so that repeated lifts don't add up. The canvas kind hides by its canvases alone, so it also
 * asks them whether it is open.
 */
#include "spare/popups/PopupHandler.h"

#include <algorithm>

#include "engine/draw/Canvas.h"
#include "spare/popups/PopupManager.h"

using engine::Canvas;

const std::vector<PopupHandler::Layer>& PopupHandler::Layers() const {
  if (!layers_) {
    layers_.emplace();
    for (const Ref<Canvas>& canvas : Object().GetBelow<Canvas>(true))
      layers_->push_back({canvas, canvas->sortingOrder});
  }
  return *layers_;
}

int PopupHandler::GetSortingOrder() const {
  int highest = 0;
  for (const Layer& layer : Layers())
    if (layer.canvas) highest = std::max(highest, layer.canvas->sortingOrder);
  return highest;
}

void PopupHandler::AddSortingOrder(int order) {
  // Canvases that began at 0 and 2 get 6 and 8 for an order of 6; an order of 0 brings back 0 and
  // 2.
  for (const Layer& layer : Layers())
    if (layer.canvas) layer.canvas->sortingOrder = layer.initialOrder + order;
}

void PopupHandler::Left() {
  if (EscapeButtonHandler::HasInstance()) EscapeButtonHandler::Instance()->Remove(this);
  if (World::Exists() && !World::Current().IsEnding()) PopupManager::Instance().ForgetDestroyed();
}

void CanvasPopupHandler::Show() {
  PopupHandler::Show();
  SwitchCanvases(true);
}

bool CanvasPopupHandler::IsActivePopup() const {
  const auto canvases = Object().GetBelow<Canvas>(true);
  return IsActive() && !canvases.empty() && canvases.front()->IsEnabled();
}

void CanvasPopupHandler::SwitchCanvases(bool on) {
  for (const Ref<Canvas>& canvas : Object().GetBelow<Canvas>(true)) canvas->SetEnabled(on);
}
