/*
 * Reads the properties of one object in a template and puts them on a new object. The constructor
 * takes the members in their order and hands each value to the function that the table in Readers
 * has under its name; a picture or words come into being when the first property asks for them.
 * Style and colour are settled after that, since they depend on several properties at once. Apply
 * changes nothing in the properties, so one reading can serve many objects.
 */
#include "engine/ui/ObjectProperties.h"

#include <algorithm>

#include "engine/draw/Graphic.h"
#include "engine/draw/Image.h"
#include "engine/ui/Animator.h"
#include "engine/ui/Look.h"
#include "engine/ui/Templates.h"

namespace engine {

using templates::Data;
using templates::TemplateError;

namespace {

// One number scales width and height alike and leaves the depth at 1: 2 gives (2, 2, 1). A list of
// two has its z set to 1 as well.
Vec3 ReadScale(const Data& value) {
  if (value.Is(Data::Kind::List)) {
    Vec3 scale = templates::ReadVec3(value);
    if (value.items.size() == 2) scale.z = 1;
    return scale;
  }
  return {value.Number(), value.Number(), 1};
}

// Looks for the words anywhere in the text, so 'top right' gives High across and Low down. An axis
// that is not named gets the middle: 'top' alone sets alignX to Middle.
void ReadAlign(const Data& value, LayoutRules& rules) {
  const auto says = [&](const char* side) { return value.Words().find(side) != std::string::npos; };
  rules.alignX = says("left") ? Side::Low : says("right") ? Side::High : Side::Middle;
  rules.alignY = says("top") ? Side::Low : says("bottom") ? Side::High : Side::Middle;
}

// The value of 'row', 'column' or 'grid' is the gap. There is one flow, so the last of them in the
// template counts.
void SetFlow(LayoutRules& rules, Flow flow, const Data& gap) {
  rules.flow = flow;
  rules.gap = gap.Number();
}

// Null takes a size away again, which is not the same as 0: after 'size', a 'width' of null leaves
// only the height.
std::optional<float> NumberOrNone(const Data& value) {
  return value.Is(Data::Kind::Null) ? std::nullopt : std::optional(value.Number());
}

// A number is cut to a whole one, towards zero: 2.7 becomes '2'.
std::string TextOf(const Data& value) {
  if (!value.Is(Data::Kind::Number)) return value.text;
  return std::to_string(static_cast<long long>(value.number));
}

void ReadText(const Data& value, WordProperties& words) {
  words.text = TextOf(value);
  words.isKey = words.text.starts_with('@');
  if (!words.isKey) return;
  words.text.erase(0, 1);
  // A key is checked only if some are known; while the list is empty, each one passes.
  const std::vector<std::string> known = Templates::WordKeys();
  if (!known.empty() && std::ranges::find(known, words.text) == known.end())
    value.Wrong("there are no words for '@" + words.text + "'." + templates::DidYouMean(words.text, known));
}

using Reader = void (*)(ObjectProperties& properties, const Data& value);
const std::vector<std::pair<std::string, Reader>>& Readers() {
  using P = ObjectProperties&;
  using D = const Data&;
  // A name with nullptr is known but has no reader here, so the constructor lets it pass. A new
  // property needs its line in this table, or the constructor reports it through NoSuchProperty.
  static const std::vector<std::pair<std::string, Reader>> all{
      {"at", [](P p, D v) { p.at = templates::ReadVec3(v); }},
      {"left", [](P p, D v) { p.rules.left = v.Number(); }},
      {"right", [](P p, D v) { p.rules.right = v.Number(); }},
      {"top", [](P p, D v) { p.rules.top = v.Number(); }},
      {"bottom", [](P p, D v) { p.rules.bottom = v.Number(); }},
      {"inset", [](P p, D v) { p.rules.left = p.rules.right = p.rules.top = p.rules.bottom = v.Number(); }},
      {"size",
       [](P p, D v) {
         const Vec2 size = templates::ReadVec2(v);
         p.rules.width = size.x;
         p.rules.height = size.y;
       }},
      {"width", [](P p, D v) { p.rules.width = NumberOrNone(v); }},
      {"height", [](P p, D v) { p.rules.height = NumberOrNone(v); }},
      {"scale", [](P p, D v) { p.scale = ReadScale(v); }},
      {"angle", [](P p, D v) { p.angle = v.Number(); }},
      {"pivot", [](P p, D v) { p.pivot = templates::ReadVec2(v); }},
      {"alpha", [](P p, D v) { p.alpha = v.Number(); }},
      {"row", [](P p, D v) { SetFlow(p.rules, Flow::Row, v); }},
      {"column", [](P p, D v) { SetFlow(p.rules, Flow::Column, v); }},
      {"grid", [](P p, D v) { SetFlow(p.rules, Flow::Grid, v); }},
      {"pad",
       [](P p, D v) { p.rules.pad = v.Is(Data::Kind::List) ? templates::ReadVec2(v) : Vec2{v.Number(), v.Number()}; }},
      {"most", [](P p, D v) { p.rules.most = NumberOrNone(v); }},
      {"grow", [](P p, D v) { p.rules.grow = v.Number(); }},
      {"free", [](P p, D v) { p.rules.isFree = v.Flag(); }},
      {"align", [](P p, D v) { ReadAlign(v, p.rules); }},
      {"crop", [](P p, D v) { p.crops = v.Flag(); }},
      {"hits", [](P p, D v) { p.hits = v.Flag(); }},
      {"order", [](P p, D v) { p.order = static_cast<int>(v.Number()); }},
      {"layer", [](P p, D v) { p.layer = static_cast<int>(v.Number()); }},
      {"group", [](P p, D v) { p.isGroup = v.Flag(); }},
      {"sprite", [](P p, D v) { p.Picture().sprite = templates::ReadSprite(v); }},
      {"amount", [](P p, D v) { p.Picture().amount = v.Number(); }},
      {"mirror", [](P p, D v) { p.Picture().isMirrored = v.Flag(); }},
      {"goesOn", [](P p, D v) { p.Picture().goesOn = v.Number(); }},
      {"glow", [](P p, D v) { p.Picture().glows = v.Flag(); }},
      {"text", [](P p, D v) { ReadText(v, p.Words()); }},
      {"style", [](P p, D v) { p.Words().style = templates::Look::StyleOf(v); }},
      {"lines", [](P p, D v) { p.Words().lines = static_cast<int>(v.Number()); }},
      {"color", [](P p, D v) { p.color = templates::ReadColor(v); }},
      {"click", [](P p, D v) { p.isControl = bool(v); }},
      {"clips", [](P p, D) { p.hasClips = true; }},
      // Said elsewhere, or used up when the template was put together.
      {"active", nullptr},
      {"world", nullptr},
      {"particles", nullptr},
      {"play", nullptr},
      {"class", nullptr},
      {"removed", nullptr},
      {"slot", nullptr},
      {"edit", nullptr},
      {"each", nullptr},
      {"if", nullptr},
      {"is", nullptr},
      {"parameters", nullptr}};
  return all;
}

[[noreturn]] void NoSuchProperty(const std::string& name, const Data& value) {
  std::vector<std::string> known;
  for (const auto& [one, reader] : Readers()) known.push_back(one);
  value.Wrong("there is no property '" + name + "'." + templates::DidYouMean(name, known) +
              (value.Is(Data::Kind::Object) ? " The name of an object begins with a capital letter." : ""));
}

// "needs two numbers" becomes "'size' needs two numbers".
void Read(ObjectProperties& properties, Reader read, const templates::Member& member) {
  try {
    read(properties, member.value);
  } catch (const TemplateError& problem) {
    const std::string what = problem.what();
    // One past the colon is the blank, so the quoted name fits straight in front. What stood
    // before the colon is dropped, and a message of another form goes on as it was.
    const std::size_t needs = what.find(": needs ");
    if (needs == std::string::npos) throw;
    member.value.Wrong("'" + member.name + "'" + what.substr(needs + 1));
  }
}

}  // namespace

ObjectProperties::ObjectProperties(const Data& object, bool isOfWorld, const templates::Finder& finder)
    : isOfWorld(isOfWorld) {
  for (const templates::Member& member : object.members) {
    // Children are no properties; RecipeWriter::AddNode makes nodes of them.
    if (templates::IsObjectName(member.name)) continue;
    const auto& all = Readers();
    const auto reader = std::ranges::find_if(all, [&](const auto& one) { return one.first == member.name; });
    if (reader == all.end()) NoSuchProperty(member.name, member.value);
    if (reader->second) Read(*this, reader->second, member);
  }
  // 'text' or 'lines' make words too, and without a 'style' these take the one called 'body'.
  if (words && !object.Find("style")) words->style = templates::Look::StyleOf(object.AsText("body"));
  // This waits for the end of the loop because a style replaces the whole TextStyle, its colour
  // too, and may come later in the template than 'color'. Without words the colour makes a
  // picture, even if no sprite was named.
  if (color) (words ? words->style.color : Picture().color) = *color;
  ReadParticles(object, finder);
}

void ObjectProperties::ReadParticles(const Data& object, const templates::Finder& finder) {
  const Data* value = object.Find("particles");
  if (!value) return;
  // The new recipe is filled at once, with an empty Instance, since no object stands yet.
  templates::Compile<ParticleRecipe>(*value, finder)(&particles.emplace(), {});
  for (const std::string& sprite : particles->sprites)
    if (!Sprites::Find(sprite)) value->Wrong("there is no sprite '" + sprite + "'");
  // RecipeWriter::BindClips passes 'play' on to the clips as well, so a value that is no flag is
  // left alone here.
  if (const Data* play = object.Find("play"); play && play->Is(Data::Kind::Flag)) particlesPlay = play->flag;
}

void ObjectProperties::ApplyPlace(SceneObject& object) const {
  object.SetPosition(at);
  object.SetScale(scale);
  object.SetAngle(angle);
  object.alpha = alpha;
  // An object of the world gets a Rect only if it was given a size; a side that is missing then
  // counts as 0.
  if (!isOfWorld || rules.width || rules.height) {
    Rect& rect = object.MakeRect();
    rect.SetPivot(pivot);
    if (rules.width || rules.height) rect.SetSize({rules.width.value_or(0), rules.height.value_or(0)});
  }
  if (!isOfWorld) object.Add<LayoutBox>().rules = rules;
}

// An explicit 'hits' beats the default of the caller: pictures take hits unless they are of the
// world, words and particles do not.
void ObjectProperties::ApplyTo(Graphic& graphic, bool takesHits) const {
  graphic.takesHits = hits.value_or(takesHits);
  if (isGroup) return;  // its order is that of the whole
  graphic.sortingOrder = order;
  graphic.sortingLayer = layer;
}

// Components must be added in the same order each time, because Recipe::Setting names them by
// their number on the object. The conditions here depend on the read properties alone, so a copy
// matches the scratch copy that RecipeWriter looked at.
void ObjectProperties::Apply(SceneObject& object) const {
  ApplyPlace(object);
  if (isGroup) {
    SortingGroup& group = object.Add<SortingGroup>();
    group.sortingOrder = order;
    group.sortingLayer = layer;
  }
  if (picture) {
    Image& image = object.Add<Image>();
    image.SetSprite(picture->sprite);
    image.amount = picture->amount;
    image.color = picture->color;
    image.isMirrored = picture->isMirrored;
    image.goesOn = picture->goesOn;
    image.glows = picture->glows;
    ApplyTo(image, !isOfWorld);
  }
  if (words) {
    Text& text = object.Add<Text>();
    text.style = words->style;
    text.lines = words->lines;
    // The casts carry the bare number over, so TextAlign and TextPlace must count in the order of
    // Side: 0 low, 1 middle, 2 high.
    text.align = static_cast<TextAlign>(rules.alignX);
    text.place = static_cast<TextPlace>(rules.alignY);
    text.SetText(words->text);
    ApplyTo(text, false);
    if (words->isKey) Templates::AddWords(object, words->text);
  }
  if (particles) {
    Particles& swarm = object.Add<Particles>();
    swarm.recipe = *particles;
    swarm.playsAtOnce = particlesPlay;
    ApplyTo(swarm, false);
  }
  // Pictures and words carry 'hits' themselves, through ApplyTo. Otherwise the object gets the
  // value, and a bare Graphic only when it is true.
  if (hits && !picture && !words) {
    object.takesHits = *hits;
    if (*hits) object.Add<Graphic>().takesHits = true;  // seen by fingers only
  }
  if (crops) object.Add<Crop>();
  if (isControl) Templates::AddButton(object);
  if (hasClips) object.Add<Animator>();
}

}  // namespace engine
