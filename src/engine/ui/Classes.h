/*
 * Turns the fields and methods that Boost.Describe lists for a class into tables that templates
 * can use by name at run time. Register builds a ClassInfo whose entries are plain function
 * pointers: `compile` reads a value and gives a Setter, `find` gives the address of the field, and
 * `call` calls a method with a text. The work falls into two steps: Compile checks a value and
 * resolves its names through a Finder once, and the Setter then fills that field in a copy, with
 * the objects of its Instance.
 */
#pragma once

#include <array>
#include <boost/describe.hpp>
#include <boost/mp11.hpp>
#include <charconv>
#include <functional>
#include <memory>
#include <string>
#include <type_traits>
#include <typeindex>
#include <vector>

#include "engine/core/Event.h"
#include "engine/core/Scene.h"
#include "engine/core/Tween.h"
#include "engine/data/Resources.h"
#include "engine/draw/Sprite.h"
#include "engine/ui/TemplateData.h"

// Component classes as the templates see them: fields to fill and methods to call, listed by Boost.Describe. Each room
// registers its own from one list: `engine::Register<ClearPopup>("ClearPopup");`
namespace engine {

namespace templates {

// The objects of a copy that is being made, by their number in the recipe.
struct Instance {
  // The index is the number that Finder gives. An entry may be null, in which case Reach gives an
  // empty Ref.
  std::vector<SceneObject*> objects;
};
// Fills one field of a component of that copy.
using Setter = std::function<void(void* field, const Instance&)>;

// Finds what a field's value names, while a recipe is written.
class Finder {
 public:
  virtual ~Finder() = default;
  // The numbers of the objects named by a path such as "Stars/*/Earned", a list of such, or null.
  virtual std::vector<int> Objects(const Data& path) const = 0;
  // The object on which a component is found: the one named, or the only one inside it that has one.
  virtual int Holder(int object, bool (*has)(const SceneObject&), const Data& value) const = 0;
  // A handler: "OnClickNext" or "OnClickItem(2)".
  using Handler = std::function<void(const std::string& given)>;
  // Works in two steps: the name is resolved once, and the function it gives makes the handler for
  // one copy from its Instance.
  virtual std::function<Handler(const Instance&)> Method(const Data& value) const = 0;
  virtual std::vector<int> Children(int object) const = 0;
};

Color ReadColor(const Data& value);
Vec2 ReadVec2(const Data& value);
Vec3 ReadVec3(const Data& value);
const Sprite* ReadSprite(const Data& value);
std::shared_ptr<const Curve> ReadCurve(const Data& value);
Ease ReadEase(const Data& value);

// Function templates have no partial specializations, so Compile asks these traits what a field is
// and gets the inner type from `Target`.
template <class T>
struct IsRef : std::false_type {};
template <class T>
struct IsRef<Ref<T>> : std::true_type {
  using Target = T;
};
template <class T>
struct IsVector : std::false_type {};
template <class T>
struct IsVector<std::vector<T>> : std::true_type {};
template <class T>
struct IsArray : std::false_type {};
template <class T, std::size_t n>
struct IsArray<std::array<T, n>> : std::true_type {};
template <class T>
struct IsAsset : std::false_type {};
template <class T>
struct IsAsset<Asset<T>> : std::true_type {
  using Target = T;
};
template <class T>
struct IsEvent : std::false_type {};
template <class... A>
struct IsEvent<Event<A...>> : std::true_type {};

template <class T>
constexpr bool IsList = IsVector<T>::value || IsArray<T>::value;

template <class T>
constexpr bool Refers() {
  if constexpr (IsList<T>)
    return IsRef<typename T::value_type>::value;
  else
    return IsRef<T>::value;
}

// -1 stands for no object, as with a field set to null.
template <class T>
Ref<T> Reach(const Instance& instance, int object) {
  if (object < 0) return {};
  SceneObject* found = instance.objects[static_cast<std::size_t>(object)];
  if (!found) return {};
  if constexpr (std::is_same_v<T, SceneObject>)
    return found;
  else
    return found->Get<T>();
}

// Gives the number of the object that carries the T, so that Reach needs a plain Get on it. For a
// SceneObject it is the object itself, and -1 passes through.
template <class T>
int HolderOf(const Finder& finder, int object, const Data& value) {
  if (object < 0 || std::is_same_v<T, SceneObject>) return object;
  return finder.Holder(object, [](const SceneObject& candidate) { return bool(candidate.Get<T>()); }, value);
}

// Text goes as it is, and a number in the form of std::to_string, so 0.5 becomes "0.500000". A
// value of another type gives an empty text.
template <class T>
std::string EventText(const T& value) {
  if constexpr (std::is_convertible_v<T, std::string>)
    return value;
  else if constexpr (std::is_arithmetic_v<T>)
    return std::to_string(value);
  else
    return {};
}

template <class... A>
void Listen(Event<A...>& event, std::function<void(const std::string&)> handler) {
  event.Add(std::function<void(A...)>([handler = std::move(handler)](const A&... given) {
    // The first argument with a text wins: an object, 7 and "x" give "7". An event without
    // arguments hands on an empty text.
    std::string text;
    ((text = text.empty() ? EventText(given) : text), ...);
    handler(text);
  }));
}

// Whether the header of a class has been included.
template <class T>
concept Included = requires { sizeof(T); };

// Reads a value once; the setter puts it into each copy.
template <class T>
Setter Compile(const Data& value, const Finder& finder);

// `T` is named by the caller and `V` deduced. The copies get equal values; for a curve that means
// one shared Curve, as the shared_ptr is copied.
template <class T, class V>
Setter Constant(V value) {
  return [value = std::move(value)](void* field, const Instance&) { *static_cast<T*>(field) = value; };
}

// A member's place among the described ones links the two halves: { "z": 1 } for a record of x, y
// and z compiles to one part with index 2, and the setter walks the same list to reach z. Both
// walks must therefore ask for the same members. Fields that the value leaves out stay as they
// were.
template <class T>
Setter CompileRecord(const Data& value, const Finder& finder) {
  if (!value.Is(Data::Kind::Object)) value.Wrong("needs { }");
  std::vector<std::pair<std::size_t, Setter>> parts;
  for (const Member& member : value.members) {
    std::vector<std::string> known;
    bool found = false;
    std::size_t index = 0;
    boost::mp11::mp_for_each<
        boost::describe::describe_members<T, boost::describe::mod_any_access | boost::describe::mod_inherited>>(
        [&](auto described) {
          known.push_back(described.name);
          if (member.name == described.name) {
            using Field = std::remove_reference_t<decltype(std::declval<T&>().*described.pointer)>;
            parts.emplace_back(index, Compile<Field>(member.value, finder));
            found = true;
          }
          ++index;
        });
    if (!found) member.value.Wrong("there is no field '" + member.name + "'." + DidYouMean(member.name, known));
  }
  return [parts = std::move(parts)](void* record, const Instance& instance) {
    std::size_t index = 0;
    boost::mp11::mp_for_each<
        boost::describe::describe_members<T, boost::describe::mod_any_access | boost::describe::mod_inherited>>(
        [&](auto described) {
          for (const auto& [part, set] : parts)
            if (part == index) set(&(static_cast<T*>(record)->*described.pointer), instance);
          ++index;
        });
  };
}

template <class T>
void CheckCount(std::size_t count, const Data& value) {
  if constexpr (IsArray<T>::value)
    if (count != std::tuple_size_v<T>)
      value.Wrong("needs " + std::to_string(std::tuple_size_v<T>) + " and has " + std::to_string(count));
}
template <class T>
void SetCount(T& list, std::size_t count) {
  if constexpr (IsVector<T>::value) list.resize(count);
}

template <class T>
Setter CompileAsset(const Data& value) {
  // Loaded once, while the value is compiled, and shared by the setter's copies. Null may stay
  // without an asset; a name that finds none is a mistake.
  const Asset<T> asset = Resources::Load<T>(value.Words());
  if (!asset && value) value.Wrong("there is no " + std::string(TypeName<T>()) + " '" + value.text + "'");
  return Constant<Asset<T>>(asset);
}

template <class T>
Setter CompileEnum(const Data& value) {
  std::vector<std::string> known;
  std::vector<T> values;
  boost::mp11::mp_for_each<boost::describe::describe_enumerators<T>>([&](auto described) {
    known.push_back(described.name);
    values.push_back(described.value);
  });
  for (std::size_t i = 0; i < known.size(); ++i)
    if (known[i] == value.Words()) return Constant<T>(values[i]);
  value.Wrong("'" + value.text + "' is none of its values." + DidYouMean(value.text, known));
}

// The order of the branches matters: references come before lists, as a list of Refs is both; bool
// before numbers, as it is arithmetic too; and Ease before other enums, as it has its own reader.
// A type that none of them fits is read as a record and has to be described.
template <class T>
Setter Compile(const Data& value, const Finder& finder) {
  if constexpr (IsRef<T>::value) {
    using Target = typename IsRef<T>::Target;
    static_assert(Included<Target>, "Whoever registers a class includes the headers of all its fields");
    const std::vector<int> found = finder.Objects(value);
    if (found.size() != 1 && !value.Is(Data::Kind::Null))
      value.Wrong("'" + value.text + "' names " + std::to_string(found.size()) + " objects; write the path of one");
    const int holder = found.empty() ? -1 : HolderOf<Target>(finder, found[0], value);
    return
        [holder](void* field, const Instance& instance) { *static_cast<T*>(field) = Reach<Target>(instance, holder); };
  } else if constexpr (Refers<T>()) {
    using Target = typename IsRef<typename T::value_type>::Target;
    static_assert(Included<Target>, "Whoever registers a class includes the headers of all its fields");
    std::vector<int> holders;
    for (const int object : finder.Objects(value)) holders.push_back(HolderOf<Target>(finder, object, value));
    if (!value.Is(Data::Kind::Null)) CheckCount<T>(holders.size(), value);
    return [holders](void* field, const Instance& instance) {
      T& list = *static_cast<T*>(field);
      SetCount(list, holders.size());
      for (std::size_t i = 0; i < holders.size(); ++i) list[i] = Reach<Target>(instance, holders[i]);
    };
  } else if constexpr (IsList<T>) {
    if (!value.Is(Data::Kind::List)) value.Wrong("needs a list");
    CheckCount<T>(value.items.size(), value);
    // Each item has a setter of its own, which allows lists of lists and of records. The list is
    // sized before the items are given the addresses of its elements.
    std::vector<Setter> items;
    for (const Data& item : value.items) items.push_back(Compile<typename T::value_type>(item, finder));
    return [items](void* field, const Instance& instance) {
      T& list = *static_cast<T*>(field);
      SetCount(list, items.size());
      for (std::size_t i = 0; i < items.size(); ++i) items[i](&list[i], instance);
    };
  } else if constexpr (IsAsset<T>::value) {
    return CompileAsset<typename IsAsset<T>::Target>(value);
  } else if constexpr (IsEvent<T>::value) {
    std::vector<std::function<Finder::Handler(const Instance&)>> handlers;
    if (value.Is(Data::Kind::List))
      for (const Data& item : value.items) handlers.push_back(finder.Method(item));
    else if (value)
      handlers.push_back(finder.Method(value));
    return [handlers](void* field, const Instance& instance) {
      // Adds to the event and replaces nothing, so a setter used twice on one field makes its
      // handlers answer twice.
      for (const auto& handler : handlers) Listen(*static_cast<T*>(field), handler(instance));
    };
  } else if constexpr (std::is_same_v<T, bool>) {
    return Constant<T>(value.Flag());
  } else if constexpr (std::is_same_v<T, Ease>) {
    return Constant<T>(ReadEase(value));
  } else if constexpr (std::is_enum_v<T>) {
    return CompileEnum<T>(value);
  } else if constexpr (std::is_arithmetic_v<T>) {
    return Constant<T>(static_cast<T>(value.Number()));
  } else if constexpr (std::is_same_v<T, std::string>) {
    return Constant<T>(value.Words());
  } else if constexpr (std::is_same_v<T, Vec2>) {
    return Constant<T>(ReadVec2(value));
  } else if constexpr (std::is_same_v<T, Vec3>) {
    return Constant<T>(ReadVec3(value));
  } else if constexpr (std::is_same_v<T, Color>) {
    return Constant<T>(ReadColor(value));
  } else if constexpr (std::is_same_v<T, const Sprite*>) {
    return Constant<T>(ReadSprite(value));
  } else if constexpr (std::is_same_v<T, std::shared_ptr<const Curve>>) {
    return Constant<T>(ReadCurve(value));
  } else {
    return CompileRecord<T>(value, finder);
  }
}

struct FieldInfo {
  std::string name;
  bool refers;  // must name something, or say null
  bool isList;
  // Both know the type of the field, which is lost in the `void*` between them: a setter from
  // `compile` may be given just what `find` of the same entry returns.
  Setter (*compile)(const Data& value, const Finder& finder);
  void* (*find)(Component& component);
};

struct MethodInfo {
  std::string name;
  const char* takes;  // "", "a number" or "a text"
  // `component` must belong to the class of the method, or the cast in CallDescribed throws
  // std::bad_cast.
  void (*call)(Component& component, const std::string& argument);
};

struct ClassInfo {
  std::string name;
  std::vector<FieldInfo> fields;
  std::vector<MethodInfo> methods;
  Component& (*add)(SceneObject& object);
  bool (*is)(const Component& component);
  // A type_index has no default, so it starts with void until Register sets it.
  std::type_index type = typeid(void);
  std::vector<std::type_index> bases;  // direct ones
};

// Throws with "Did you mean" when there is none.
const ClassInfo& ClassOf(const std::string& name, const Data& value);
// All registered classes that a component belongs to, the most derived first.
std::vector<const ClassInfo*> ClassesOf(const Component& component);
bool Derives(const std::string& derived, const std::string& base);
void Register(ClassInfo info);

template <class M>
struct MethodTraits;
// The int at the end of the list gives `First` a type for a method without arguments, since
// Register names it even then; `count` stays 0. For one that takes a const std::string&, `First`
// is std::string.
template <class R, class C, class... A>
struct MethodTraits<R (C::*)(A...)> {
  using Class = C;
  static constexpr std::size_t count = sizeof...(A);
  using First = std::decay_t<boost::mp11::mp_front<boost::mp11::mp_push_back<boost::mp11::mp_list<A...>, int>>>;
};
template <class R, class C, class... A>
struct MethodTraits<R (C::*)(A...) const> : MethodTraits<R (C::*)(A...)> {};

// One function for each described method, so that a plain pointer to it fits MethodInfo. The
// method may take one argument at most.
template <class Descriptor>
void CallDescribed(Component& component, const std::string& argument) {
  constexpr auto method = Descriptor::pointer;
  using Traits = MethodTraits<std::remove_cv_t<decltype(method)>>;
  auto& target = dynamic_cast<typename Traits::Class&>(component);
  if constexpr (Traits::count == 0) {
    (target.*method)();
  } else if constexpr (std::is_arithmetic_v<typename Traits::First>) {
    double number = 0;
    // The number stays 0 when the text is empty or does not begin with one; "2.9" for an int gives
    // 2.
    std::from_chars(argument.data(), argument.data() + argument.size(), number);
    (target.*method)(static_cast<typename Traits::First>(number));
  } else {
    (target.*method)(argument);
  }
}

}  // namespace templates

// Calls the listed method of that name on every component of the object that has one. Gives how many there were.
int Send(SceneObject& object, const std::string& method, const std::string& argument = {});

// Needs C described to Boost and the headers of all its field types, as Compile is instantiated
// for them here. It has to run before a template that names the class is read, or ClassOf reports
// the name as unknown.
template <class C>
void Register(const std::string& name) {
  using namespace boost::describe;
  templates::ClassInfo info;
  info.name = name;
  info.add = [](SceneObject& object) -> Component& { return object.Add<C>(); };
  info.type = typeid(C);
  boost::mp11::mp_for_each<describe_bases<C, mod_any_access>>(
      [&](auto base) { info.bases.push_back(typeid(typename decltype(base)::type)); });
  info.is = [](const Component& component) { return dynamic_cast<const C*>(&component) != nullptr; };
  boost::mp11::mp_for_each<describe_members<C, mod_any_access | mod_inherited>>([&](auto described) {
    using Descriptor = decltype(described);
    using Field = std::remove_reference_t<decltype(std::declval<C&>().*described.pointer)>;
    info.fields.push_back(
        {described.name, templates::Refers<Field>(), templates::IsList<Field>, templates::Compile<Field>,
         [](Component& component) -> void* { return &(dynamic_cast<C&>(component).*Descriptor::pointer); }});
  });
  boost::mp11::mp_for_each<describe_members<C, mod_any_access | mod_inherited | mod_function>>([&](auto described) {
    using Descriptor = decltype(described);
    using Traits = templates::MethodTraits<std::remove_cv_t<decltype(Descriptor::pointer)>>;
    // Must follow the same cases as CallDescribed, since it tells what a text argument is turned
    // into.
    const char* takes = Traits::count == 0 ? "" : std::is_arithmetic_v<typename Traits::First> ? "a number" : "a text";
    info.methods.push_back({described.name, takes, templates::CallDescribed<Descriptor>});
  });
  templates::Register(std::move(info));
}

}  // namespace engine
