#pragma once

#include <map>
#include <string>
#include <string_view>

#include "foundation/Singleton.h"
#include "foundation/SingletonBehaviour.h"

namespace utility {

// Where scene objects are pinned under a name, for those who hold no reference to them.
class WhiteBoard : public Singleton<WhiteBoard> {
 public:
  void Write(const std::string& key, Ref<SceneObject> value) { boards_[key] = value; }
  void Erase(const std::string& key) { boards_.erase(key); }
  Ref<SceneObject> Read(std::string_view key) const {
    const auto found = boards_.find(key);
    return found == boards_.end() ? Ref<SceneObject>() : found->second;
  }
  template <class T>
  Ref<T> Read(std::string_view key) const {
    const Ref<SceneObject> object = Read(key);
    return object ? object->Get<T>() : Ref<T>();
  }

 private:
  std::map<std::string, Ref<SceneObject>, std::less<>> boards_;
};

// The base of components that pin their object under the name of their class. T is the class, Base what it is
// otherwise.
template <class T, class Base = Component>
class WhiteBoardBehaviour : public Base {
 public:
  static std::string Name() { return NameOfType(typeid(T)); }
  static Ref<T> Instance() { return WhiteBoard::Instance().Read<T>(Name()); }

  void Created() override {
    Base::Created();
    WhiteBoard::Instance().Write(Name(), &this->Object());
  }
  void Destroyed() override {
    WhiteBoard::Instance().Erase(Name());
    Base::Destroyed();
  }
};

}  // namespace utility
