#pragma once

#include <boost/describe.hpp>

#include "foundation/Host.h"

// How the designer wants to work, whichever level is open.
struct EditLevelConditions {
  int startCheckLevel = 1, endCheckLevel = 9999;  // those that are checked together, as people count
  bool isEasyRate = false;                        // levels are tried with their easier colours
  bool playTutorial = false;                      // and with their tutorials

  static EditLevelConditions& Current() { return World::Current().Own<EditLevelConditions>(); }

  BOOST_DESCRIBE_CLASS(EditLevelConditions, (), (startCheckLevel, endCheckLevel, isEasyRate, playTutorial), (), ())
};
