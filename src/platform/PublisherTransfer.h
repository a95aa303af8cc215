#pragma once

namespace platform {

// What players have agreed to, they agreed with one publisher. When the game comes from another one, the answers are
// withdrawn.
class PublisherTransfer {
 public:
  // Before the first scene, and so before anybody reads the answers.
  static void Init();
};

}  // namespace platform
using platform::PublisherTransfer;
