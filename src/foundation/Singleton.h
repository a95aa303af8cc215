#pragma once

#include "foundation/Host.h"

// The one object of a service class: made on first use and gone with the world.
template <class T>
class Singleton {
 public:
  static T& Instance() { return World::Current().Own<T>(); }

 protected:
  Singleton() = default;
  ~Singleton() = default;
};
