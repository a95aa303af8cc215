/*
 * Opens a bubble at the tapped row that leads to the team's card, or closes it for somebody
 * without a team.
 */
#include "ranking/TeamOffer.h"

#include "team/TeamActs.h"
#include "ui/widgets/Bubble.h"

void OfferTeam(const Ref<Bubble>& bubble, const Ref<SceneObject>& row, const std::optional<RankedEntry>& entry,
               TeamInfoPopupOpenSite from) {
  if (!entry || entry->teamId.empty()) return bubble->Close();
  // The id is copied, as the entry may be gone by the time of the tap.
  bubble->Open(row, "See Team", [id = entry->teamId, from] { TeamActs::OpenCard(id, from).Forget(); });
}
