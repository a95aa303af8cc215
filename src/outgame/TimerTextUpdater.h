#pragma once

#include <boost/describe.hpp>
#include <string>

#include "time/TimerManager.h"

namespace engine {
class Text;
}

// Shows what remains of one of the game's countdowns: "2D 03:04:05", then "03:04:05".
class TimerTextUpdater : public Component {
 public:
  std::string type;  // the countdown's name
  Color defaultTextColor;
  // It has ended, or had ended before anybody could see it run.
  Event<> onTimerEnd;

  static std::string GetTimerText(engine::TimeSpan left);
  static std::string GetTimerText(engine::Date end);
  // For the template to bind to the end.
  void SetTimerFinished();

  void Enabled() override;
  void Disabled() override;

 private:
  void OnTimerUpdate(engine::Date start, engine::Date end);
  void OnTimerEnd(engine::Date start, engine::Date end);

  Ref<engine::Text> text;
  int updateListener_ = 0, endListener_ = 0;
  BOOST_DESCRIBE_CLASS(TimerTextUpdater, (), (type, defaultTextColor, onTimerEnd, SetTimerFinished), (), (text))
};
