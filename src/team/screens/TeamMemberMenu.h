#pragma once

#include "team/TeamRecords.h"
#include "ui/widgets/Bubble.h"

// What a leader may do with a member: it opens above the row, and stays until something else is touched. Its buttons
// belong to the screen that it stands on.
class TeamMemberMenu : public Bubble {
 public:
  // Somebody of whom the player may ask nothing opens no menu.
  void OpenFor(const Ref<SceneObject>& row, const TeamMember& member);
  // For whom it was opened last.
  const TeamMember& Member() const { return member_; }

 private:
  TeamMember member_;

  Ref<SceneObject> makeCoLeader, demoteCoLeader;
  BOOST_DESCRIBE_CLASS(TeamMemberMenu, (Bubble), (), (), (makeCoLeader, demoteCoLeader))
};
