#include <fmt/format.h>
#include <gtest/gtest.h>

#include "engine/core/Coroutine.h"
#include "engine/core/Tween.h"
#include "engine/core/World.h"
#include "engine/draw/Particles.h"

using namespace engine;

// Wanders about, sparks, and notes where it was.
class Wanderer : public Component {
 public:
  explicit Wanderer(std::string& log) : log_(log) {}
  void Started() override { CoWander(); }

 private:
  Routine CoWander() {
    Random& random = World::Current().random;
    for (;;) {
      MoveTo(&Object(), {random.Value(), random.Range(-3.0f, 3.0f), 0}, random.Range(0.1f, 0.5f));
      Object().Get<Particles>()->Burst(random.Range(1, 9));
      co_await Seconds(random.Range(0.05f, 0.4f));
      log_ += fmt::format("{} {} {}\n", World::Current().clock.Frame(), Object().Position().x, Object().Position().y);
    }
  }
  std::string& log_;
};

TEST(Replay, OneSeedGivesOnePlay) {
  const auto play = [](std::uint32_t seed) {
    World world;
    world.random.Seed(seed);
    std::string log;
    for (int i = 0; i < 5; ++i) {
      SceneObject& object = world.Make("wanderer");
      object.Add<Particles>().recipe.sprites = {"dot_tint"};
      object.Add<Wanderer>(log);
    }
    for (int frame = 0; frame < 10'000; ++frame) world.Step(1 / 60.0);
    return log;
  };
  const std::string first = play(7);
  EXPECT_GT(first.size(), 10'000u);
  EXPECT_EQ(first, play(7));
  EXPECT_NE(first, play(8));
}
