#pragma once

#include <string>

#include "foundation/Host.h"
#include "player/PlayerRecords.h"

// The mailbox: lives from friends and from chests lie here until the player takes them. It holds 14 letters; whatever
// comes then is lost. Devices of one player share it: by its id each knows a letter that it has had, or that was taken.
class PostSystem {
 public:
  static constexpr int Capacity = 14;
  static constexpr std::size_t mostTaken = 2 * Capacity;  // that are still known by their ids

  // At the start: each letter gets its red dot.
  static void Init();

  static const std::vector<Data::PostSystem>& Posts();
  // `message` is shown with it, such as the sender's name. Whatever may be heard of twice brings an id of its own.
  static void AddPost(const std::string& itemId, int count, const std::string& message, std::string uId = {});
  // Takes what the letter holds; one that was taken holds nothing.
  static void GetPost(const std::string& uId);
  // A letter has come, or was taken.
  static Event<>& OnChangePost();

  // ---- the mailbox as it is on all devices ----

  static const std::vector<std::string>& Taken();
  static void Restore(std::vector<Data::PostSystem> posts, std::vector<std::string> taken);
};
