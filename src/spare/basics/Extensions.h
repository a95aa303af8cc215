#pragma once

#include <algorithm>
#include <stdexcept>
#include <string>
#include <string_view>

#include "engine/data/Json.h"
#include "foundation/Guard.h"
#include "foundation/Host.h"
#include "foundation/SingletonBehaviour.h"

// Short forms for common chores.

namespace platform {

class SceneObjectExt {
 public:
  static Ref<SceneObject> CreateSceneObjectWithName(Ref<SceneObject> parent, std::string name) {
    return &World::Current().Make(std::move(name), &*parent);
  }
  // The child at that path of names, or a new one.
  static Ref<SceneObject> GetOrCreateSceneObjectWithName(Ref<SceneObject> parent, std::string name) {
    const Ref<SceneObject> child = parent->Find(name);
    return child ? child : CreateSceneObjectWithName(parent, std::move(name));
  }
  template <class T>
  static Ref<T> GetOrCreateComponent(Ref<SceneObject> object) {
    const Ref<T> component = object->Get<T>();
    return component ? component : Ref<T>(&object->Add<T>());
  }
  // On an object of its own, named like the class, that stays through scene changes.
  template <class T>
  static Ref<T> CreateTemporarySceneObjectWithComponent() {
    SceneObject& object = World::Current().Make(NameOfType(typeid(T)));
    World::Current().Keep(object);
    return &object.Add<T>();
  }
};

class TransformExt {
 public:
  static void SetLocalPositionX(Ref<SceneObject> object, float x) {
    SetLocalPositionXY(object, x, object->Position().y);
  }
  static void SetLocalPositionY(Ref<SceneObject> object, float y) {
    SetLocalPositionXY(object, object->Position().x, y);
  }
  static void SetLocalPositionXY(Ref<SceneObject> object, float x, float y) {
    object->SetPosition({x, y, object->Position().z});
  }
  static void SetLocalPositionZ(Ref<SceneObject> object, float z) {
    object->SetPosition(AtDepth(object->Position().XY(), z));
  }
  static void AddLocalPositionX(Ref<SceneObject> object, float dx) {
    object->SetPosition(object->Position() + Vec3{dx});
  }
  static void AddLocalPositionY(Ref<SceneObject> object, float dy) {
    object->SetPosition(object->Position() + Vec3{0, dy});
  }
  static void AddLocalPositionZ(Ref<SceneObject> object, float dz) {
    object->SetPosition(object->Position() + Vec3{0, 0, dz});
  }
  static void SetLocalScaleXY(Ref<SceneObject> object, float x, float y) {
    object->SetScale({x, y, object->Scale().z});
  }
  // Of the child at that path of names.
  template <class T>
  static Ref<T> GetChildComponentNamed(Ref<SceneObject> parent, std::string_view path) {
    const Ref<SceneObject> child = parent->Find(path);
    return child ? child->Get<T>() : Ref<T>();
  }
};

// Members of a described record by their names.
class ObjectExt {
 public:
  template <engine::Described Record>
  static bool HasProperty(const Record& record, std::string_view name) {
    const engine::Json json = engine::ToJson(record);
    return std::ranges::find(json.AsObject(), name, &engine::Json::Member::name) != json.AsObject().end();
  }
  // A missing one is an error and gives the empty value.
  template <class T, engine::Described Record>
  static T GetPropValue(const Record& record, std::string_view name) try {
    T value{};
    engine::FromJson(engine::ToJson(record).At(name), value);
    return value;
  }
  FAILS_WITH({})
  template <class T, engine::Described Record>
  static void SetPropValue(Record& record, std::string_view name, const T& value) try {
    if (!HasProperty(record, name)) throw std::invalid_argument("there is no member " + std::string(name));
    engine::Json change;
    change[name] = engine::ToJson(value);
    engine::FromJson(change, record);
  }
  FAILS_WITH()
};

class StringExt {
 public:
  // Whether the text has the form of Base64, white space at its ends aside. It may end in up to three "=".
  static bool IsBase64String(std::string_view text);
  // "*" stands for any letters, "?" for one; the case does not matter.
  static bool Like(std::string_view text, std::string_view pattern);
};

}  // namespace platform
using platform::ObjectExt;
using platform::SceneObjectExt;
using platform::StringExt;
using platform::TransformExt;
