/*
 * Turns the data of a template into a recipe, in two passes. AddNode first lists the objects,
 * parents first, with the steps that build each. Then one scratch copy is made by those steps, and
 * Bind looks at its components to turn clicks, clips and the fields of classes into settings.
 * Nodes, data_ and the objects of scratch_ share the same numbers, and own_ is the object from
 * which names and methods are looked up.
 */
#include "engine/ui/RecipeWriter.h"

#include <algorithm>

#include "engine/core/World.h"
#include "engine/ui/Animator.h"
#include "engine/ui/Clips.h"
#include "engine/ui/ObjectProperties.h"
#include "engine/ui/Templates.h"

namespace engine {

using templates::ClassInfo;
using templates::Data;
using templates::DidYouMean;
using templates::FieldInfo;
using templates::Instance;
using templates::IsObjectName;
using templates::Member;

RecipeWriter::RecipeWriter(Recipe& recipe, const std::string& name, const Data& expanded) : recipe_(recipe) {
  AddNode(name, expanded, -1);
  // All nodes must be listed by now, for the scratch copy is built from them. It is never settled
  // or made active; it only shows which components the steps add and in what order.
  scratch_.objects.resize(recipe_.nodes_.size());
  recipe_.MakeObjects(0, nullptr, scratch_);
  SceneObject& copy = *scratch_.objects[0];
  try {
    for (int number = 0; number < static_cast<int>(recipe_.nodes_.size()); ++number) Bind(number);
  } catch (...) {
    // The scratch copy stands in the current world, so it has to go on this way out as well.
    World::Current().DestroyNow(copy);
    throw;
  }
  World::Current().DestroyNow(copy);
}

// ---- objects ----

int RecipeWriter::AddNode(const std::string& name, const Data& data, int parent) {
  const int number = static_cast<int>(recipe_.nodes_.size());
  // This reference holds only until the children are added, since they make the vector grow. That
  // is why the end is written through the number below.
  Recipe::Node& node = recipe_.nodes_.emplace_back();
  data_.push_back(&data);
  node.name = name;
  node.parent = parent;
  // Being of the world passes down from the parent unless the object says otherwise. It must be
  // settled before AddSteps, which reads it.
  node.isOfWorld = parent >= 0 && recipe_.nodes_[static_cast<std::size_t>(parent)].isOfWorld;
  if (const Data* world = data.Find("world")) node.isOfWorld = world->Flag();
  if (const Data* active = data.Find("active")) node.isActive = active->Flag();
  AddSteps(node, data);
  CheckRoom(number);
  for (const Member& member : data.members)
    if (IsObjectName(member.name)) AddNode(member.name, member.value, number);
  // With the root 0, its children 1 and 3, and 2 below 1, the ends are 4 for 0, 3 for 1, 3 for 2
  // and 4 for 3.
  recipe_.nodes_[static_cast<std::size_t>(number)].end = static_cast<int>(recipe_.nodes_.size());
  return number;
}

void RecipeWriter::AddSteps(Recipe::Node& node, const Data& data) {
  // The properties are read here, once, so mistakes show while the recipe is written. The step
  // keeps them and only applies them to each object.
  node.steps.push_back(
      [properties = ObjectProperties(data, node.isOfWorld, *this)](SceneObject& object) { properties.Apply(object); });
  const Data* classes = data.Find("class");
  if (!classes) return;
  const auto add = [&](const std::string& name, const Data& value) {
    node.steps.push_back([add = templates::ClassOf(name, value).add](SceneObject& object) { add(object); });
  };
  // 'class' is one name, or an object with names as members and their fields as values. Components
  // follow in that order, behind those of the properties.
  if (classes->Is(Data::Kind::Text)) return add(classes->text, *classes);
  for (const Member& one : classes->members) add(one.name, one.value);
}

// A group places its children freely, so nothing but the template can say how much room it takes in a row or column.
void RecipeWriter::CheckRoom(int number) const {
  const Recipe::Node& node = recipe_.nodes_[static_cast<std::size_t>(number)];
  // The root has no parent to stand in, and objects of the world get no LayoutBox.
  if (node.parent < 0 || node.isOfWorld) return;
  const Data &data = *data_[static_cast<std::size_t>(number)], &parent = *data_[static_cast<std::size_t>(node.parent)];
  for (const char* says : {"free", "grow", "row", "column", "grid", "text", "style", "sprite", "size"})
    if (data.Find(says)) return;
  if (parent.Find("column") && !data.Find("height") && !data.Find("most"))
    data.Wrong("'" + node.name + "' stands in a column and needs a height");
  if (parent.Find("row") && !data.Find("width")) data.Wrong("'" + node.name + "' stands in a row and needs a width");
}

// ---- what refers to objects ----

void RecipeWriter::Bind(int number) {
  // Nearest, Objects and Method start from here, so it must be set before anything is compiled.
  own_ = number;
  const Data& data = *data_[static_cast<std::size_t>(number)];
  // The same test decides in ObjectProperties whether there is a button, so an empty value has
  // nothing to bind to.
  if (const Data* click = data.Find("click"); click && *click) BindClicks(number, *click);
  if (const Data* clips = data.Find("clips")) BindClips(number, *clips);
  const Data* classes = data.Find("class");
  if (!classes) return;
  // A class given by name alone has no fields. This empty object stands in for them and keeps
  // place and scope, which BindByName needs to search and to report.
  Data none;
  none.kind = Data::Kind::Object;
  none.place = classes->place;
  none.scope = classes->scope;
  if (classes->Is(Data::Kind::Text)) return BindClass(number, templates::ClassOf(classes->text, *classes), none);
  for (const Member& one : classes->members) BindClass(number, templates::ClassOf(one.name, one.value), one.value);
}

int RecipeWriter::IndexOf(int number, const ClassInfo& info) const {
  const auto& components = scratch_.objects[static_cast<std::size_t>(number)]->Components();
  // Takes the last component that fits. Of three, a fit at the very end gives rend - found = 3 and
  // so the index 2.
  const auto found = std::find_if(components.rbegin(), components.rend(),
                                  [&](const Component* component) { return info.is(*component); });
  return static_cast<int>(components.rend() - found) - 1;
}

void RecipeWriter::BindClass(int number, const ClassInfo& info, const Data& fields) {
  std::vector<std::string> known;
  for (const FieldInfo& field : info.fields) known.push_back(field.name);
  for (const Member& given : fields.members)
    if (std::ranges::find(known, given.name) == known.end())
      given.value.Wrong(info.name + " has no field '" + given.name + "'." + DidYouMean(given.name, known));
  const int component = IndexOf(number, info);
  // A field that is given is compiled, null too. One that is left out is looked up by name if it
  // refers to something; otherwise it gets no setting and keeps what the component itself put
  // there.
  for (const FieldInfo& field : info.fields)
    if (const Data* value = fields.Find(field.name))
      recipe_.settings_.push_back({number, component, field.find, field.compile(*value, *this)});
    else if (field.refers)
      BindByName(number, info, field, fields);
}

// An object fills the field of its name.
void RecipeWriter::BindByName(int number, const ClassInfo& info, const FieldInfo& field, const Data& fields) {
  std::string name = field.name;
  // The field 'title' looks for an object 'Title', as names of objects begin with a capital.
  name[0] = static_cast<char>(std::toupper(name[0]));
  std::vector<int> found;
  const Data& own = *data_[static_cast<std::size_t>(number)];
  FindBelow(number, name, {fields.scope}, found);
  if (found.empty()) FindBelow(number, name, own.opens, found);
  if (found.size() > 1)
    fields.Wrong(info.name + "::" + field.name + " finds several objects '" + name + "'; write the path of one");
  if (found.empty()) {
    const Data* removed = own.Find("removed");
    // If the template took the object out on purpose, the field simply gets no setting.
    if (removed && removed->Find(name)) return;
    fields.Wrong(info.name + "::" + field.name + " finds no object '" + name + "'." +
                 DidYouMean(name, NamesBelow(number)) + " Where this layout goes without, say null.");
  }
  const Data path = fields.AsText(field.isList ? name + "/*" : name);
  recipe_.settings_.push_back({number, IndexOf(number, info), field.find, field.compile(path, *this)});
}

void RecipeWriter::BindClicks(int number, const Data& handlers) {
  const auto& components = scratch_.objects[static_cast<std::size_t>(number)]->Components();
  // The index is found on the scratch copy and holds for later ones, because they run through the
  // same steps.
  const auto button =
      std::ranges::find_if(components, [](Component* component) { return Templates::ClickOf(*component) != nullptr; });
  recipe_.settings_.push_back({number, static_cast<int>(button - components.begin()),
                               [](Component& component) -> void* { return Templates::ClickOf(component); },
                               templates::Compile<Event<>>(handlers, *this)});
}

void RecipeWriter::BindClips(int number, const Data& data) {
  const auto& components = scratch_.objects[static_cast<std::size_t>(number)]->Components();
  const auto animator = std::ranges::find_if(
      components, [](Component* component) { return dynamic_cast<Animator*>(component) != nullptr; });
  // The clips are read once, here. What is left for each copy is to find its own targets and
  // calls.
  const auto clips = Clips::Read(data, data_[static_cast<std::size_t>(number)]->Find("play"), *this);
  recipe_.settings_.push_back({number, static_cast<int>(animator - components.begin()),
                               [](Component& component) -> void* { return &dynamic_cast<Animator&>(component); },
                               [clips](void* field, const Instance& instance) {
                                 // The pointer went into void* as an Animator, not as a Component,
                                 // so this cast gets back the type that was put in.
                                 Animator& player = *static_cast<Animator*>(field);
                                 player.clips_ = clips;
                                 player.first_ = clips->first;
                                 player.targets_.clear();
                                 for (const int target : clips->targets)
                                   player.targets_.push_back(instance.objects[static_cast<std::size_t>(target)]);
                                 // Each call is tied to the objects of this copy now and later run
                                 // with an empty text, so a method gets the argument written in
                                 // the template, if there is one.
                                 for (const auto& call : clips->calls)
                                   player.calls_.push_back([handler = call(instance)] { handler({}); });
                               }});
}

// ---- finding ----

std::vector<int> RecipeWriter::Children(int object) const {
  std::vector<int> children;
  const auto& nodes = recipe_.nodes_;
  const int end = nodes[static_cast<std::size_t>(object)].end;
  // Going on from the end of a child skips what is below it: with ends 4, 3, 3, 4, the children of
  // 0 are 1 and 3.
  for (int child = object + 1; child < end; child = nodes[static_cast<std::size_t>(child)].end)
    children.push_back(child);
  return children;
}

// Searches at any depth, not just among the children, and adds to what found already holds.
void RecipeWriter::FindBelow(int from, const std::string& name, const std::vector<int>& scopes,
                             std::vector<int>& found) const {
  for (int below = from + 1; below < recipe_.nodes_[static_cast<std::size_t>(from)].end; ++below)
    if (recipe_.nodes_[static_cast<std::size_t>(below)].name == name &&
        std::ranges::find(scopes, data_[static_cast<std::size_t>(below)]->scope) != scopes.end())
      found.push_back(below);
}

// Below the object, then below each one around it.
std::vector<int> RecipeWriter::Nearest(const std::string& name, int scope) const {
  // The first object outwards with a match ends the search, and all its matches are returned. At
  // each one the scope asked for comes first, and those it opens count only if that gave nothing.
  for (int around = own_; around >= 0; around = recipe_.nodes_[static_cast<std::size_t>(around)].parent) {
    std::vector<int> found;
    FindBelow(around, name, {scope}, found);
    if (found.empty()) FindBelow(around, name, data_[static_cast<std::size_t>(around)]->opens, found);
    if (!found.empty()) return found;
  }
  return {};
}

std::vector<std::string> RecipeWriter::NamesBelow(int from) const {
  std::vector<std::string> names;
  for (int below = from + 1; below < recipe_.nodes_[static_cast<std::size_t>(from)].end; ++below)
    names.push_back(recipe_.nodes_[static_cast<std::size_t>(below)].name);
  return names;
}

std::vector<int> RecipeWriter::Objects(const Data& path) const {
  if (path.Is(Data::Kind::Null)) return {};
  std::vector<int> level;
  if (path.Is(Data::Kind::List)) {
    for (const Data& item : path.items) {
      const std::vector<int> found = Objects(item);
      // A null in a list keeps its place as -1, so that the items behind it do not move up.
      if (item.Is(Data::Kind::Null)) level.push_back(-1);
      level.insert(level.end(), found.begin(), found.end());
    }
    return level;
  }
  std::string rest = path.Words();
  if (rest == ".") return {own_};
  for (bool first = true; !rest.empty(); first = false) {
    const std::size_t slash = rest.find('/');
    const std::string name = rest.substr(0, slash);
    rest = slash == std::string::npos ? "" : rest.substr(slash + 1);
    std::vector<int> next;
    if (first) {
      // Only the first name is searched outwards. Those after a slash are searched below each
      // object found so far, so 'Menu/Title' is any Title within the nearest Menu.
      next = name == "*" ? Children(own_) : Nearest(name, path.scope);
    } else {
      for (const int object : level) {
        if (name == "*") {
          const std::vector<int> children = Children(object);
          next.insert(next.end(), children.begin(), children.end());
          continue;
        }
        std::vector<int> scopes = data_[static_cast<std::size_t>(object)]->opens;
        scopes.push_back(path.scope);
        FindBelow(object, name, scopes, next);
      }
    }
    // A name must match something, but '*' may find no children.
    if (next.empty() && name != "*")
      path.Wrong("there is no object '" + name + "'." + DidYouMean(name, NamesBelow(level.empty() ? 0 : level[0])));
    level = std::move(next);
  }
  return level;
}

int RecipeWriter::Holder(int object, bool (*has)(const SceneObject&), const Data& value) const {
  const auto holds = [&](int number) { return has(*scratch_.objects[static_cast<std::size_t>(number)]); };
  // The object itself comes first, whatever is below it. Otherwise exactly one object below may
  // fit; none or several is an error.
  if (holds(object)) return object;
  std::vector<int> inside;
  for (int below = object + 1; below < recipe_.nodes_[static_cast<std::size_t>(object)].end; ++below)
    if (holds(below)) inside.push_back(below);
  if (inside.size() == 1) return inside[0];
  value.Wrong("'" + recipe_.nodes_[static_cast<std::size_t>(object)].name + "' holds " + std::to_string(inside.size()) +
              " components of the kind asked for; name one of them");
}

// Of the components on the nearest object outwards that have it.
std::function<templates::Finder::Handler(const Instance&)> RecipeWriter::Method(const Data& value) const {
  std::string method = value.Words(), argument;
  if (const std::size_t open = method.find('('); open != std::string::npos) {
    if (method.back() != ')') value.Wrong("'" + method + "' lacks its ')'");
    // For 'Open(3)' the bracket is at 4 and the size is 7, so one letter from 5 on is the argument
    // '3', and the method is cut to 'Open'.
    argument = method.substr(open + 1, method.size() - open - 2);
    method.resize(open);
  }
  using Call = void (*)(Component&, const std::string&);
  std::vector<std::string> known;
  for (int number = own_; number >= 0; number = recipe_.nodes_[static_cast<std::size_t>(number)].parent) {
    const auto& components = scratch_.objects[static_cast<std::size_t>(number)]->Components();
    std::vector<std::pair<std::size_t, Call>> found;
    for (std::size_t i = 0; i < components.size(); ++i)
      for (const ClassInfo* info : templates::ClassesOf(*components[i]))
        for (const templates::MethodInfo& one : info->methods) {
          known.push_back(one.name);
          // One component may list the name in several of its classes. The first of them counts,
          // so that a component is called once; other components of the same object are called as
          // well.
          if (one.name != method || (!found.empty() && found.back().first == i)) continue;
          if (!argument.empty() && !*one.takes) value.Wrong("'" + method + "' takes nothing");
          found.emplace_back(i, one.call);
        }
    if (found.empty()) continue;
    return [number, found, argument](const Instance& instance) -> Handler {
      std::vector<std::pair<Ref<Component>, Call>> calls;
      // The handler keeps numbers and finds the components anew for each copy. When only a part is
      // copied, an object further out may be null, and then there is nothing to call.
      if (const SceneObject* object = instance.objects[static_cast<std::size_t>(number)])
        for (const auto& [i, call] : found) calls.emplace_back(object->Components()[i], call);
      return [calls, argument](const std::string& given) {
        // A component that has gone in the meantime is passed over. An argument from the template
        // wins over the text given at the call.
        for (const auto& [component, call] : calls)
          if (component) call(*component, argument.empty() ? given : argument);
      };
    };
  }
  value.Wrong("no component here or further out has a method '" + method + "'." + DidYouMean(method, known));
}

}  // namespace engine
