/*
 * Checks that singletons belong to the current World and that of two components of one singleton
 * type the first stays.
 */
#include <gtest/gtest.h>

#include "foundation/Singleton.h"
#include "foundation/SingletonBehaviour.h"

namespace {

int made = 0;
struct Purse : Singleton<Purse> {
  Purse() { ++made; }
};

class Keeper : public SingletonBehaviour<Keeper> {
 public:
  int inits = 0;
  void Init() override { ++inits; }
};

TEST(SingletonTest, EachWorldHasItsOwn) {
  for (int i = 1; i <= 2; ++i) {
    World world;
    EXPECT_EQ(&Purse::Instance(), &Purse::Instance());
    // Two calls of Instance make one Purse, and a new World makes another, so the counter equals
    // the round.
    EXPECT_EQ(made, i);
  }
}

TEST(SingletonTest, TheFirstComponentStaysAndASecondGoes) {
  World world;
  const Ref<Keeper> first = Keeper::Instance();
  EXPECT_EQ(first->Object().name, "Temp Instance of (anonymous namespace)::Keeper");
  SceneObject& object = world.Make("second");
  const Ref<Keeper> second = &object.Add<Keeper>();
  // The second component is dropped without Init, but the object that carried it lives on.
  EXPECT_FALSE(second);
  EXPECT_EQ(first->inits, 1);
  EXPECT_EQ(second->inits, 0);
  world.LoadScene("next");
  for (int i = 0; i < 3; ++i) world.Step(0.1);
  EXPECT_TRUE(object.IsAlive());
  EXPECT_EQ(Keeper::Instance(), first);

  world.Destroy(first->Object());
  // With the first keeper's object destroyed, a new component may take its place and is
  // initialized.
  const Ref<Keeper> next = &world.Make("next").Add<Keeper>();
  EXPECT_EQ(Keeper::Instance(), next);
  EXPECT_EQ(next->inits, 1);
}

}  // namespace
