#pragma once

#include <vector>

#include "rewards/RewardAnimation.h"

// What the album tells of one of its friends. `place` is the friend's in the album.

// A friend has come near, and pieces of it can be found from now on.
struct NewFriendQuestion {
  const char* screen = "CollectionOpenPopup";
  int place = 0;
};

// How many pieces there are, and what the friend will bring.
struct FriendPiecesQuestion {
  const char* screen = "CollectionPiecePopup";
  int place = 0;
};

// All pieces were found: the friend joins.
struct FriendJoinsQuestion {
  const char* screen = "CollectionRewardPopup";
  int place = 0;
};

// A friend who has joined. Its presents are paid by the screen; the answer is what is still to fly home.
struct FriendQuestion {
  using Answer = std::vector<RewardAnimationData>;
  const char* screen = "CollectionPopup";
  int place = 0;
};
