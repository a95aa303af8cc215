#pragma once

#include "ui/screens/Question.h"

namespace engine {
class Text;
}

// Some of the game is closed while the servers are looked after. The first time it says so in general.
struct MigrationAlertQuestion {
  const char* screen = "MigrationAlertPopup";
};

class MigrationAlertPopup : public Screen<MigrationAlertQuestion> {
 private:
  void OnOpen(const MigrationAlertQuestion&) override;

  Ref<engine::Text> message;
  BOOST_DESCRIBE_CLASS(MigrationAlertPopup, (UIBase), (), (), (message))
};
