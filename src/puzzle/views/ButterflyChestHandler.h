#pragma once

#include <functional>

#include "puzzle/views/BlockChild.h"

namespace engine {
class Animator;
}  // namespace engine

// A chest that lets a butterfly out with each hit.
class ButterflyChestHandler : public BlockChild {
 public:
  void SetData(const BlockInfo&, bool) override {}
  // The callback comes when the butterfly is out.
  Routine Play(std::function<void()> callback);

 private:
  // Part of the template.
  Ref<engine::Animator> animator;
};
