#pragma once

#include <string>

#include "foundation/Host.h"

// The mark of an object that belongs to a pool of ObjectPoolManager.
class PoolObject : public Component {
 public:
  std::string poolName;
  bool isPooled = false;  // waits in its pool
};
