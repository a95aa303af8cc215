/*
 * Decides from the row's position whether a page overlaps the window, and turns each change of
 * that answer into one OnEnter or OnExit.
 */
#include "outgame/OutgamePageBase.h"

#include "engine/data/Text.h"

// To whole units, so that a page which only touches the window's edge stays out.
void OutgamePageBase::OnDrag(float rowX, float windowWidth) {
  const auto whole = [](float v) { return engine::RoundToEven(static_cast<double>(v)); };
  const engine::Rect& rect = Object().GetRect();
  const float width = rect.Size().x;
  const double left = whole(rect.AnchoredPosition().x - width / 2), right = left + whole(width);
  const double windowLeft = whole(-windowWidth / 2 - rowX), windowRight = windowLeft + whole(windowWidth);
  const bool isVisible = windowLeft < right && left < windowRight;
  if (isVisible == isEntered_) return;
  isEntered_ = isVisible;
  canvas->SetActive(isVisible);
  isVisible ? OnEnter() : OnExit();
}

void OutgamePageBase::OnOutgameExit() {
  // The flag is cleared before OnExit runs, and a page that was not entered gets no OnExit.
  if (std::exchange(isEntered_, false)) OnExit();
}
