/*
 * Shows the tag from CoLeader upwards, labelled with the rank's own enum name, and adds the badge
 * for the Leader alone.
 */
#pragma once

#include "engine/data/EnumName.h"
#include "engine/draw/Text.h"
#include "foundation/Host.h"
#include "team/TeamRecords.h"

// Tells a leader's rank; nobody else has one to show.
class JobPositionTag : public Component {
 public:
  void Initialize(MemberRank rank) {
    // Leans on the order of MemberRank: a new rank shows the tag or not by its place before or
    // after CoLeader.
    Object().SetActive(rank >= MemberRank::CoLeader);
    label->SetText(engine::NameOf(rank));
    leaderBadge->SetActive(rank == MemberRank::Leader);
  }

 private:
  Ref<engine::Text> label;
  Ref<SceneObject> leaderBadge;
  BOOST_DESCRIBE_CLASS(JobPositionTag, (), (), (), (label, leaderBadge))
};
