#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "puzzle/views/BoardView.h"

namespace engine {
class Particles;
}  // namespace engine

// Something short on the board that plays itself and is gone: a burst, a rocket, a falling leaf. Its template holds
// what there is to play, under names: the clip "hit" and all particles in the object "Hit" belong together.
class BoardEffect : public BoardView {
 public:
  // One moment of it: everything of that name begins, and a sound; the next moment follows after `seconds`.
  struct Moment {
    std::string name;
    float seconds;
    std::string_view sound;

    Moment(std::string name, float seconds, std::string_view sound = {})
        : name(std::move(name)), seconds(seconds), sound(sound) {}
  };

  // After the last moment the object goes: back to its pool, or for good.
  Routine Play(std::vector<Moment> moments);
  void Begin(const std::string& name);
  void End();

 private:
  std::vector<Ref<engine::Particles>> ParticlesOf(std::string name) const;

  BOOST_DESCRIBE_CLASS(BoardEffect, (), (), (), ())
};
