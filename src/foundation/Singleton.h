#pragma once

#include <memory>

#include "foundation/Host.h"

// The one object of a service class. It is made on first use and lives as long as the program; each world that a test
// steps has its own. A class whose constructor is private makes `Singleton<T>` its friend.
template <class T>
class Singleton {
 public:
  static T& Instance() {
    if (!instance_) {
      instance_.reset(new T());
      if (World::Exists()) World::Current().ends.Add([] { instance_.reset(); });
    }
    return *instance_;
  }

 protected:
  Singleton() = default;
  virtual ~Singleton() = default;

 private:
  static inline std::unique_ptr<T> instance_;
};
