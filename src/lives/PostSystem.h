#pragma once

#include <string>

#include "foundation/Host.h"
#include "player/PlayerRecords.h"

// The mailbox: lives from friends and from chests lie here until the player takes them. It holds 14 letters; whatever
// comes then is lost.
class PostSystem {
 public:
  static constexpr int Capacity = 14;

  // At the start: each letter gets its red dot.
  static void Init();

  static const std::vector<Data::PostSystem>& Posts();
  // `message` is shown with it, such as the sender's name.
  static void AddPost(const std::string& itemId, int count, const std::string& message);
  // Takes what the letter holds; one that was taken holds nothing.
  static void GetPost(const std::string& uId);
  // A letter has come, or was taken.
  static Event<>& OnChangePost();
};
