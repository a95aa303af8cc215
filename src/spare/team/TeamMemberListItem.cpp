/*
 * Dresses a TeamMemberListItemNew with a tag for the rank, and passes its tap on to a listener
 * around it.
 */
#include "spare/team/TeamMemberListItem.h"

#include "spare/team/JobPositionTag.h"
#include "team/screens/TeamMemberListItemNew.h"

void TeamMemberListItem::SetData(int index, const TeamMember& member) {
  // A copy, since the tap comes after this call has ended.
  memberData_ = member;
  row->SetData(index, member);
  row->onClick = [this] { OnClick(); };
  crown->SetActive(false);  // the tag has its own
  jobPositionTag->Initialize(member.Rank);
}

void TeamMemberListItem::OnClick() {
  if (const Ref<ITeamMemberClickListener> listener = Object().GetAround<ITeamMemberClickListener>(false))
    listener->OnClickTeamMember(memberData_, row->Object().WorldPosition());
}
