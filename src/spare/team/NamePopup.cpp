/*
 * Judges the name whenever the field reports a change, and offers the OK button just while the
 * name will do. OK sends the trimmed name through TeamActs::Rename and closes the popup with it
 * once that succeeds.
 */
#include "spare/team/NamePopup.h"

#include "account/VantorHelper.h"
#include "engine/controls/TextInput.h"
#include "engine/data/Text.h"
#include "engine/draw/Text.h"
#include "team/BadWordFilter.h"
#include "team/TeamActs.h"

void NamePopup::OnWillEnter(const UIParameter& param) {
  BasePopupHandler::OnWillEnter(param);
  // The pointer form of any_cast gives null for another type, so one parameter can carry a bool, a
  // name or neither. With neither, the field starts empty and the cross is there.
  const bool* isForced = std::any_cast<bool>(&param);
  const std::string* name = std::any_cast<std::string>(&param);
  quitButton->SetActive(!isForced || !*isForced);
  // Without it the sprite tags in the messages below would show as plain text.
  errorMessage->hasMarkup = true;
  inputField->SetText(name ? *name : "");
  // Judged once by hand, so that buttons and message fit the first name before anything is typed.
  OnInputFieldChanged(inputField->GetText());
}

void NamePopup::OnInputFieldChanged(const std::string& name) {
  constexpr std::size_t shortestName = 3;
  const bool isOffensive = BadWordFilter::IsContainBadWord(name);
  // Counts UTF-16 units after trimming: " ab " has two and is refused, while a single emoji may
  // count as two.
  const bool isName = !isOffensive && engine::Utf16Length(engine::Trimmed(name)) >= shortestName;
  okButton->SetActive(isName);
  disabledButton->SetActive(!isName);
  errorMessage->Object().SetActive(!isName);
  errorMessage->SetText(isOffensive ? "<sprite=5> Invalid name. Please type another one."
                                    : "<sprite=5> At least three characters needed!");
}

Routine NamePopup::OnClickOK() {
  const std::string name = engine::Trimmed(inputField->FinishedText());
  // The popup stays open after the alert or a failed rename, so the player can try again.
  if (VantorHelper::IsServiceUnavailable())
    co_await VantorHelper::ShowServiceUnavailableAlert();
  else if (co_await TeamActs::Rename(name))
    PopupUtility::Close(name);
}
