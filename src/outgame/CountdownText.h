#pragma once

#include <boost/describe.hpp>
#include <functional>
#include <string>

#include "engine/data/Date.h"
#include "foundation/Host.h"

namespace engine {
class Text;
}

// Words that count down to a date. Its screen says to which, or its template names one that comes again and again. For
// the game's own timers, which may be made longer meanwhile, there is TimerTextUpdater.
class CountdownText : public Component {
 public:
  // How what is left is told.
  using Words = std::string (*)(engine::TimeSpan left);
  static std::string Clock(engine::TimeSpan left);  // "1D 03:04:05", "03:04:05"
  static std::string Days(engine::TimeSpan left);   // "2 Days", "1 Day", "03:04:05"
  static std::string Brief(engine::TimeSpan left);  // "1d 3h", "3h 4m", "4m", "00:00:59"

  std::string to;        // "weekendEnd", "piggyBankEnd", "dayEnd"; "tomorrow" comes by the server's clock
  std::string finished;  // stands there afterwards, in gold; without it, nothing more is left
  Event<> ended;         // while it could be seen

  // What ends for everybody: UTC, by the server's clock. Without `words`, as a clock tells it.
  void CountTo(engine::Date end, Words words = nullptr);
  // What is left is asked for again and again.
  void Count(std::function<engine::TimeSpan()> left, Words words = Clock);
  // Words that stand still.
  void Say(const std::string& words);

  void Enabled() override;
  void Disabled() override { StopRoutines(); }

 private:
  Routine CoShow();

  std::function<engine::TimeSpan()> left_;
  Words words_ = Clock;

  Ref<engine::Text> text;
  BOOST_DESCRIBE_CLASS(CountdownText, (), (to, finished, ended), (), (text))
};
