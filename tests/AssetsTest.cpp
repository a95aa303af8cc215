#include <gtest/gtest.h>

#include "Classes.h"
#include "engine/core/World.h"
#include "engine/ui/Templates.h"
#include "tests/Assets.h"

// A class that is missing here was not added to its room's list.
TEST(Assets, EveryTemplateLoads) {
  engine::World world;
  RegisterClasses();
  OpenDrawings();
  std::string faults;
  for (const std::string& name : engine::Templates::Names())
    for (const std::string& fault : engine::Templates::Check(name)) faults += fault + "\n";
  EXPECT_EQ(faults, "");
}
