#include "spare/puzzle/TutorialStep.h"

#include <gmock/gmock.h>

#include "play/popups/TutorialInfo.h"

TEST(TutorialStepTest, AStepThatCodeMakesIsShownAsOthersAre) {
  TutorialStep step;
  step.turn = 3;
  step.message = "Look there!";
  step.SetTutorialPostfix({{"UXA"}});
  step.SetTutorialPostfix({});
  EXPECT_THAT(step.postfixList, testing::ElementsAre("UXA"));
  Data::LevelGameData level{.tutorial = {step}};
  EXPECT_TRUE(TutorialInfo::GetTutorials(level, 0).empty());
  EXPECT_EQ(TutorialInfo::GetTutorials(level, 3).at(0).message, "Look there!");
}
