#pragma once

#include <optional>

#include "ranking/RankedRow.h"
#include "team/TeamCard.h"

class Bubble;

// What a tap on somebody in a ranked list does: a bubble leads to the card of the team.
void OfferTeam(const Ref<Bubble>& bubble, const Ref<SceneObject>& row, const std::optional<RankedEntry>& entry,
               TeamInfoPopupOpenSite from);
