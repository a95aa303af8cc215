#pragma once

#include <functional>

#include "puzzle/views/BlockChild.h"

// A chest that lets a butterfly out with each hit.
class ButterflyChestHandler : public BlockChild {
 public:
  void SetData(const BlockInfo&, bool) override {}
  // The callback comes when the butterfly is out.
  Routine Play(std::function<void()> callback);

  BOOST_DESCRIBE_CLASS(ButterflyChestHandler, (), (), (), ())
};
