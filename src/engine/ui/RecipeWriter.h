#pragma once

#include <string>
#include <vector>

#include "engine/ui/Recipe.h"

namespace engine {

// Turns an expanded template into a recipe. It makes one copy on the way, in which it looks names up, and throws it
// away.
class RecipeWriter : private templates::Finder {
 public:
  RecipeWriter(Recipe& recipe, const std::string& name, const templates::Data& expanded);

 private:
  using Data = templates::Data;

  // ---- objects ----
  int AddNode(const std::string& name, const Data& data, int parent);
  void AddSteps(Recipe::Node& node, const Data& data);
  void CheckRoom(int number) const;

  // ---- what refers to objects ----
  void Bind(int number);
  void BindClass(int number, const templates::ClassInfo& info, const Data& fields);
  void BindByName(int number, const templates::ClassInfo& info, const templates::FieldInfo& field, const Data& fields);
  int IndexOf(int number, const templates::ClassInfo& info) const;
  void BindClicks(int number, const Data& handlers);
  void BindClips(int number, const Data& clips);

  // ---- finding ----
  std::vector<int> Objects(const Data& path) const override;
  int Holder(int object, bool (*has)(const SceneObject&), const Data& value) const override;
  std::function<Handler(const templates::Instance&)> Method(const Data& value) const override;
  std::vector<int> Children(int object) const override;
  void FindBelow(int from, const std::string& name, const std::vector<int>& scopes, std::vector<int>& found) const;
  std::vector<int> Nearest(const std::string& name, int scope) const;
  std::vector<std::string> NamesBelow(int from) const;

  Recipe& recipe_;
  std::vector<const Data*> data_;  // of each node
  templates::Instance scratch_;
  int own_ = 0;  // the object whose component is being filled
};

}  // namespace engine
