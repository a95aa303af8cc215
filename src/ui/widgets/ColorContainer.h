#pragma once

#include <boost/describe.hpp>
#include <vector>

#include "foundation/Host.h"

// A template's colours for the states of what it shows. The class that shows them knows them by their places.
class ColorContainer : public Component {
 public:
  // White for a place without one.
  engine::Color GetColor(std::size_t index) const { return index < colors.size() ? colors[index] : engine::Color(); }

 private:
  std::vector<engine::Color> colors;
  BOOST_DESCRIBE_CLASS(ColorContainer, (), (), (), (colors))
};
