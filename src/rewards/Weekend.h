#pragma once

#include <boost/describe.hpp>

#include "engine/data/Date.h"
#include "foundation/Host.h"

namespace engine {
class Text;
}

// Saturday and Sunday, by the device's calendar: the days of the weekend's offers.
class WeekendSystem {
 public:
  static bool IsWeekendDay();
  // Midnight after Sunday; on other days this moment.
  static engine::Date WeekEndTime();
};

// Words that count down to the end of the weekend: "1D 03:04:05".
class WeekendInfo : public Component {
 public:
  void Enabled() override { CoCountDown(); }
  void Disabled() override { StopRoutines(); }

 private:
  Routine CoCountDown();

  Ref<engine::Text> weekendTime;
  BOOST_DESCRIBE_CLASS(WeekendInfo, (), (), (), (weekendTime))
};
