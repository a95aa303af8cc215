#pragma once

#include <functional>

#include "foundation/Host.h"

struct TeamMember;
namespace engine {
class Image;
class Text;
}  // namespace engine

// A member in a team's list. The player's own row is golden, the leader wears a crown, and co-leaders a small one.
class TeamMemberListItemNew : public Component {
 public:
  void SetData(int index, const TeamMember& member);
  std::function<void()> onClick;
  void OnClick() { onClick(); }

 private:
  Ref<engine::Image> background;
  Ref<engine::Text> rank, memberName, helpCount, level;
  Ref<SceneObject> leaderNode, coLeaderNode;
  BOOST_DESCRIBE_CLASS(TeamMemberListItemNew, (), (OnClick), (),
                       (background, rank, memberName, helpCount, level, leaderNode, coLeaderNode))
};
