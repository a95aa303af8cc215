#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/core/Scene.h"
#include "engine/ui/Classes.h"
#include "engine/ui/TemplateData.h"

namespace engine {

struct Clips;

// A template ready to be copied: its objects in a list, parents first, and what is done to each. Names, sprites and
// handlers were looked up when it was written.
class Recipe {
 public:
  // Throws TemplateError for what is wrong.
  Recipe(const std::string& name, const templates::Data& expanded);

  SceneObject& Make(SceneObject* parent, bool active) const { return MakeFrom(0, parent, active, nullptr); }
  // The objects below the root as roots of the scene.
  void MakeScene() const;

  // The recipe and the number by which an object was made, or nothing.
  struct Origin {
    const Recipe* recipe = nullptr;
    int number = 0;
  };
  static const Origin* OriginOf(const SceneObject& object);
  // Another of an object with what is below it. What it refers to further out stays the same.
  static SceneObject* Copy(const SceneObject& pattern, SceneObject* parent, bool active);

 private:
  friend class RecipeWriter;
  struct Node {
    std::string name;
    int parent = -1, end = 0;  // the number behind the last object below it
    bool isActive = true, isOfWorld = false;
    std::vector<std::function<void(SceneObject&)>> steps;  // placement, pictures, words, components
  };
  // What refers to other objects is set once all stand.
  struct Setting {
    int node;
    int component;  // among those of its object
    void* (*find)(Component& component);
    templates::Setter set;
  };

  SceneObject& MakeFrom(int first, SceneObject* parent, bool active, const SceneObject* pattern) const;
  void MakeObjects(int first, SceneObject* parent, templates::Instance& instance) const;
  void Settle(int first, const templates::Instance& instance) const;

  std::vector<Node> nodes_;
  std::vector<Setting> settings_;
};

}  // namespace engine
