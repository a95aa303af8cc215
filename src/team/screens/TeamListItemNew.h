#pragma once

#include <functional>

#include "foundation/Host.h"

struct Team;
namespace engine {
class Image;
class Text;
}  // namespace engine

// A team in a list: its badge and name, whom it takes, how many belong to it, and what a tap leads to.
class TeamListItemNew : public Component {
 public:
  void SetData(const Team& team);
  std::function<void()> onClick;
  void OnClickJoin() { onClick(); }

 private:
  Ref<engine::Text> memberCount, teamName, requiredLevel, buttonText;
  Ref<engine::Image> teamBadge;
  Ref<SceneObject> terms, closed, pendingButton, joinButton;
  BOOST_DESCRIBE_CLASS(TeamListItemNew, (), (OnClickJoin), (),
                       (memberCount, teamName, requiredLevel, buttonText, teamBadge, terms, closed, pendingButton,
                        joinButton))
};
