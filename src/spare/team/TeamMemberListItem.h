#pragma once

#include "foundation/Host.h"
#include "team/TeamRecords.h"

class JobPositionTag;
class TeamMemberListItemNew;

// Stands somewhere above rows of members, and hears which of them is tapped, and where that lies in the world.
class ITeamMemberClickListener {
 public:
  virtual ~ITeamMemberClickListener() = default;
  virtual void OnClickTeamMember(const TeamMember& member, Vec3 position) = 0;
};

// A member's row that names the rank of those who lead.
class TeamMemberListItem : public Component {
 public:
  void SetData(int index, const TeamMember& member);

 private:
  void OnClick();

  TeamMember memberData_;

  Ref<TeamMemberListItemNew> row;
  Ref<SceneObject> crown;
  Ref<JobPositionTag> jobPositionTag;
  BOOST_DESCRIBE_CLASS(TeamMemberListItem, (), (), (), (row, crown, jobPositionTag))
};
