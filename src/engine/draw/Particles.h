#pragma once

#include <boost/describe.hpp>
#include <string>
#include <vector>

#include "engine/draw/Graphic.h"
#include "engine/draw/Sprite.h"

namespace engine {

// How a swarm of small pictures behaves. Pairs are the ends of a range; colours and sizes change over each life.
struct ParticleRecipe {
  std::vector<std::string> sprites;
  int burst = 0;            // at once
  float rate = 0;           // a second
  float duration = 0;       // of the stream; 0 for endless
  float rests = 10;         // an endless one does when the player has done nothing for so many seconds; 0: never
  Vec2 life{0.5f, 1};       // seconds
  Vec2 speed{1, 2};         // units a second
  Vec2 angle{0, 360};       // degrees, 90 is up
  Vec2 area{0, 0};          // where they begin, round the middle
  float gravity = 0;        // units a second, each second, downwards
  float drag = 0;           // the share of speed that is lost in a second, about
  Vec2 size{0.2f, 0.3f};    // units
  Vec2 sizeOverLife{1, 0};  // factors at the begin and the end
  Vec2 alphaOverLife{1, 0};
  Vec2 turn{0, 0};                  // degrees a second
  std::vector<std::string> colors;  // "#RRGGBB", one of them each
  bool facesFlight = false;
  bool glows = false;
  bool staysBehind = false;  // what was made does not follow the object
};
BOOST_DESCRIBE_STRUCT(ParticleRecipe, (),
                      (sprites, burst, rate, duration, rests, life, speed, angle, area, gravity, drag, size,
                       sizeOverLife, alphaOverLife, turn, colors, facesFlight, glows, staysBehind))

// A swarm in the object's own units. It moves in game time; one that nobody sees only waits for its end, and catches up
// when it is drawn.
class Particles : public Graphic {
 public:
  ParticleRecipe recipe;
  bool playsAtOnce = false;

  void Play();
  // No more are made; those in flight end their lives.
  void Stop() { playing_ = false; }
  void Burst(int count);
  bool IsPlaying() const { return playing_ || !swarm_.empty(); }

  void Enabled() override;
  void Disabled() override;
  void Tick() override;
  void Paint(Painter& painter, const Color& tint) override;
  bool Covers(Vec2) const override { return false; }

 private:
  struct Particle {
    Vec2 place, speed;
    float age, life, size, angle, turn;
    Color color;
    const Sprite* sprite;
  };
  void Wake();
  void Make();
  bool IsFed() const;
  void Advance(float seconds);
  void CatchUp();
  void StayBehind();

  std::vector<Particle> swarm_;
  Placement wasAt_;
  bool playing_ = false;
  float time_ = 0, due_ = 0;
  float longest_ = 0;  // until the last of the swarm ends
  float unseen_ = 0;   // seconds that have passed without being drawn
  bool isSeen_ = false;
};

}  // namespace engine
