#pragma once

#include <vector>

#include "foundation/Host.h"

// The friends on the team's bench. Lumi is always there; of the others sits who has all his pieces in the album, and
// the rest peep over the backrest.
class TeamBench : public Component {
 public:
  void Enabled() override;
  // They come to Lumi, one after the other.
  Routine CoGather();

 private:
  std::vector<Ref<SceneObject>> sitting, peeping;  // by key, from the second on
  BOOST_DESCRIBE_CLASS(TeamBench, (), (), (), (sitting, peeping))
};
