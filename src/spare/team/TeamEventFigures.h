#pragma once

#include "events/chest/CorletChestProgress.h"

// What else can be told of the events that a team plays for.

namespace TeamEventFigures {

// How far a team has come on its way from the last chest that is done to the next. Done is what it has opened
// (`&PublicReward::DidAchieve`), or what the player has taken (`&PublicReward::DidClaim`): then it may be more than 1.
float ShareOfNextChest(const CorletChestProgress& progress, bool PublicReward::* isDone);
// The one that the team works towards; the last when all are open, and nothing without any.
const PublicReward* NextChest(const CorletChestProgress& progress);

// Until the chest's event ends; less than nothing behind that.
engine::TimeSpan GetRemainTime();
// Asks whether one runs.
Task<bool> IsCorletChestTime();

// Nothing when nobody answers.
Task<std::optional<std::vector<MemberTitle>>> GetMemberTitles(std::string teamId);
// Takes what a place among the members brings in a battle that is over. The game gives no goods for it.
Task<bool> ConfirmContributionReward(int myRank);

}  // namespace TeamEventFigures
