#include <gtest/gtest.h>

#include "engine/core/World.h"
#include "puzzle/level/ZadiVarerConfig.h"
#include "puzzle/level/ZadiVarerConstant.h"

TEST(Tuning, TheGamesTableHoldsTheBuiltInValues) {
  engine::World world;
  EXPECT_EQ(engine::ToJsonText(ZadiVarerConstant::Instance()), engine::ToJsonText(ZadiVarerConstant()));
}

TEST(Tuning, TheSwitchesComeWithOneObject) {
  engine::World world;
  ZadiVarerConfig::DoNothing();
  ZadiVarerConfig::DoNothing();
  EXPECT_EQ(world.FindAll<VeziVeduzConfigHelper>().size(), 1u);
}
