#pragma once

#include <functional>
#include <memory>
#include <string>
#include <variant>
#include <vector>

#include "engine/core/Coroutine.h"
#include "engine/core/Scene.h"

namespace engine {

enum class Ease : std::uint8_t {
  Linear,
  InSine,
  OutSine,
  InOutSine,
  InQuad,
  OutQuad,
  InOutQuad,
  InCubic,
  OutCubic,
  InOutCubic,
  InQuart,
  OutQuart,
  InOutQuart,
  InQuint,
  OutQuint,
  InOutQuint,
  InCirc,
  OutCirc,
  InOutCirc,
  InBack,
  OutBack,
  InOutBack,
  InElastic,
  OutElastic,
  InOutElastic,
  InBounce,
  OutBounce,
  InOutBounce
};

// The shape of an easing: `amount` is the overshoot of Back or the amplitude of Elastic, which never acts below 1;
// `period` is Elastic's in seconds, 0 for 0.3 of the duration.
struct EaseShape {
  float amount = 1.70158f;
  float period = 0;
};
float Eased(Ease ease, float t, EaseShape shape = {}, float seconds = 1);

// A drawn curve through keys by time, flat at both ends beyond them; between keys it follows their slopes.
struct Curve {
  struct Key {
    float time = 0, value = 0, slopeIn = 0, slopeOut = 0;
  };
  std::vector<Key> keys;
  float At(float time) const;
};

// Something of a target that a tween moves: up to four numbers.
struct AnyProperty {
  int count;
  void (*read)(Living& target, float* numbers);
  void (*write)(Living& target, const float* numbers);
};
// That of a T, so that no other target can be given with it.
template <class T>
struct Property : AnyProperty {
  template <class Read, class Write>
  constexpr Property(int count, Read, Write)
      : AnyProperty{count, [](Living& target, float* numbers) { Read()(static_cast<T&>(target), numbers); },
                    [](Living& target, const float* numbers) { Write()(static_cast<T&>(target), numbers); }} {}
};

// How tweens are found again: by their target, or by a name, number or object given with `Named`.
using TweenKey = std::variant<std::monostate, int, std::string, Ref<Living>>;

enum class Loop : std::uint8_t { Restart, SwingBack, AddUp };

// One value on its way, or a Sequence of them. A handle of 16 bytes; whatever is asked of a tween that is over does
// nothing. Options count when they are set in the same frame as the tween is made. Easing: OutQuad unless told.
class Tween {
 public:
  Tween() = default;

  Tween Eased(Ease ease) const;
  Tween Eased(Ease ease, EaseShape shape) const;
  Tween Eased(std::shared_ptr<const Curve> curve) const;
  Tween Delayed(float seconds) const;
  // The end value counts from the start value.
  Tween Relative() const;
  // Jumps there at once and runs to the end value.
  Tween From(std::initializer_list<float> start) const;
  Tween From(float start) const { return From({start}); }
  Tween From(Vec3 start) const { return From({start.x, start.y, start.z}); }
  // -1 for endless.
  Tween Looped(int times, Loop loop = Loop::Restart) const;
  // Goes on while the time scale is 0.
  Tween Unscaled() const;
  Tween Named(TweenKey key) const;
  Tween OnStart(std::function<void()> callback) const;
  Tween OnStep(std::function<void()> callback) const;
  // At its natural or forced completion.
  Tween OnComplete(std::function<void()> callback) const;
  // When it is killed, and only then.
  Tween OnKill(std::function<void()> callback) const;

  bool IsPlaying() const;
  // Jumps to the end and runs the callbacks that were to come, or none. An endless one stops where it stands.
  void Complete(bool callbacks = true) const;
  // Stops in place.
  void Kill() const;
  // `co_await tween.Ended();`
  auto Ended(CancelToken token = {}) const {
    return Until([tween = *this] { return !tween.IsPlaying(); }, std::move(token));
  }

