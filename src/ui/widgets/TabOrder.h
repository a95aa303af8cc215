#pragma once

#include <boost/describe.hpp>

#include "foundation/Host.h"

// Stands on a view that scrolls over many fields. Tab leads from the one in use to the next as one reads, from the last
// to the first, and brings it to the view's middle.
class TabOrder : public Component {
 public:
  void Tick() override;

 private:
  BOOST_DESCRIBE_CLASS(TabOrder, (), (), (), ())
};
