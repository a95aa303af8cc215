/*
 * Decides whether a member's row gets a menu, and which of the two co-leader buttons stands on it.
 */
#include "team/screens/TeamMemberMenu.h"

#include "team/TeamDBController.h"

void TeamMemberMenu::OpenFor(const Ref<SceneObject>& row, const TeamMember& member) {
  const User& me = TeamDBController::Instance().MyData();
  // The player's rank must be above the member's: a co-leader gets a menu for a plain member, but
  // not for another co-leader.
  if (me.Rank < MemberRank::CoLeader || member.Rank >= me.Rank || member.UserId == me.UId) return;
  member_ = member;
  const bool isLeader = me.Rank == MemberRank::Leader;
  makeCoLeader->SetActive(isLeader && member.Rank == MemberRank::Member);
  demoteCoLeader->SetActive(isLeader && member.Rank == MemberRank::CoLeader);
  Open(row);
}
