/*
 * Shows a team's present values in the form and saves what differs. The popup answers true only
 * after a successful edit, and false when there was nothing to save.
 */
#include "team/screens/TeamEditPopup.h"

#include "engine/draw/Text.h"
#include "team/TeamDBController.h"
#include "team/screens/TeamForm.h"
#include "ui/widgets/OthersWords.h"

void TeamEditPopup::OnOpen(const TeamEditQuestion& question) {
  const Team& team = question.team;
  teamName->SetText(OthersWords(team.Name, teamNameLimit));
  form->Show({.description = team.Description,
              .badge = team.BadgeIndex,
              .minLevel = team.MinLevel,
              .isClosed = team.IsClosed});
}

Routine TeamEditPopup::OnClickSave() {
  const TeamActs::Form filled = form->Read();
  const Team& team = TeamDBController::Instance().TeamData();
  // Compared with the team as the controller holds it now, not with the copy that came with the
  // question. The name is left out, as it cannot be edited here.
  const bool isChanged = filled.badge != team.BadgeIndex || filled.description != team.Description ||
                         filled.isClosed != team.IsClosed || filled.minLevel != team.MinLevel;
  if (!isChanged)
    Close(false);
  else if (co_await TeamActs::Edit(filled))
    Close(true);
}
