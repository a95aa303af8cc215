#pragma once

#include <boost/describe.hpp>
#include <string>

#include "foundation/Host.h"

namespace engine {
class Text;
}

// Words that count down to the end of days that come again and again: "1D 03:04:05". For the game's own timers there is
// TimerTextUpdater.
class CountdownText : public Component {
 public:
  std::string to;  // "weekendEnd", "piggyBankEnd", "tomorrow"

  void Enabled() override { CoShow(); }
  void Disabled() override { StopRoutines(); }

 private:
  Routine CoShow();

  Ref<engine::Text> text;
  BOOST_DESCRIBE_CLASS(CountdownText, (), (to), (), (text))
};
