#pragma once

#include <string>

#include "foundation/Host.h"
#include "team/DBResult.h"
#include "team/TeamCard.h"

// What the player does with teams, from whichever screen: each act asks the service once, says what went wrong, reports
// what worked, and answers whether it did.
namespace TeamActs {

// Whatever is typed into a form for a team.
struct Form {
  std::string name, description;
  int badge = 1;  // to 95
  int minLevel = 0;
  bool isClosed = false;
};
inline constexpr int createPrice = 150;
inline constexpr std::size_t shortestTeamName = 3;
// With so many letters one cannot ask for more lives.
inline constexpr std::size_t fullInbox = 10;

Task<JOIN_TYPE> OpenCard(std::string teamId, TeamInfoPopupOpenSite whereOpen);

// Whether a team may be founded so. If not, the player hears why.
bool MayCreate(const Form& form);

// Both ask for a name first, if others know none. `pressed` shows that the server is asked.
Task<JOIN_TYPE> Join(Team team, TeamInfoPopupOpenSite whereOpen, Ref<SceneObject> pressed);
Task<bool> Create(Form form, Ref<SceneObject> pressed, int price = createPrice);

Task<bool> Edit(Form form);
Task<bool> Leave(Team team);
Task<bool> Kick(TeamMember member);
Task<bool> Promote(TeamMember member);  // to co-leader
Task<bool> Demote(TeamMember member);
// Also for whoever has no team.
Task<bool> Rename(std::string name);

// Words that nobody has heard come back, and with them the reason: TeamDBController::FindUnheardLine.
Task<bool> Say(std::string words);
Task<bool> AskForLives();
Task<bool> Help(ChatMessage request);
Task<bool> Accept(ChatMessage request);
Task<bool> Decline(ChatMessage request);

}  // namespace TeamActs
