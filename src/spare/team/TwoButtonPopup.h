#pragma once

#include "spare/team/PopupUtility.h"

namespace engine {
class Text;
}

// A question of the older popups. True is its second answer.
class TwoButtonPopup : public BasePopupHandler {
 public:
  struct Param {
    std::string title, message, no, yes;
    bool hasMarkup = false;  // in the message
  };
  void OnWillEnter(const UIParameter& param) override;

 private:
  Ref<engine::Text> title, message, no, yes;
  BOOST_DESCRIBE_CLASS(TwoButtonPopup, (BasePopupHandler), (), (), (title, message, no, yes))
};
