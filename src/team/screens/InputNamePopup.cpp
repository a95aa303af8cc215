/*
 * Asks for a name and closes with success only once TeamActs::Rename has taken it; after a failure
 * it stays open with the text. While the name is too short, another button takes the place of the
 * one that continues and says why, so OnClickContinue does not check the length again.
 */
#include "team/screens/InputNamePopup.h"

#include "account/VantorHelper.h"
#include "engine/controls/TextInput.h"
#include "engine/data/Preferences.h"
#include "engine/data/Text.h"
#include "engine/draw/Text.h"
#include "team/BadWordFilter.h"
#include "team/TeamActs.h"
#include "ui/screens/BusyButton.h"
#include "ui/widgets/MessageSystem.h"

static constexpr std::size_t shortestName = 3;

void InputNamePopup::OnOpen(const InputNameQuestion& question) {
  closeButton->SetActive(question.hasCloseButton);
  description->SetText(question.mode == "Create" ? "Please type your name\nto join a team"
                       : question.mode == "Race" ? "Please type your name\nto join the race"
                                                 : "Enter new name:");
  const std::string known = engine::Preferences::GetText("userName");
  userNamePlaceholder->SetText(known.empty() ? "Input name..." : known);
  userName->SetText("");
  // Sets the buttons for the empty field, whatever an earlier opening left.
  OnChangedInputData("");
}

void InputNamePopup::OnPostEnter() { userName->BeginEditing(); }

void InputNamePopup::OnChangedInputData(const std::string& text) {
  // Spaces at the ends do not count, and length is in UTF-16 units: " ab " has 2 and is refused,
  // "abc" has 3 and passes.
  const bool isName = engine::Utf16Length(engine::Trimmed(text)) >= shortestName;
  continueButton->SetActive(isName);
  disableButton->SetActive(!isName);
}

void InputNamePopup::OnClickDisableButton() { MessageSystem::Instance()->ShowMessage(Message::NeedsThreeCharacters); }

Routine InputNamePopup::OnClickContinue() {
  const std::string name = engine::Trimmed(userName->FinishedText());
  // Lives until the routine ends, so it spans both waits below.
  const BusyButton busy(continueButton);
  if (BadWordFilter::IsContainBadWord(name)) {
    MessageSystem::Instance()->ShowMessage(Message::NameIsInvalid);
  } else if (VantorHelper::IsServiceUnavailable()) {
    co_await VantorHelper::ShowServiceUnavailableAlert();
  } else if (co_await TeamActs::Rename(name)) {
    Close(USER_JOIN_STATUS::SUCCESS);
  }
}
