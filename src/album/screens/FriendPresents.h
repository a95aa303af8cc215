/*
 * Declares the part that popups share to show a friend's presents as a row of items.
 */
#pragma once

#include <boost/describe.hpp>
#include <vector>

#include "foundation/Host.h"

class RewardItemHandler;

// What a friend brings along.
class FriendPresents : public Component {
 public:
  void Show(int collectionKey);

 private:
  std::vector<Ref<RewardItemHandler>> rewardItems;
  BOOST_DESCRIBE_CLASS(FriendPresents, (), (), (), (rewardItems))
};
