/*
 * Checks that calling DoNothing twice still leaves exactly one VeziVeduzConfigHelper in the world.
 */
#include "spare/puzzle/ZadiVarerConfig.h"

#include <gtest/gtest.h>

TEST(Tuning, TheSwitchesComeWithOneObject) {
  engine::World world;
  ZadiVarerConfig::DoNothing();
  ZadiVarerConfig::DoNothing();
  EXPECT_EQ(world.FindAll<VeziVeduzConfigHelper>().size(), 1u);
}
