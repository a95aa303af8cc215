/*
 * Fills in a tutorial step and places it in the data of a level.
 */
#include "spare/puzzle/TutorialStep.h"

#include <gmock/gmock.h>

TEST(TutorialStepTest, StandsAmongTheStepsOfALevel) {
  TutorialStep step;
  step.message = "Look there!";
  step.SetTutorialPostfix({{"UXA"}});
  // An empty list leaves the earlier postfix in place.
  step.SetTutorialPostfix({});
  EXPECT_THAT(step.postfixList, testing::ElementsAre("UXA"));
  const Data::LevelGameData level{.tutorial = {step}};
  EXPECT_EQ(level.tutorial.at(0).message, "Look there!");
}
