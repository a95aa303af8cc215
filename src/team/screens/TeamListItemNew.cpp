/*
 * Fills one row of a team list. A pending request hides the join button, and the player's own team
 * offers "Info" in its place.
 */
#include "team/screens/TeamListItemNew.h"

#include <fmt/format.h>

#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "team/TeamDBController.h"
#include "team/screens/TeamLooks.h"
#include "ui/widgets/OthersWords.h"

void TeamListItemNew::SetData(const Team& team) {
  const TeamDBController& teams = TeamDBController::Instance();
  teamName->SetText(OthersWords(team.Name, teamNameLimit));
  teamBadge->SetSprite(BadgeSprite(team.BadgeIndex));
  memberCount->SetText(fmt::format("{}/{}", team.CurrentMemberCount, team.MaxMemberCount));
  const bool asksLevel = team.MinLevel > 0;
  // The frame for the terms goes when there are none: an open team with level 0 shows neither lock
  // nor level.
  terms->SetActive(team.IsClosed || asksLevel);
  closed->SetActive(team.IsClosed);
  requiredLevel->Object().SetActive(asksLevel);
  requiredLevel->SetText(fmt::format("Level {}+", team.MinLevel));
  const bool isPending = teams.IsPendingTeamId(team.UId);
  pendingButton->SetActive(isPending);
  joinButton->SetActive(!isPending);
  const bool isMine = team.UId == teams.MyData().TeamId;
  buttonText->SetText(isMine ? "Info" : "Join");
  // One's own team stays bright even when full, since its button only informs.
  joinButton->alpha = isMine ? 1 : JoinAlpha(team);
}
