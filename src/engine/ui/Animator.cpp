#include "engine/ui/Animator.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Log.h"
#include "engine/core/World.h"
#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/ui/Clips.h"

namespace engine {

using templates::Data;

// ---- what changes ----

static void MoveTo(SceneObject& object, Vec2 place) {
  if (object.HasRect()) return object.GetRect().SetAnchoredPosition(place);
  object.SetPosition(AtDepth(place, object.Position().z));
}

static Vec2 PlaceOf(const SceneObject& object) {
  return object.HasRect() ? object.GetRect().AnchoredPosition() : object.Position().XY();
}

static void Resize(SceneObject& object, Vec2 size) { object.MakeRect().SetSize(size); }

template <class T, class Act>
static void On(SceneObject& object, Act act) {
  if (const Ref<T> component = object.Get<T>()) act(*component);
}

static const std::vector<ClipProperty>& AllProperties() {
  using O = SceneObject;
  using F = const float*;
  using S = const Sprite*;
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
  value.Wrong("there is no property '" + name + "' to animate." + templates::DidYouMean(name, known));
}

// ---- reading ----

static Clip::Key ReadKey(float time, const Data& value, const ClipProperty& property) {
  Clip::Key key{.time = time};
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

static float ReadTime(const templates::Member& key) {
  char* end = nullptr;
  const float time = std::strtof(key.name.c_str(), &end);
  if (*end || key.name.empty()) key.value.Wrong("'" + key.name + "' is no time in seconds");
  return time;
}

std::shared_ptr<const Clips> Clips::Read(const Data& data, const Data* play, const templates::Finder& finder) {
  auto clips = std::make_shared<Clips>();
  const auto targetOf = [&](int number) {
    const auto found = std::find(clips->targets.begin(), clips->targets.end(), number);
    if (found != clips->targets.end()) return static_cast<int>(found - clips->targets.begin());
    clips->targets.push_back(number);
    return static_cast<int>(clips->targets.size()) - 1;
  };
  const Data* each = data.Find("each");
  for (const templates::Member& member : data.members) {
    if (member.name == "each") continue;
    Clip clip{.name = member.name};
    std::vector<templates::Member> tracks = each ? each->members : std::vector<templates::Member>{};
    for (const templates::Member& own : member.value.members) {
      std::erase_if(tracks, [&](const templates::Member& shared) { return shared.name == own.name; });
      tracks.push_back(own);
    }
    Ease ease = Ease::InOutSine;
    for (const auto& [name, value] : tracks)
      if (name == "ease") ease = templates::ReadEase(value);
    for (const auto& [name, value] : tracks) {
      if (name == "ease") continue;
      if (name == "loop") {
        clip.loops = value.Flag();
        continue;
      }
      if (name == "when") {
        clip.when = value.Words();
        continue;
      }
      if (name == "length") {
        clip.length = std::max(clip.length, value.Number());
        continue;
      }
      if (name == "call") {
        for (const templates::Member& call : value.members) {
          clip.calls.push_back({ReadTime(call), static_cast<int>(clips->calls.size())});
          clip.length = std::max(clip.length, clip.calls.back().time);
          clips->calls.push_back(finder.Method(call.value));
        }
        continue;
      }
      const std::size_t dot = name.rfind('.');
      Clip::Track track;
      track.ease = ease;
      track.property = &ClipPropertyOf(dot == std::string::npos ? name : name.substr(dot + 1), value);
      Data path = value;
      path.kind = Data::Kind::Text;
      path.text = dot == std::string::npos ? "." : name.substr(0, dot);
      const std::vector<int> found = finder.Objects(path);
      if (found.size() != 1) value.Wrong("'" + path.text + "' names several objects; write the path of one");
      track.target = targetOf(found[0]);
      if (value.Is(Data::Kind::Object)) {
        for (const templates::Member& key : value.members)
          if (key.name == "ease")
            track.ease = templates::ReadEase(key.value);
          else
            track.keys.push_back(ReadKey(ReadTime(key), key.value, *track.property));
      } else {
        track.keys.push_back(ReadKey(0, value, *track.property));
      }
      if (!track.keys.empty()) clip.length = std::max(clip.length, track.keys.back().time);
      clip.tracks.push_back(std::move(track));
    }
    std::sort(clip.calls.begin(), clip.calls.end(),
              [](const Clip::Call& a, const Clip::Call& b) { return a.time < b.time; });
    clips->clips.push_back(std::move(clip));
  }
  if (play) {
    std::vector<std::string> known;
    for (std::size_t i = 0; i < clips->clips.size(); ++i) {
      known.push_back(clips->clips[i].name);
      if (known.back() == play->Words()) clips->first = static_cast<int>(i);
    }
    if (clips->first < 0)
      play->Wrong("there is no clip '" + play->text + "'." + templates::DidYouMean(play->text, known));
  }
  return clips;
}

// ---- playing ----

static void Show(const Clip::Track& track, SceneObject& object, float time) {
  const std::vector<Clip::Key>& keys = track.keys;
  std::size_t i = 0;
  while (i + 1 < keys.size() && keys[i + 1].time <= time) ++i;
  const ClipProperty& property = *track.property;
  if (i + 1 >= keys.size() || property.steps || time <= keys[i].time)
    return property.write(object, keys[i].numbers, keys[i].sprite);
  const Clip::Key &a = keys[i], &b = keys[i + 1];
  const float t = Eased(track.ease, (time - a.time) / (b.time - a.time));
  float numbers[4];
  for (int n = 0; n < property.numbers; ++n) numbers[n] = a.numbers[n] + (b.numbers[n] - a.numbers[n]) * t;
  property.write(object, numbers, nullptr);
}

bool Animator::Has(std::string_view clip) const {
  return clips_ &&
         std::any_of(clips_->clips.begin(), clips_->clips.end(), [&](const Clip& one) { return one.name == clip; });
}

float Animator::Play(std::string_view name, float normalizedTime) {
  if (clips_)
    for (std::size_t i = 0; i < clips_->clips.size(); ++i) {
      const Clip& clip = clips_->clips[i];
      if (clip.name != name) continue;
      playing_ = last_ = static_cast<int>(i);
      time_ = normalizedTime * clip.length;
      Show(time_, time_);
      return clip.length;
    }
  Log::Warning("'" + Object().name + "' has no clip '" + std::string(name) + "'");
  return 0;
}

const std::string& Animator::Current() const {
  static const std::string none;
  return last_ < 0 ? none : clips_->clips[static_cast<std::size_t>(last_)].name;
}

float Animator::Length() const { return last_ < 0 ? 0 : clips_->clips[static_cast<std::size_t>(last_)].length; }

float Animator::NormalizedTime() const { return Length() > 0 ? time_ / Length() : 1; }

void Animator::SetFlag(std::string_view name, bool value) {
  if (!clips_) return;
  const bool isPlaying = playing_ >= 0 && clips_->clips[static_cast<std::size_t>(playing_)].when == name;
  if (value && !isPlaying) SetTrigger(name);
  if (value || !isPlaying) return;
  Stop();
  PlayFirst();
}

void Animator::SetTrigger(std::string_view name) {
  if (!clips_) return;
  for (const Clip& clip : clips_->clips)
    if (clip.when == name) {
      Play(clip.name);
      return;
    }
}

void Animator::PlayFirst() {
  if (first_ >= 0) Play(clips_->clips[static_cast<std::size_t>(first_)].name);
}

void Animator::Enabled() {
  if (playing_ < 0) PlayFirst();
}

// Everything as it is at `to`; calls that lie behind `from` and not behind `to` are made.
void Animator::Show(float from, float to) {
  const Clip& clip = clips_->clips[static_cast<std::size_t>(playing_)];
  for (const Clip::Track& track : clip.tracks)
    if (const Ref<SceneObject>& target = targets_[static_cast<std::size_t>(track.target)])
      engine::Show(track, *target, to);
  const int playing = playing_;
  for (const Clip::Call& call : clip.calls)
    if ((call.time > from && call.time <= to) || (call.time == 0 && from == 0 && to == 0)) {
      calls_[static_cast<std::size_t>(call.handler)]();
      if (playing_ != playing) return;
    }
}

void Animator::Tick() {
  if (playing_ < 0) return;
  const Clip& clip = clips_->clips[static_cast<std::size_t>(playing_)];
  const float before = time_;
  time_ += World::Current().clock.Delta();
  if (clip.loops && clip.length > 0) {
    const float from = std::fmod(before, clip.length), to = std::fmod(time_, clip.length);
    if (to < from) {
      Show(from, clip.length);
      if (playing_ >= 0) Show(-1, to);
      return;
    }
    return Show(from, to);
  }
  if (time_ < clip.length) return Show(before, time_);
  time_ = clip.length;
  const int ending = playing_;
  Show(before, clip.length);
  if (playing_ != ending) return;
  playing_ = -1;
  ended(clip.name);
}

}  // namespace engine
