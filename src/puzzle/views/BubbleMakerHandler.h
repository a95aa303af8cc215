#pragma once

#include <functional>
#include <string>

#include "puzzle/views/BlockChild.h"

// The frog that blows bubbles onto other cells, until the board needs no more of them.
class BubbleMakerHandler : public BlockChild {
 public:
  void SetData(const BlockInfo& info, bool isFirst) override;
  // Blows once. The callback comes at the motion's end.
  void Play(std::function<void()> callback);
  // Shuts the mouth for good; a shut one calls back at once.
  void Stop(std::function<void()> callback);
  bool IsOpened() const { return isOpened_; }

 private:
  Routine CoPlay(std::string state, std::function<void()> callback);

  bool isOpened_ = true;

  BOOST_DESCRIBE_CLASS(BubbleMakerHandler, (), (), (), ())
};
