/*
 * Makes, moves and paints swarms of short-lived sprites. Play and Burst wake the object; Tick then
 * passes game time to Advance, which feeds the stream, moves the swarm and removes the dead.
 * Unless the swarm stays behind, a tick with no Paint since the last one only adds to unseen_, and
 * CatchUp works that time off before Paint draws or Burst adds particles. With neither stream nor
 * swarm left, Tick puts the object to rest.
 */
#include "engine/draw/Particles.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <utility>

#include "engine/core/Lull.h"
#include "engine/core/World.h"
#include "engine/draw/Painter.h"

namespace engine {

static constexpr float radians = std::numbers::pi_v<float> / 180;

// Its own row of numbers: what is only seen must not change what the game draws from its source.
struct Chances : Random {
  Chances() : Random(7) {}
};
static Random& Chance() { return World::Current().Own<Chances>(); }

static float Between(Vec2 range) { return Chance().Range(range.x, range.y); }

void Particles::Enabled() {
  if (playsAtOnce) Play();
}

void Particles::Disabled() {
  swarm_.clear();
  longest_ = unseen_ = 0;
  playing_ = false;
}

void Particles::Play() {
  // Must come before playing_ is set: Wake takes the present placement only while nothing plays,
  // and an old one would shift new particles by the object's travel since.
  Wake();
  playing_ = recipe.rate > 0;
  time_ = due_ = 0;
  Burst(recipe.burst);
}

void Particles::Wake() {
  if (!IsPlaying() && recipe.staysBehind) wasAt_ = Object().WorldPlacement();
  SetResting(false);
}

void Particles::Burst(int count) {
  if (count <= 0) return;
  Wake();
  if (unseen_ > 0) CatchUp();
  for (int i = 0; i < count; ++i) Make();
}

void Particles::Make() {
  const float angle = Between(recipe.angle) * radians, speed = Between(recipe.speed);
  Particle made{};
  made.place = {(Chance().Value() - 0.5f) * recipe.area.x, (Chance().Value() - 0.5f) * recipe.area.y};
  made.speed = {std::cos(angle) * speed, std::sin(angle) * speed};
  made.life = Between(recipe.life);
  made.size = Between(recipe.size);
  made.turn = Between(recipe.turn);
  made.angle = recipe.turn == Vec2{} ? 0 : Chance().Range(0.0f, 360.0f);
  if (!recipe.sprites.empty())
    made.sprite = Sprites::Find(
        recipe.sprites[static_cast<std::size_t>(Chance().Range(0, static_cast<int>(recipe.sprites.size())))]);
  if (!recipe.colors.empty()) {
    const std::string& color =
        recipe.colors[static_cast<std::size_t>(Chance().Range(0, static_cast<int>(recipe.colors.size())))];
    made.color = Color::Read(color).value_or(Color());
  }
  longest_ = std::max(longest_, made.life);
  swarm_.push_back(made);
}

void Particles::StayBehind() {
  const Placement now = Object().WorldPlacement(), before = std::exchange(wasAt_, now);
  if (before.right == Vec2{}) swarm_.clear();  // it had no size: nobody saw them
  for (Particle& one : swarm_) {
    // Out to the world by the old placement and back by the new one, so each keeps its spot while
    // the object moves.
    const Vec3 place = now.Undo(before.Apply({one.place.x, one.place.y, 0}));
    one.place = {place.x, place.y};
  }
}

void Particles::Tick() {
  if (!IsPlaying()) return SetResting(true);
  const float delta = World::Current().clock.Delta();
  if (recipe.staysBehind) StayBehind();
  if (std::exchange(isSeen_, false) || recipe.staysBehind) return Advance(delta);
  unseen_ += delta;
  // The end of a stream is worked through at once, so that playing_ falls and the line below can
  // wait for the last lives.
  if (playing_ && recipe.duration > 0 && time_ + unseen_ >= recipe.duration) CatchUp();
  if (!playing_ && unseen_ >= longest_) swarm_.clear();
}

// Of a stream only the last lives matter.
void Particles::CatchUp() {
  constexpr float step = 1.0f / 60;
  const float lives = recipe.life.y + step, missed = std::exchange(unseen_, 0);
  // With lives up to 1 second and 10 missed, the old swarm is dead: time_ skips about 9 and the
  // last 1.02 are stepped through.
  if (missed > lives) swarm_.clear(), time_ += missed - lives;
  for (float left = std::min(missed, lives); left > 0; left -= step) Advance(std::min(left, step));
}

bool Particles::IsFed() const {
  // By the smaller of both, a stream begun after a long lull still runs for its own `rests`
  // seconds before it pauses.
  return recipe.duration > 0 || recipe.rests <= 0 || std::min(time_, Lull::Current().Seconds()) <= recipe.rests;
}

void Particles::Advance(float delta) {
  if (playing_) {
    time_ += delta;
    // due_ keeps the fraction: at a rate of 20 and 60 steps a second it grows by a third, so about
    // every third step makes one.
    for (due_ += IsFed() ? delta * recipe.rate : 0; due_ >= 1; --due_) Make();
    if (recipe.duration > 0 && time_ >= recipe.duration) playing_ = false;
  }
  longest_ -= delta;
  // An exponential loses the same speed however the time is cut into steps.
  const float kept = std::exp(-recipe.drag * delta);
  for (Particle& one : swarm_) {
    one.age += delta;
    one.speed = one.speed * kept;
    one.speed.y -= recipe.gravity * delta;
    one.place = one.place + one.speed * delta;
    one.angle += one.turn * delta;
  }
  std::erase_if(swarm_, [](const Particle& one) { return one.age >= one.life; });
}

void Particles::Paint(Painter& painter, const Color& tint) {
  if (unseen_ > 0) CatchUp();
  isSeen_ = true;
  for (const Particle& one : swarm_) {
    if (!one.sprite) continue;
    const float t = one.age / one.life;
    // What grows does so at once; what shrinks or fades keeps itself for as long as it can.
    const auto over = [t](Vec2 ends) {
      // Halfway, 1 to 0 still gives 0.875, while 0 to 1 already gives 0.75.
      return ends.x + (ends.y - ends.x) * (ends.y > ends.x ? t * (2 - t) : t * t * t);
    };
    const float size = one.size * over(recipe.sizeOverLife) / 2, aspect = one.sprite->size.y / one.sprite->size.x;
    const float angle = recipe.facesFlight ? std::atan2(one.speed.y, one.speed.x) : one.angle * radians;
    // Half the width along the angle; up is that turned by a quarter and scaled to the sprite's
    // proportions.
    const Vec2 right{std::cos(angle) * size, std::sin(angle) * size}, up{-right.y * aspect, right.x * aspect};
    Color color = tint * one.color;
    color.a *= over(recipe.alphaOverLife);
    painter.Draw(*one.sprite, one.place, right, up, color, recipe.glows);
  }
}

}  // namespace engine
