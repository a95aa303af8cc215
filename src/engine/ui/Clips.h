#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/core/Tween.h"
#include "engine/draw/Sprite.h"
#include "engine/ui/Classes.h"

namespace engine {

// What can change in a clip.
struct ClipProperty {
  const char* name;
  int numbers;  // 0 for a sprite
  void (*write)(SceneObject& object, const float* numbers, const Sprite* sprite);
  bool steps = false;  // changes at its keys only
};
const ClipProperty& ClipPropertyOf(const std::string& name, const templates::Data& value);

struct Clip {
  struct Key {
    float time = 0;
    float numbers[4] = {};
    const Sprite* sprite = nullptr;
  };
  struct Track {
    int target = 0;  // among the animator's
    const ClipProperty* property = nullptr;
    Ease ease = Ease::InOutSine;
    std::vector<Key> keys;
  };
  struct Call {
    float time = 0;
    int handler = 0;  // among the animator's
  };
  std::string name;
  std::string when;  // a flag or trigger that starts it
  float length = 0;
  bool loops = false;
  // A loop does, at the end of a round, when the player has done nothing for so many seconds; with 0 it never does.
  float rests = 10;
  std::vector<Track> tracks;
  std::vector<Call> calls;
};

// All clips of one object. Copies of a template share them.
struct Clips {
  std::vector<Clip> clips;
  std::vector<int> targets;  // numbers in the recipe
  std::vector<std::function<templates::Finder::Handler(const templates::Instance&)>> calls;
  int first = -1;  // plays by itself

  static std::shared_ptr<const Clips> Read(const templates::Data& clips, const templates::Data* play,
                                           const templates::Finder& finder);
};

}  // namespace engine
