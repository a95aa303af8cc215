#pragma once

#include <boost/describe.hpp>

#include "foundation/Host.h"

// Keeps a panel on the part of the screen that no notch or corner covers, and in a wide window within thumbs' reach of
// each other: in the middle, never wider than a tablet held upright.
class SafeArea : public Component {
 public:
  // On iPhones with a notch: how far its upper and lower edge lie above those of that part, in shares of the screen.
  float topRatioOffset = 0, bottomRatioOffset = 0;

  void Created() override;

 private:
  void UpdateAnchor();
  BOOST_DESCRIBE_CLASS(SafeArea, (), (topRatioOffset, bottomRatioOffset), (), ())
};
