#pragma once

#include "foundation/Host.h"

namespace analytics {

// Tells of the first day's play time as a store counts it that measures advertisements by one small number: from 0 to
// 63, each once. The counter "AEO_SKAN" tells of the same steps from 1 on, so a game has one or the other.
class Skan : public Component {
 public:
  static void Begin();
  void Started() override { CoReport(); }

 private:
  Routine CoReport();
};

}  // namespace analytics
