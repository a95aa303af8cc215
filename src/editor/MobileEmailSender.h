#pragma once

#include <string>

#include "foundation/Host.h"

// Mails the levels of a data set to the studio, and tells the designer what became of it.
class MobileEmailSender {
 public:
  // The button's: asks first where a slip is likely.
  static void OnClickSendEmail(const std::string& dataSet);
  static void SendEmail(std::string dataSet);
};
