#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Event.h"
#include "engine/core/Scene.h"

namespace engine {

// Scene objects from the JSON files of assets/kit, assets/screens, assets/board, assets/scenes and assets/tools. A
// template is read, put together from its pieces and turned into a recipe once; a copy then costs little more than its
// objects.
//
// The things of a screen are measured in canvas units and laid out. A template whose root says "world": true makes
// things of the world instead: they have no rectangles, `at` and `scale` take two or three numbers, and pictures have
// their drawn size, 100 units to one of the world.
class Templates {
 public:
  // Another folder than that of the resources. Forgets what was read before.
  static void Open(const std::string& folder);

  // A copy that bears the template's name, in its own placement below the parent. It is found by the last part of its
  // name: "widgets/Block" is Block. A missing or damaged one is named in the log and gives nothing.
  // An inactive copy runs no hook before it is switched on.
  static Ref<SceneObject> Make(std::string_view name, Ref<SceneObject> parent = {}, bool active = true);
  static bool Exists(std::string_view name);
  // Whether it was read already.
  static bool IsReady(std::string_view name);

  // Another of an object that a template made, such as the pattern of a list's row, with all that is below it.
  static Ref<SceneObject> Copy(const SceneObject& pattern, Ref<SceneObject> parent = {}, bool active = true);

  // Those that describe scenes become scenes of the present world.
  static void AddScenes();

  static std::vector<std::string> Names();
  // Those of one of the folders.
  static std::vector<std::string> Names(std::string_view folder);
  // All that is wrong with a template, a line each with file and place; nothing when it is good.
  static std::vector<std::string> Check(std::string_view name);

  // The class of things that a template gives a `click`: Button, or the game's own that derives from it.
  template <class T>
  static void UseButton() {
    SetButton([](SceneObject& object) -> Component& { return object.Add<T>(); });
  }

  // The class that finds the words of a text such as "@Continue", beside which it stands. Its `textKey` names them, its
  // Keys() gives all names that there are; none before they were loaded.
  template <class T>
  static void UseWords() {
    SetWords(T::Keys, [](SceneObject& object, const std::string& key) { object.Add<T>().textKey = key; });
  }
  static std::vector<std::string> WordKeys();

 private:
  friend class RecipeWriter;
  friend struct ObjectProperties;
  static void SetButton(Component& (*add)(SceneObject&));
  static void AddButton(SceneObject& object);
  static Event<>* ClickOf(Component& component);
  static void SetWords(std::vector<std::string> (*keys)(), void (*add)(SceneObject&, const std::string& key));
  static void AddWords(SceneObject& object, const std::string& key);
};

}  // namespace engine
