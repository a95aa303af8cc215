#pragma once

#include <boost/describe.hpp>

#include "foundation/Host.h"

// On what lies over the game: while it shows, the back key means this and nothing behind it, be it another of these. A
// text field that is in use comes first.
class BackKeyTaker : public Component {
 public:
  Event<> pressed;

  void Enabled() override;
  void Disabled() override;

 private:
  void TakeKey();

  int listening_ = 0;
  BOOST_DESCRIBE_CLASS(BackKeyTaker, (), (pressed), (), ())
};
