/*
 * Compares the loaded tuning table with the built-in values as JSON text.
 */
#include <gtest/gtest.h>

#include "engine/core/World.h"
#include "puzzle/level/ZadiVarerConstant.h"

TEST(Tuning, TheGamesTableHoldsTheBuiltInValues) {
  engine::World world;
  EXPECT_EQ(engine::ToJsonText(ZadiVarerConstant::Instance()), engine::ToJsonText(ZadiVarerConstant()));
}
