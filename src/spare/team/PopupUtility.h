#pragma once

#include <string>

#include "spare/popups/PopupManager.h"

// Popups of the older kind, for screens that stand outside of the game's stack: each is made when it is shown, and gone
// when it has closed.
class PopupUtility {
 public:
  static void Show(const std::string& popupName, UIParameter param = {},
                   PopupManager::CloseCallback closeCallback = {});
  static Task<UIParameter> ShowAsync(std::string popupName, UIParameter param = {});
  // Behind those that are open.
  static void Queue(const std::string& popupName, UIParameter param = {},
                    PopupManager::CloseCallback closeCallback = {});

  // The topmost, at once.
  static void Close(UIParameter param = {});
  static void CloseAll(UIParameter param = {});

  static bool IsAllPopupClosed();
  // For longer than that.
  static bool IsAllPopupClosedWithin(float seconds);
};

// What they share: a sound at both ends, darkness over all that lies below, and a way out that players find.
class BasePopupHandler : public PopupHandler {
 public:
  void OnWillEnter(const UIParameter&) override;
  void OnDidLeave() override;
  void OnEscape() override { PopupUtility::Close(); }
  void Left() override;

  // Into the darkness.
  virtual void OnClickOutside() {}

  void OnClickClose();
  void OnClickCloseReturnBool(bool answer) { PopupUtility::Close(answer); }

 private:
  BOOST_DESCRIBE_CLASS(BasePopupHandler, (PopupHandler), (OnClickClose, OnClickCloseReturnBool), (), ())
};
