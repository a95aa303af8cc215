#pragma once

#include <boost/describe.hpp>
#include <string>

#include "foundation/Host.h"

// A text that says what a product costs, in the player's currency.
class AutoPriceText : public Component {
 public:
  std::string productId;  // in the catalogue

  // Each time that it is seen: the store may have told its prices meanwhile.
  void Enabled() override;

  BOOST_DESCRIBE_CLASS(AutoPriceText, (), (productId), (), ())
};
