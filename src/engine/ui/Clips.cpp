/*
 * Turns the template data of animations into clips: tracks that change one property of one object
 * over time, and calls at set moments. Clips::Read goes through the members, ReadClip sorts the
 * entries of each into settings, calls and tracks, and ReadTrack finds the object and the property
 * and reads the keys. Targets and handlers are gathered in the one Clips being built; tracks and
 * calls hold only an index into it. Mistakes are reported through Data::Wrong at the value
 * concerned.
 */
#include "engine/ui/Clips.h"

#include <algorithm>
#include <cstdlib>

#include "engine/draw/Image.h"

namespace engine {

using templates::Data;
using templates::Member;

// ---- what changes ----

static void MoveTo(SceneObject& object, Vec2 place) {
  if (object.HasRect()) return object.GetRect().SetAnchoredPosition(place);
  // Without a rect the object keeps its z, and only x and y change.
  object.SetPosition(AtDepth(place, object.Position().z));
}

// Reads the same kind of position that MoveTo writes, so "x" can set one axis and write the other
// back unchanged.
static Vec2 PlaceOf(const SceneObject& object) {
  return object.HasRect() ? object.GetRect().AnchoredPosition() : object.Position().XY();
}

static void Resize(SceneObject& object, Vec2 size) { object.MakeRect().SetSize(size); }

// Does nothing when the object lacks the component, so a "color" or "sprite" track has no effect
// there.
template <class T, class Act>
static void On(SceneObject& object, Act act) {
  if (const Ref<T> component = object.Get<T>()) act(*component);
}

static const std::vector<ClipProperty>& AllProperties() {
  using O = SceneObject;
  using F = const float*;
  using S = const Sprite*;
  // Built once and never changed, because tracks keep pointers to its elements. The count must
  // match the numbers that the function uses, since ReadKey goes by it.
  static const std::vector<ClipProperty> all{
      {"at", 2, [](O& o, F n, S) { MoveTo(o, {n[0], n[1]}); }},
      {"x", 1, [](O& o, F n, S) { MoveTo(o, {n[0], PlaceOf(o).y}); }},
      {"y", 1, [](O& o, F n, S) { MoveTo(o, {PlaceOf(o).x, n[0]}); }},
      {"scale", 2, [](O& o, F n, S) { o.SetScale({n[0], n[1], 1}); }},
      {"width", 1, [](O& o, F n, S) { Resize(o, {n[0], o.MakeRect().Size().y}); }},
      {"height", 1, [](O& o, F n, S) { Resize(o, {o.MakeRect().Size().x, n[0]}); }},
      {"size", 2, [](O& o, F n, S) { Resize(o, {n[0], n[1]}); }},
      {"angle", 1, [](O& o, F n, S) { o.SetAngle(n[0]); }},
      {"turn", 3, [](O& o, F n, S) { o.SetRotation({n[0], n[1], n[2]}); }},
      {"alpha", 1, [](O& o, F n, S) { o.alpha = n[0]; }},
      {"active", 1, [](O& o, F n, S) { o.SetActive(n[0] != 0); }, true},
      {"color", 4, [](O& o, F n, S) { On<Graphic>(o, [n](Graphic& g) { g.color = {n[0], n[1], n[2], n[3]}; }); }},
      {"amount", 1, [](O& o, F n, S) { On<Image>(o, [n](Image& i) { i.amount = n[0]; }); }},
      {"sprite", 0, [](O& o, F, S s) { On<Image>(o, [s](Image& i) { i.SetSprite(s); }); }, true},
  };
  return all;
}

const ClipProperty& ClipPropertyOf(const std::string& name, const Data& value) {
  std::vector<std::string> known;
  for (const ClipProperty& property : AllProperties()) {
    if (property.name == name) return property;
    known.emplace_back(property.name);
  }
  // Wrong must not return, as there is no property left to give back.
  value.Wrong("there is no property '" + name + "' to animate." + templates::DidYouMean(name, known));
}

// ---- reading ----

static Clip::Key ReadKey(float time, const Data& value, const ClipProperty& property) {
  Clip::Key key{.time = time};
  // The count decides how the value is read: 0 means a sprite, 4 a color, and otherwise a flag, a
  // list or one number. For "at", [3, 4] gives 3 and 4; for "scale", a plain 2 gives 2 and 2.
  if (property.numbers == 0) {
    key.sprite = templates::ReadSprite(value);
  } else if (property.numbers == 4) {
    const Color color = templates::ReadColor(value);
    key.numbers[0] = color.r, key.numbers[1] = color.g, key.numbers[2] = color.b, key.numbers[3] = color.a;
  } else if (value.Is(Data::Kind::Flag)) {
    key.numbers[0] = value.flag ? 1 : 0;
  } else if (value.Is(Data::Kind::List)) {
    if (static_cast<int>(value.items.size()) != property.numbers)
      value.Wrong("needs " + std::to_string(property.numbers) + " numbers");
    for (std::size_t i = 0; i < value.items.size(); ++i) key.numbers[i] = value.items[i].Number();
  } else {  // one for all
    std::fill_n(key.numbers, property.numbers, value.Number());
  }
  return key;
}

static float ReadTime(const Member& key) {
  char* end = nullptr;
  const float time = std::strtof(key.name.c_str(), &end);
  // The whole name has to be the number: "0.5" is read, while "0.5s" leaves the s over and is
  // refused. An empty name leaves nothing over either, so it is tested separately.
  if (*end || key.name.empty()) key.value.Wrong("'" + key.name + "' is no time in seconds");
  return time;
}

// Adds the number only if it is new, so that tracks on the same object share one target.
static int Index(std::vector<int>& all, int one) {
  const auto found = std::ranges::find(all, one);
  if (found != all.end()) return static_cast<int>(found - all.begin());
  all.push_back(one);
  return static_cast<int>(all.size()) - 1;
}

// "Lid.scale" is the scale of Lid, "scale" that of the object itself.
static Clip::Track ReadTrack(const std::string& name, const Data& value, Ease ease, Clips& clips,
                             const templates::Finder& finder) {
  // Cut at the last dot, so dots further left stay in the path: "A.B.scale" is the scale of "A.B".
  const std::size_t dot = name.rfind('.');
  const bool isOwn = dot == std::string::npos;
  const Data path = value.AsText(isOwn ? "." : name.substr(0, dot));
  const std::vector<int> targets = finder.Objects(path);
  if (targets.size() != 1) value.Wrong("'" + path.text + "' names several objects; write the path of one");
  Clip::Track track{.target = Index(clips.targets, targets[0]),
                    .property = &ClipPropertyOf(isOwn ? name : name.substr(dot + 1), value),
                    .ease = ease};
  // A value without times becomes a single key at 0.
  if (!value.Is(Data::Kind::Object)) track.keys.push_back(ReadKey(0, value, *track.property));
  for (const Member& key : value.members)
    if (key.name == "ease")
      track.ease = templates::ReadEase(key.value);
    else
      track.keys.push_back(ReadKey(ReadTime(key), key.value, *track.property));
  if (track.keys.empty()) value.Wrong("'" + name + "' has no keys");
  return track;
}

static Clip ReadClip(const Member& member, const Data* each, Clips& clips, const templates::Finder& finder) {
  Clip clip{.name = member.name};
  std::vector<Member> parts = each ? each->members : std::vector<Member>{};
  // What the clip says itself replaces the shared part of that name as a whole; tracks are not
  // merged key by key.
  for (const Member& own : member.value.members) {
    std::erase_if(parts, [&](const Member& shared) { return shared.name == own.name; });
    parts.push_back(own);
  }
  // Looked for before the rest, because each track takes the ease when it is read and "ease" may
  // stand behind the tracks.
  Ease ease = Ease::InOutSine;
  for (const auto& [name, value] : parts)
    if (name == "ease") ease = templates::ReadEase(value);
  for (const auto& [name, value] : parts) {
    if (name == "ease") continue;
    if (name == "loop") {
      clip.loops = value.Flag();
    } else if (name == "rests") {
      clip.rests = value.Number();
    } else if (name == "when") {
      clip.when = value.Words();
    } else if (name == "length") {
      // The length only grows: "length" 1 with a last key at 2 ends as 2, and "length" 3 stays 3,
      // whichever is read first.
      clip.length = std::max(clip.length, value.Number());
    } else if (name == "call") {
      for (const Member& call : value.members) {
        // The count before the handler is added is the index it will get, so these two lines must
        // keep their order.
        clip.calls.push_back({ReadTime(call), static_cast<int>(clips.calls.size())});
        clips.calls.push_back(finder.Method(call.value));
        clip.length = std::max(clip.length, clip.calls.back().time);
      }
    } else {
      clip.tracks.push_back(ReadTrack(name, value, ease, clips, finder));
      clip.length = std::max(clip.length, clip.tracks.back().keys.back().time);
    }
  }
  std::ranges::sort(clip.calls, {}, &Clip::Call::time);
  return clip;
}

std::shared_ptr<const Clips> Clips::Read(const Data& data, const Data* play, const templates::Finder& finder) {
  const auto clips = std::make_shared<Clips>();
  std::vector<std::string> names;
  for (const Member& member : data.members) {
    if (member.name == "each") continue;
    // Taken before the clip is added, so the count is its index. "each" was passed over and does
    // not count.
    if (play && play->Words() == member.name) clips->first = static_cast<int>(clips->clips.size());
    names.push_back(member.name);
    clips->clips.push_back(ReadClip(member, data.Find("each"), *clips, finder));
  }
  // Still -1 when no clip has the name that play asks for. Without play it stays -1.
  if (play && clips->first < 0)
    play->Wrong("there is no clip '" + play->text + "'." + templates::DidYouMean(play->text, names));
  return clips;
}

}  // namespace engine
