#pragma once

#include <string>

#include "engine/core/Log.h"
#include "foundation/Host.h"

// The class's name as it is written in the code, with its namespace.
std::string NameOfType(const std::type_info& type);

// The one component of a service class: the first that is created registers itself and stays through scene changes;
// a second one is sent away.
template <class T>
class SingletonBehaviour : public Component {
 public:
  // Makes one on an object of its own when the scene holds none.
  static Ref<T> Instance() {
    if (instance_) return instance_;
    instance_ = World::Current().FindFirst<T>();
    if (instance_) return instance_;
    const std::string name = NameOfType(typeid(T));
    engine::Log::Warning("No instance of " + name + ", a temporary one is created.");
    T& made = World::Current().Make("Temp Instance of " + name).template Add<T>();
    if (!instance_) instance_ = &made;
    return instance_;
  }

  static bool HasInstance() { return bool(instance_); }
  // Called only to make sure that the instance exists.
  void Idle() {}
  bool IsValid() { return Instance() == Ref<T>(static_cast<T*>(this)); }

  // A class that overrides this calls it first.
  void Created() override {
    World::Current().Keep(Object());
    if (instance_ && !IsValid()) {
      engine::Log::Error("Destory for SingletonBehaviour");
      return World::Current().Destroy(*this);
    }
    instance_ = static_cast<T*>(this);
    Init();
  }
  virtual void Init() {}

 private:
  static inline Ref<T> instance_;
};
