/*
 * Takes objects out of named pools and puts them back. A pool works as a queue: returned objects
 * are switched off and handed out again in the order of their return, and a new one is made when
 * none waits. What is returned without a pool to go to is destroyed, which the tests see by their
 * references turning empty.
 */
#include "utilities/ObjectPoolManager.h"

#include <gtest/gtest.h>

#include "tests/utilities/TemplateFolder.h"

namespace {

class ObjectPoolManagerTest : public testing::Test {
 protected:
  ObjectPoolManagerTest() {
    pools = ObjectPoolManager::Instance();
    pools->RegisterPool("Coin", engine::Templates::Make("Coin"));
  }

  // The order counts: the templates must be open before the constructor's body makes the coin.
  World world;
  TemplateFolder templates{"Coin", "MissionIcon"};
  Ref<ObjectPoolManager> pools;
};

TEST_F(ObjectPoolManagerTest, WhoWaitsLongestIsTakenFirst) {
  const Ref<SceneObject> shelf = &world.Make("shelf");
  const Ref<SceneObject> a = pools->GetObject("Coin", shelf), b = pools->GetObject("Coin", shelf);
  EXPECT_EQ(a->Parent(), shelf);
  EXPECT_TRUE(a->IsActive());
  pools->ReturnObject(b);
  pools->ReturnObject(a);
  pools->ReturnObject(a);  // twice changes nothing
  EXPECT_FALSE(a->IsActive());
  EXPECT_EQ(pools->GetObject("Coin", shelf), b);
  EXPECT_EQ(pools->GetObject("Coin", shelf), a);
  // Had the second return of a counted, a would come out again here.
  const Ref<SceneObject> c = pools->GetObject("Coin", {});
  EXPECT_NE(c, a);

  pools->ReturnObject(c);
  // The pool still holds c, now destroyed, and must pass over it.
  world.DestroyNow(*c);
  EXPECT_TRUE(pools->GetObject("Coin", shelf));
}

TEST_F(ObjectPoolManagerTest, WhatBelongsToNoPoolIsDestroyed) {
  EXPECT_FALSE(pools->GetObject("Gem", {}));
  EXPECT_FALSE(pools->RegisterPool("Coin", &world.Make("other")));
  const Ref<SceneObject> stranger = &world.Make("stranger"), out = pools->GetObject("Coin", {});
  pools->ReturnObject(stranger);
  EXPECT_FALSE(stranger);
  pools->Clear();
  EXPECT_FALSE(pools->Contains("Coin"));
  // It came from the pool, but after Clear it is a stranger too.
  pools->ReturnObject(out);
  EXPECT_FALSE(out);
}

TEST_F(ObjectPoolManagerTest, TheBoardsPoolsComeWithTheGame) {
  // Nobody registered this name here; the template in the folder is enough.
  const Ref<SceneObject> icon = pools->GetObject("MissionIcon", {});
  ASSERT_TRUE(icon);
  EXPECT_EQ(icon->name, "MissionIcon");
}

}  // namespace
