/*
 * Holds the registry of component classes and the look, and turns template values into colors,
 * vectors, sprites, curves and easings. Register fills the registry, ClassOf finds a class by its
 * name and ClassesOf by a living component; Send builds on that to call a method by name.
 * Look::Read has to come before colors or text styles are asked for by name. What cannot be read
 * is reported through `Data::Wrong`, which does not come back.
 */
#include "engine/ui/Classes.h"

#include <algorithm>
#include <deque>
#include <map>

#include "engine/ui/Look.h"

namespace engine::templates {

static std::map<std::string, ClassInfo>& All() {
  // Made at the first call and never destroyed, so that classes can register before main and be
  // looked up until the very end.
  static auto& all = *new std::map<std::string, ClassInfo>;
  return all;
}

// A second class of the same name replaces the first. The map keeps its entries in place, so
// pointers from ClassesOf outlast later registrations.
void Register(ClassInfo info) { All().insert_or_assign(info.name, std::move(info)); }

const ClassInfo& ClassOf(const std::string& name, const Data& value) {
  const auto found = All().find(name);
  if (found != All().end()) return found->second;
  std::vector<std::string> known;
  for (const auto& [known_name, info] : All()) known.push_back(known_name);
  value.Wrong("there is no class '" + name + "'." + DidYouMean(name, known));
}

static const ClassInfo* OfType(std::type_index type) {
  for (const auto& [name, info] : All())
    if (info.type == type) return &info;
  return nullptr;
}

static bool Derives(const ClassInfo& derived, const ClassInfo& base) {
  return std::ranges::any_of(derived.bases, [&](std::type_index type) {
    // Bases are compared before they are looked up, so a direct base counts by its type alone; the
    // climb goes on from registered ones. A class does not derive from itself, which the sort in
    // ClassesOf relies on.
    if (type == base.type) return true;
    const ClassInfo* above = OfType(type);
    return above && Derives(*above, base);
  });
}

bool Derives(const std::string& derived, const std::string& base) {
  const auto a = All().find(derived), b = All().find(base);
  return a != All().end() && b != All().end() && Derives(a->second, b->second);
}

std::vector<const ClassInfo*> ClassesOf(const Component& component) {
  std::vector<const ClassInfo*> classes;
  for (const auto& [name, info] : All())
    if (info.is(component)) classes.push_back(&info);
  // With C derived from B and B from A, all registered, a C gives C, B, A.
  std::ranges::stable_sort(classes, [](const ClassInfo* a, const ClassInfo* b) { return Derives(*a, *b); });
  return classes;
}

// ---- values ----

Color ReadColor(const Data& value) {
  const std::string& text = value.Words();
  if (!text.starts_with('#')) return Look::ColorOf(value);
  const std::optional<Color> color = Color::Read(text);
  if (!color) value.Wrong("needs a color such as \"#FFCB38\"");
  return *color;
}

static std::vector<float> ReadNumbers(const Data& value) {
  std::vector<float> numbers;
  if (!value.Is(Data::Kind::List)) value.Wrong("needs a list of numbers");
  for (const Data& item : value.items) numbers.push_back(item.Number());
  return numbers;
}

Vec2 ReadVec2(const Data& value) {
  const std::vector<float> numbers = ReadNumbers(value);
  if (numbers.size() != 2) value.Wrong("needs two numbers");
  return {numbers[0], numbers[1]};
}

Vec3 ReadVec3(const Data& value) {
  const std::vector<float> numbers = ReadNumbers(value);
  if (numbers.size() != 2 && numbers.size() != 3) value.Wrong("needs two or three numbers");
  // [3, 4] gives 3, 4, 0.
  return {numbers[0], numbers[1], numbers.size() == 3 ? numbers[2] : 0};
}

const Sprite* ReadSprite(const Data& value) {
  // Null stands for no sprite; a name that is not known is a mistake.
  if (!value) return nullptr;
  if (const Sprite* sprite = Sprites::Find(value.Words())) return sprite;
  std::vector<std::string> known;
  for (const Sprite* sprite : Sprites::All()) known.push_back(sprite->name);
  value.Wrong("there is no sprite '" + value.text + "'." + DidYouMean(value.text, known));
}

// { "0": 0, "0.3": 1.2, "1": 1 }: smooth through every key.
std::shared_ptr<const Curve> ReadCurve(const Data& value) {
  auto curve = std::make_shared<Curve>();
  for (const Member& key : value.members) curve->keys.push_back({std::stof(key.name), key.value.Number()});
  auto& keys = curve->keys;
  // An inner key takes the slope of the line between its neighbours: in the example above (1 - 0)
  // / (1 - 0) = 1 at 0.3. The keys have to stand in order of time; the first and last keep their
  // default slopes.
  for (std::size_t i = 1; i + 1 < keys.size(); ++i)
    keys[i].slopeIn = keys[i].slopeOut =
        (keys[i + 1].value - keys[i - 1].value) / (keys[i + 1].time - keys[i - 1].time);
  return curve;
}

Ease ReadEase(const Data& value) {
  // The place in this list becomes the value of the Ease, so both must keep the same order.
  static const std::vector<std::string> names{
      "Linear",    "InSine",     "OutSine",    "InOutSine",    "InQuad",    "OutQuad",    "InOutQuad",
      "InCubic",   "OutCubic",   "InOutCubic", "InQuart",      "OutQuart",  "InOutQuart", "InQuint",
      "OutQuint",  "InOutQuint", "InCirc",     "OutCirc",      "InOutCirc", "InBack",     "OutBack",
      "InOutBack", "InElastic",  "OutElastic", "InOutElastic", "InBounce",  "OutBounce",  "InOutBounce"};
  const auto found = std::ranges::find(names, value.Words());
  if (found == names.end()) value.Wrong("there is no easing '" + value.text + "'." + DidYouMean(value.text, names));
  return static_cast<Ease>(found - names.begin());
}

// ---- the look ----

namespace {

struct KnownLook {
  std::map<std::string, Color> colors;
  std::map<std::string, TextStyle> styles;
};

KnownLook& Known() {
  static KnownLook& look = *new KnownLook;
  return look;
}

template <class T>
const T& Named(const std::map<std::string, T>& all, const Data& name, const char* kind) {
  const auto found = all.find(name.Words());
  if (found != all.end()) return found->second;
  std::vector<std::string> known;
  for (const auto& [one, value] : all) known.push_back(one);
  name.Wrong(std::string("there is no ") + kind + " '" + name.text + "'." + DidYouMean(name.text, known));
}

}  // namespace

void Look::Read(const std::string& file) {
  const Data look = ReadFile(file);
  KnownLook& known = Known();
  // Emptied in place, which ends the references that StyleOf gave before.
  known = {};
  // Colors come first, because a style or a later color may name one of them.
  if (const Data* colors = look.Find("colors"))
    for (const Member& color : colors->members) known.colors[color.name] = ReadColor(color.value);
  if (const Data* texts = look.Find("texts"))
    for (const Member& text : texts->members) {
      // A part that is left out keeps the default of TextStyle.
      TextStyle& style = known.styles[text.name];
      for (const auto& [name, value] : text.value.members) {
        if (name == "size")
          style.size = value.Number();
        else if (name == "color")
          style.color = ReadColor(value);
        else if (name == "outline")
          style.outline = ReadColor(value);
        else if (name == "stroke")
          style.stroke = value.Number();
        else if (name == "drop")
          style.drop = value.Number();
        else
          value.Wrong("letters have no '" + name + "'");
      }
    }
}

Color Look::ColorOf(const Data& name) { return Named(Known().colors, name, "color"); }
const TextStyle& Look::StyleOf(const Data& name) { return Named(Known().styles, name, "text style"); }

}  // namespace engine::templates

namespace engine {

int Send(SceneObject& object, const std::string& method, const std::string& argument) {
  int heard = 0;
  for (const Ref<Component>& component : object.GetAll<Component>())
    for (const templates::ClassInfo* info : templates::ClassesOf(*component)) {
      // The most derived class comes first and its list includes inherited methods, so a component
      // is called once at most.
      const auto found =
          std::ranges::find_if(info->methods, [&](const templates::MethodInfo& one) { return one.name == method; });
      if (found == info->methods.end()) continue;
      found->call(*component, argument);
      ++heard;
      break;  // its bases list the same method
    }
  return heard;
}

}  // namespace engine
