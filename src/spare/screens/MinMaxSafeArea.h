#pragma once

#include <boost/describe.hpp>

#include "foundation/Host.h"

// Pulls a panel's upper and lower edge inwards by a part of what notches and bars cover there. Once: a screen that is
// turned later does not move it.
class MinMaxSafeArea : public Component {
 public:
  void Created() override;
  BOOST_DESCRIBE_CLASS(MinMaxSafeArea, (), (), (), ())
};
