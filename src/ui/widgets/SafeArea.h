#pragma once

#include <boost/describe.hpp>

#include "foundation/Host.h"

// Keeps a panel on the part of the screen that no notch or corner covers.
class SafeArea : public Component {
 public:
  void Created() override;

 private:
  void UpdateAnchor();
  BOOST_DESCRIBE_CLASS(SafeArea, (), (), (), ())
};
