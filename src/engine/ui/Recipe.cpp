/*
 * Makes live objects from the nodes and settings of a recipe. MakeObjects must run before Settle,
 * since a setting may point at an object further down the list, and MakeFrom makes the first
 * object active only after both. During this an Instance maps node numbers to objects; afterwards
 * the table of origins keeps recipe and number for each object, which is how Copy knows what to
 * make again.
 */
#include "engine/ui/Recipe.h"

#include "engine/core/ObjectTable.h"
#include "engine/core/World.h"
#include "engine/ui/RecipeWriter.h"

namespace engine {

static ObjectTable<Recipe::Origin>& Origins() {
  // It is never deleted, so it still stands while other statics are destroyed at the end of the
  // program.
  static ObjectTable<Recipe::Origin>& origins = *new ObjectTable<Recipe::Origin>;
  return origins;
}

Recipe::Recipe(const std::string& name, const templates::Data& expanded) { RecipeWriter(*this, name, expanded); }

const Recipe::Origin* Recipe::OriginOf(const SceneObject& object) { return Origins().Find(object); }

// The first object is made inactive, so that no hook runs before all stand.
void Recipe::MakeObjects(int first, SceneObject* parent, templates::Instance& instance) const {
  World& world = World::Current();
  const int end = nodes_[static_cast<std::size_t>(first)].end;
  for (int number = first; number < end; ++number) {
    const Node& node = nodes_[static_cast<std::size_t>(number)];
    SceneObject* around = number == first ? parent : instance.objects[static_cast<std::size_t>(node.parent)];
    SceneObject& object = world.Make(node.name, around, number != first && node.isActive);
    instance.objects[static_cast<std::size_t>(number)] = &object;
    Origins().Of(object) = {this, number};
    for (const auto& step : node.steps) step(object);
  }
}

void Recipe::Settle(int first, const templates::Instance& instance) const {
  const int end = nodes_[static_cast<std::size_t>(first)].end;
  for (const Setting& setting : settings_) {
    // Node numbers from first up to end are the object and all below it, so a copy of a part
    // leaves the other settings alone.
    if (setting.node < first || setting.node >= end) continue;
    SceneObject& object = *instance.objects[static_cast<std::size_t>(setting.node)];
    Component& component = *object.Components().at(static_cast<std::size_t>(setting.component));
    setting.set(setting.find(component), instance);
  }
}

SceneObject& Recipe::MakeFrom(int first, SceneObject* parent, bool active, const SceneObject* pattern) const {
  templates::Instance instance;
  // There is room for all nodes even if only a part is made, so that node numbers serve as
  // indices. Slots that nobody fills stay null.
  instance.objects.resize(nodes_.size());
  if (pattern)  // what stands around the pattern stands around its copy
    for (Ref<SceneObject> around = pattern->Parent(); around; around = around->Parent())
      if (const Origin* origin = OriginOf(*around); origin && origin->recipe == this)
        instance.objects[static_cast<std::size_t>(origin->number)] = &*around;
  MakeObjects(first, parent, instance);
  Settle(first, instance);
  SceneObject& made = *instance.objects[static_cast<std::size_t>(first)];
  // A copy of a pattern goes by the caller's wish alone; one made from the template must also be
  // active there.
  if (active && (pattern || nodes_[static_cast<std::size_t>(first)].isActive)) made.SetActive(true);
  return made;
}

void Recipe::MakeScene() const {
  templates::Instance instance;
  instance.objects.resize(nodes_.size());
  MakeObjects(0, nullptr, instance);
  Settle(0, instance);
  SceneObject& scene = *instance.objects[0];
  // SetParent takes the child out of the list that is walked, hence the copy of it.
  for (SceneObject* root : std::vector(scene.Children())) root->SetParent(nullptr, SceneObject::Keep::Local);
  World::Current().Destroy(scene);
}

SceneObject* Recipe::Copy(const SceneObject& pattern, SceneObject* parent, bool active) {
  const Origin* origin = OriginOf(pattern);
  return origin && origin->recipe ? &origin->recipe->MakeFrom(origin->number, parent, active, &pattern) : nullptr;
}

}  // namespace engine
