#pragma once

#include <boost/describe.hpp>

#include "foundation/Host.h"

// Lifts all that stands in it while the system's keyboard would cover the text field in use, or the button
// that sends its text.
class AboveKeyboard : public Component {
 public:
  void LateTick() override;

 private:
  float WantedLift() const;
  BOOST_DESCRIBE_CLASS(AboveKeyboard, (), (), (), ())
};
