/*
 * Makes scene objects from templates, over one shelf that the whole program shares. A name is cut
 * to its last part, its recipe is looked up or else built from the expanded files and kept, and
 * the recipe then makes the copies. The files open on first need from the resources' folder; Open
 * replaces them and drops the recipes. The shelf also holds the functions by which a game puts in
 * its own button and word classes.
 */
#include "engine/ui/Templates.h"

#include <map>
#include <memory>

#include "engine/controls/Button.h"
#include "engine/core/Log.h"
#include "engine/core/World.h"
#include "engine/data/Resources.h"
#include "engine/ui/Expansion.h"
#include "engine/ui/Look.h"
#include "engine/ui/Recipe.h"

namespace engine {

namespace {

struct Shelf {
  std::unique_ptr<templates::Expansion> files;
  std::map<std::string, std::unique_ptr<Recipe>, std::less<>> recipes;
  Component& (*addButton)(SceneObject&) = [](SceneObject& object) -> Component& { return object.Add<Button>(); };
  std::vector<std::string> (*wordKeys)() = [] { return std::vector<std::string>(); };
  void (*addWords)(SceneObject&, const std::string& key) = [](SceneObject&, const std::string&) {};
};

// Never deleted, so that it can still be used while other static objects are destroyed at exit.
Shelf& Known() {
  static Shelf& shelf = *new Shelf;
  return shelf;
}

templates::Expansion& Files() {
  if (!Known().files) Templates::Open(Resources::Folder());
  return *Known().files;
}

// Nothing makes a root; a parent that is gone is a mistake.
SceneObject* Under(const Ref<SceneObject>& parent) {
  if (parent.Id() != 0 && !parent) throw MissingObject();
  return parent ? &*parent : nullptr;
}

// Without a slash rfind gives npos, and npos + 1 wraps to 0, so the whole name remains.
std::string_view LastPart(std::string_view name) { return name.substr(name.rfind('/') + 1); }

const Recipe& RecipeOf(std::string_view name) {
  auto& recipes = Known().recipes;
  if (const auto known = recipes.find(name); known != recipes.end()) return *known->second;
  const std::string key(name);
  // The right side is evaluated first: when Expand or the Recipe throws, no empty entry stays
  // behind and the next call tries again.
  return *(recipes[key] = std::make_unique<Recipe>(key, Files().Expand(key)));
}

}  // namespace

void Templates::Open(const std::string& folder) {
  Shelf& shelf = Known();
  shelf.recipes.clear();
  std::vector<std::string> folders;
  for (const char* part : {"kit", "screens", "board", "scenes", "tools"}) folders.push_back(folder + "/" + part);
  shelf.files = std::make_unique<templates::Expansion>(folders);
  if (shelf.files->Has("look")) templates::Look::Read(shelf.files->PathOf("look"));
}

bool Templates::Exists(std::string_view name) { return Files().Has(std::string(LastPart(name))); }

bool Templates::IsReady(std::string_view name) { return Known().recipes.contains(LastPart(name)); }

Ref<SceneObject> Templates::Make(std::string_view name, Ref<SceneObject> parent, bool active) {
  try {
    return &RecipeOf(LastPart(name)).Make(Under(parent), active);
  } catch (const std::exception& error) {
    Log::Error(error.what());
    return {};
  }
}

// Unlike Make this catches nothing: a parent that is gone throws MissingObject at the caller.
Ref<SceneObject> Templates::Copy(const SceneObject& pattern, Ref<SceneObject> parent, bool active) {
  return Recipe::Copy(pattern, Under(parent), active);
}

void Templates::AddScenes() {
  // The lambda keeps its own copy of the name, and looks up or builds the recipe only when it
  // runs.
  for (const std::string& name : Names("scenes"))
    World::Current().AddScene(name, [name] { RecipeOf(name).MakeScene(); });
}

std::vector<std::string> Templates::Names(std::string_view folder) {
  std::vector<std::string> names = Names();
  // With a slash on both sides, "kit" matches a folder of just that name and not one such as
  // "kitchen".
  std::erase_if(names, [where = "/" + std::string(folder) + "/"](const std::string& name) {
    return Files().PathOf(name).find(where) == std::string::npos;
  });
  return names;
}

std::vector<std::string> Templates::Names() {
  std::vector<std::string> names = Files().Names();
  std::erase(names, "look");
  return names;
}

std::vector<std::string> Templates::Check(std::string_view name) {
  std::vector<std::string> faults;
  const std::string key(LastPart(name));
  if (const std::string twin = Files().TwinOf(key); !twin.empty())
    faults.push_back(twin + ":1: " + Files().PathOf(key) + " has the same name");
  try {
    // Ends at the first fault that is thrown. A recipe already on the shelf is not built again, so
    // a changed file is seen only after Open.
    RecipeOf(key);
  } catch (const std::exception& error) {
    faults.emplace_back(error.what());
  }
  return faults;
}

void Templates::SetButton(Component& (*add)(SceneObject&)) { Known().addButton = add; }
void Templates::AddButton(SceneObject& object) { Known().addButton(object); }

void Templates::SetWords(std::vector<std::string> (*keys)(), void (*add)(SceneObject&, const std::string& key)) {
  Known().wordKeys = keys;
  Known().addWords = add;
}
void Templates::AddWords(SceneObject& object, const std::string& key) { Known().addWords(object, key); }
std::vector<std::string> Templates::WordKeys() { return Known().wordKeys(); }

Event<>* Templates::ClickOf(Component& component) {
  Button* button = dynamic_cast<Button*>(&component);
  return button ? &button->click : nullptr;
}

}  // namespace engine
