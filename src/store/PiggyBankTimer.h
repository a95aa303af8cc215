#pragma once

#include <boost/describe.hpp>

#include "foundation/Host.h"

namespace engine {
class Text;
}

// Words that count down to the end of the piggy bank's week.
class PiggyBankTimer : public Component {
 public:
  void Enabled() override { CoPiggyBankTimer(); }
  void Disabled() override { StopRoutines(); }

 private:
  Routine CoPiggyBankTimer();

  Ref<engine::Text> timerText;
  BOOST_DESCRIBE_CLASS(PiggyBankTimer, (), (), (), (timerText))
};
