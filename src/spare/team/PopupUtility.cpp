/*
 * Passes showing and closing on to PopupManager, and gives the older popups a common way in and
 * out. On entering, a popup lifts its canvases above those below and has UIBlocker set up to
 * match; on leaving, it hides the blocker. The last one to leave also notes the game time, from
 * which IsAllPopupClosedWithin tells how long the screen has been free.
 */
#include "spare/team/PopupUtility.h"

#include "engine/draw/Canvas.h"
#include "foundation/ZDSoundHelper.h"
#include "spare/team/UIBlocker.h"
#include "ui/screens/PressSound.h"

// Kept in the world, so the time belongs to the world that is running. It starts at 0, as if the
// last popup had closed when the game's clock began.
static double& LastAllClosedTime() {
  struct Time {
    double seconds = 0;
  };
  return World::Current().Own<Time>().seconds;
}

static double Now() { return World::Current().clock.GameSeconds(); }

void PopupUtility::Show(const std::string& popupName, UIParameter param, PopupManager::CloseCallback closeCallback) {
  PopupManager::Instance().Show(popupName, std::move(param), std::move(closeCallback));
}

Task<UIParameter> PopupUtility::ShowAsync(std::string popupName, UIParameter param) {
  return PopupManager::Instance().ShowAsync(std::move(popupName), std::move(param));
}

void PopupUtility::Queue(const std::string& popupName, UIParameter param, PopupManager::CloseCallback closeCallback) {
  PopupManager::Instance().Queue(popupName, std::move(param), std::move(closeCallback));
}

void PopupUtility::Close(UIParameter param) { PopupManager::Instance().CloseImmediate(std::move(param)); }
void PopupUtility::CloseAll(UIParameter param) { PopupManager::Instance().CloseAllImmediate(std::move(param)); }

bool PopupUtility::IsAllPopupClosed() {
  const PopupManager& popups = PopupManager::Instance();
  // Both are asked, since there may be no current popup while one is still on its way in or out.
  return !popups.CurrentPopup() && !popups.IsChanging();
}
bool PopupUtility::IsAllPopupClosedWithin(float seconds) {
  // If the last popup closed at second 10, asking for 2 seconds gives false at 12 and true just
  // after.
  return IsAllPopupClosed() && Now() - LastAllClosedTime() > seconds;
}

void BasePopupHandler::OnWillEnter(const UIParameter&) {
  constexpr int room = 1000;  // for each popup's canvases
  ZDSoundHelper::Play("corlet_popup");
  const auto canvases = Object().GetBelow<engine::Canvas>(true);
  // A popup without canvases gets neither a new order nor a blocker.
  if (canvases.empty()) return;
  // Leaves 1000 orders to each popup: at a stack count of 2 its canvases go up by 2000. This has
  // to come before the blocker is set up, which reads the lifted order from the first canvas.
  AddSortingOrder(room * PopupManager::Instance().GetPopupStackCount());
  const engine::Canvas& canvas = *canvases.front();
  UIBlocker::Setup(Ref(this), &BasePopupHandler::OnClickOutside, canvas.sortingLayer, canvas.sortingOrder);
}

void BasePopupHandler::OnDidLeave() {
  ZDSoundHelper::Play("corlet_popup");
  UIBlocker::Hide(Object());
  // A popup that closes above another does not count, as the screen is not free yet.
  if (!PopupManager::Instance().CurrentPopup()) LastAllClosedTime() = Now();
}

void BasePopupHandler::OnClickClose() {
  const PressSound sound;
  PopupUtility::Close();
}

// Also when it was destroyed while it was open.
void BasePopupHandler::Left() {
  // The blocker is touched only while the world goes on; the base class does its own leaving
  // either way.
  if (World::Exists() && !World::Current().IsEnding()) UIBlocker::Hide(Object());
  PopupHandler::Left();
}
