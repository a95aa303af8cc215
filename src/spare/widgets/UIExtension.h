#pragma once

#include <boost/describe.hpp>
#include <string>
#include <vector>

#include "engine/draw/Camera.h"
#include "foundation/Guard.h"
#include "foundation/Host.h"

// Short forms for lists of objects and copies of lists.
class OptimizationExtension {
 public:
  // Whether anything changed; a missing object never does.
  static bool SetActiveOptimizely(const Ref<SceneObject>& object, bool active);
  static void SetActiveAll(const std::vector<Ref<SceneObject>>& objects, bool active);

  template <class T>
  static std::vector<T> Add(std::vector<T> target, const std::vector<T>& items) {
    target.insert(target.end(), items.begin(), items.end());
    return target;
  }
  // An index that the list does not have gives an empty one.
  template <class T>
  static std::vector<T> RemoveAt(std::vector<T> target, int index) try {
    target.at(static_cast<std::size_t>(index));
    target.erase(target.begin() + index);
    return target;
  }
  FAILS_WITH({})

  // Above the object, and with the object itself.
  template <class T>
  static Ref<T> FindInParent(const Ref<SceneObject>& object) {
    return object ? object->GetAround<T>(false) : Ref<T>();
  }
  template <class T>
  static Ref<T> FindInParents(const Ref<SceneObject>& object) {
    return object ? object->GetAround<T>() : Ref<T>();
  }
};

class UIExtension {
 public:
  // Where the object's place lies on the screen, in pixels.
  static Vec3 RectToScreenSpace(const SceneObject& element, const engine::Camera& camera);
  // Its size round its place, in units of the world.
  static engine::Box RectToScreenSpace(const SceneObject& element);
  static void SetPivotWithoutChangingPosition(const Ref<SceneObject>& element, Vec2 pivot);
};

class StringExtensions {
 public:
  // A text that is too long ends with the suffix; lengths count UTF-16 units.
  static std::string Truncate(const std::string& value, int maxLength = 100, const std::string& suffix = "...");
};

// Carries values that a template sets.
class ParameterizedBehaviour : public Component {
 public:
  std::vector<int> intValue;
  std::vector<std::string> strValue;
  std::vector<float> floatValue;

 private:
  BOOST_DESCRIBE_CLASS(ParameterizedBehaviour, (), (intValue, strValue, floatValue), (), ())
};
