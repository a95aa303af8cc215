#pragma once

#include "team/Corlet.h"

// This game's teams: open from level 23 on, and every life that a mate sends lies in the mailbox.
class CustomCorlet : public Corlet {
 public:
  static constexpr int UnlockLevel = 23;

  bool IsOpen(const User& me) const override { return me.Level >= UnlockLevel; }
  void AfterReceiveHeart(const Heart& heart) override;
};
