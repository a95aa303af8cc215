/*
 * Holds a team's values while they are edited. Badge, openness and level go into form_ with each
 * click, but the words stay in their inputs until Read fetches them. Without a name input the name
 * is neither checked nor read, and form_ keeps the one it was shown with.
 */
#include "team/screens/TeamForm.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/controls/TextInput.h"
#include "engine/data/Text.h"
#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "player/PathProgress.h"
#include "team/screens/SelectBadgePopup.h"
#include "team/screens/TeamLooks.h"
#include "ui/widgets/MessageSystem.h"
#include "ui/widgets/OthersWords.h"

void TeamForm::Show(const TeamActs::Form& form) {
  form_ = form;
  badgeFlag->SetSprite(BadgeSprite(form.badge));
  if (teamName) teamName->SetText(form.name);
  teamDesc->SetText(form.description);
  // Called by hand so that the counters, and whoever listens to nameChecked, fit the new words
  // from the start.
  OnNameChanged(form.name);
  OnDescChanged(form.description);
  teamType->SetText(form.isClosed ? "Close" : "Open");
  requiredLevelText->SetText(std::to_string(form.minLevel));
}

const TeamActs::Form& TeamForm::Read() {
  if (teamName) form_.name = engine::Trimmed(teamName->FinishedText());
  form_.description = teamDesc->FinishedText();
  return form_;
}

void TeamForm::OnNameChanged(const std::string& name) {
  if (!teamName) return;
  nameTextLength->SetText(fmt::format("{}/{}", engine::Utf16Length(name), teamNameLimit));
  // The counter shows the raw length, while the check ignores spaces at the ends, just as Read
  // does.
  nameChecked(engine::Utf16Length(engine::Trimmed(name)) >= TeamActs::shortestTeamName);
}

void TeamForm::OnDescChanged(const std::string& description) {
  descTextLength->SetText(fmt::format("{}/{}", engine::Utf16Length(description), teamDescriptionLimit));
}

Routine TeamForm::OnClickBadgeBrowse() {
  const int badge = co_await Asked(BadgeQuestion{});
  // Badges count from 1; a lower answer means none was chosen, and the old one stays.
  if (badge < 1) co_return;
  form_.badge = badge;
  badgeFlag->SetSprite(BadgeSprite(badge));
  // A punch cut short would leave its scale behind as the start of the next.
  World::Current().tweens.Complete(&badgeFlag->Object());
  PunchScale(&badgeFlag->Object(), {0.2f, 0.2f, 0}, 0.5f, 3);
}

// A team that is edited is "Closed", a new one "Close".
void TeamForm::OnClickTeamType() {
  form_.isClosed = !form_.isClosed;
  teamType->SetText(!form_.isClosed ? "Open" : teamName ? "Close" : "Closed");
}

// Nobody can ask more of others than what he has reached himself.
void TeamForm::OnClickRequiredLevel(int step) {
  const int wanted = std::max(form_.minLevel + step, 0);
  // Only steps up are refused. With level 30 reached, going from 30 to 40 fails, but from 50 down
  // to 40 passes; below 0 it stops at 0.
  if (step > 0 && PathProgress::LastLevel() < wanted)
    return MessageSystem::Instance()->ShowMessage(Message::ReachLevelForTeamLimit, std::to_string(wanted));
  form_.minLevel = wanted;
  requiredLevelText->SetText(std::to_string(wanted));
}
