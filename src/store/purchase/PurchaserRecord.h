#pragma once

#include <string>

#include "foundation/Host.h"

// The studio's record of who has bought in its games. Those who help players are told whether this one has.
namespace PurchaserRecord {

// Before the first login.
void Start();
Task<> Report(std::string product, std::string price);

}  // namespace PurchaserRecord
