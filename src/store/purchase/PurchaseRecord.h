#pragma once

#include <string>

#include "foundation/Host.h"

// Tells the studio's books of a purchase, once and for nobody to wait: what becomes of the record changes nothing.
class PurchaseRecord {
 public:
  static Task<> Send(std::string purchaseToken, std::string productId);

  enum class Step { Sent, Accepted, Refused };
  static Event<Step>& OnStep();
};