  struct Record;

 protected:
  friend class Tweens;
  friend class Sequence;
  explicit Tween(Record& record);
  Record* Find() const;  // nothing once it is over

  Record* record_ = nullptr;
  std::uint32_t id_ = 0;
};

// Tweens, pauses and calls on one time line. It begins by itself. A long frame runs everything that it crosses, in
// order of time. When a target is destroyed, its part ends and the rest goes on.
class Sequence : public Tween {
 public:
  // Begins an empty one.
  static Sequence Begin();
  Sequence() = default;

  Sequence Append(Tween tween) const;
  // Together with what was appended last.
  Sequence Join(Tween tween) const;
  Sequence Insert(float at, Tween tween) const;
  Sequence AppendPause(float seconds) const;
  Sequence AppendCall(std::function<void()> callback) const;
  Sequence InsertCall(float at, std::function<void()> callback) const;

 private:
  explicit Sequence(Record& record) : Tween(record) {}
};

// Starts a tween of any property. The start value is read at the first step.
Tween TweenAny(Ref<Living> target, const AnyProperty& property, std::initializer_list<float> end, float seconds);
template <class T>
Tween TweenTo(Ref<T> target, const Property<T>& property, std::initializer_list<float> end, float seconds) {
  return TweenAny(target, property, end, seconds);
}

Tween MoveTo(Ref<SceneObject> object, Vec3 position, float seconds);
Tween MoveXTo(Ref<SceneObject> object, float x, float seconds);
Tween MoveYTo(Ref<SceneObject> object, float y, float seconds);
Tween MoveInWorldTo(Ref<SceneObject> object, Vec3 position, float seconds);
Tween AnchorTo(Ref<SceneObject> object, Vec2 anchoredPosition, float seconds);
Tween AnchorXTo(Ref<SceneObject> object, float x, float seconds);
Tween AnchorYTo(Ref<SceneObject> object, float y, float seconds);
Tween ResizeTo(Ref<SceneObject> object, Vec2 size, float seconds);
Tween ScaleTo(Ref<SceneObject> object, Vec3 scale, float seconds);
Tween ScaleTo(Ref<SceneObject> object, float scale, float seconds);
Tween TurnTo(Ref<SceneObject> object, Vec3 degrees, float seconds);
Tween TurnTo(Ref<SceneObject> object, float degrees, float seconds);
// The opacity of everything on and below the object.
Tween FadeTo(Ref<SceneObject> object, float alpha, float seconds);

// Any number, through a setter of `owner`, with which it ends.
Tween CountTo(Ref<Living> owner, float from, float to, float seconds, std::function<void(float)> set);

// Through world points, straight or on a smooth curve, at even speed.
enum class PathKind : std::uint8_t { Straight, CatmullRom };
Tween FollowPath(Ref<SceneObject> object, std::vector<Vec3> points, float seconds,
                 PathKind kind = PathKind::CatmullRom);

// Swells by `punch` and swings back to the present scale.
Tween PunchScale(Ref<SceneObject> object, Vec3 punch, float seconds, int vibrato = 10, float elasticity = 1);

// All tweens of a world, in the order in which they started. Those inside a sequence are the sequence's own: the
// searches below do not see them.
class Tweens {
 public:
  Tweens();
  ~Tweens();

  bool IsPlaying(const TweenKey& key) const;
  // Give how many there were.
  int Complete(const TweenKey& key, bool callbacks = true);
  int Kill(const TweenKey& key);
  std::size_t Count() const { return playing_.size(); }

 private:
  friend class World;
  friend class Tween;
  friend class Sequence;
  friend struct Tween::Record;

  void Step();
  Tween::Record& Start();
  void Take(Tween::Record& record);
  template <class Act>
  int ForEach(const TweenKey& key, Act act);

  std::vector<Tween::Record*> playing_;  // nothing where one has left
  bool anyLeft_ = false;
};

}  // namespace engine
