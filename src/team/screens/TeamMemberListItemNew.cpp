/*
 * Fills one row of a team's member list from its record. Both outcomes of a choice are set on each
 * call, so a row that is filled again keeps nothing of the member before.
 */
#include "team/screens/TeamMemberListItemNew.h"

#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "team/TeamDBController.h"
#include "ui/widgets/OthersWords.h"

void TeamMemberListItemNew::SetData(int index, const TeamMember& member) {
  const bool isMe = member.UserId == TeamDBController::Instance().MyData().UId;
  background->SetSprite(isMe ? "bg_info_member_me" : "bg_info_member");
  leaderNode->SetActive(member.Rank == MemberRank::Leader);
  coLeaderNode->SetActive(member.Rank == MemberRank::CoLeader);
  // The index counts from 0, the rank from 1.
  rank->SetText(std::to_string(index + 1));
  memberName->SetText(OthersWords(member.UserName, playerNameLimit));
  helpCount->SetText(std::to_string(member.HelpCount));
  level->SetText(std::to_string(member.Level));
}
