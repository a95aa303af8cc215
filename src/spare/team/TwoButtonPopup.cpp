/*
 * Fills the popup's texts from its Param; a parameter of another type makes the cast throw
 * std::bad_any_cast.
 */
#include "spare/team/TwoButtonPopup.h"

#include "engine/draw/Text.h"

void TwoButtonPopup::OnWillEnter(const UIParameter& param) {
  BasePopupHandler::OnWillEnter(param);
  const auto& question = std::any_cast<const Param&>(param);
  title->SetText(question.title);
  message->hasMarkup = question.hasMarkup;
  message->SetText(question.message);
  no->SetText(question.no);
  yes->SetText(question.yes);
}
