#pragma once

#include <functional>

#include "puzzle/views/BlockChild.h"

// A basket that lets a balloon go with each hit.
class BalloonHandler : public BlockChild {
 public:
  void SetData(const BlockInfo& info, bool isFirst) override;
  // The callback comes when the basket has shut again.
  Routine Play(std::function<void()> callback);

  BOOST_DESCRIBE_CLASS(BalloonHandler, (), (), (), ())
};
