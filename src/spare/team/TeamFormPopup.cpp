/*
 * Edits the team through a form that holds the unsaved values between clicks. Choosing a badge and
 * saving both read the form, and saving compares it with the team in TeamDBController before
 * TeamActs::Edit is asked.
 */
#include "spare/team/TeamFormPopup.h"

#include "team/BadWordFilter.h"
#include "team/TeamDBController.h"
#include "team/screens/TeamForm.h"
#include "ui/widgets/MessageSystem.h"

void TeamFormPopup::OnWillEnter(const UIParameter& param) {
  BasePopupHandler::OnWillEnter(param);
  const Team& team = TeamDBController::Instance().TeamData();
  form->Show({.description = team.Description,
              .badge = team.BadgeIndex,
              .minLevel = team.MinLevel,
              .isClosed = team.IsClosed});
}

Routine TeamFormPopup::OnClickBadge() {
  const UIParameter chosen = co_await PopupUtility::ShowAsync("BadgePopup");
  const int* badge = std::any_cast<int>(&chosen);
  // A popup closed without an int gives null here, and the form stays as it is.
  if (!badge) co_return;
  TeamActs::Form filled = form->Read();
  // The popup counts from 0 and the team's badges from 1, so an answer of 0 becomes badge 1.
  filled.badge = *badge + 1;
  form->Show(filled);
}

Routine TeamFormPopup::OnClickSave() {
  const TeamActs::Form filled = form->Read();
  const Team& team = TeamDBController::Instance().TeamData();
  const bool isChanged = filled.badge != team.BadgeIndex || filled.description != team.Description ||
                         filled.isClosed != team.IsClosed || filled.minLevel != team.MinLevel;
  // Bad words are looked for first, so even an unchanged description can keep the popup open. A
  // failed edit keeps it open too, with the values still in the form.
  if (BadWordFilter::IsContainBadWord(filled.description))
    MessageSystem::Instance()->ShowMessage(Message::DescriptionIsInvalid);
  else if (!isChanged)
    PopupUtility::Close();
  else if (co_await TeamActs::Edit(filled))
    PopupUtility::Close(true);
}
