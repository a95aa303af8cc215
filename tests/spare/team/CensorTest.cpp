#include "spare/team/Censor.h"

#include <gtest/gtest.h>

TEST(Censor, PutsStarsOverWhatIsOffensiveAndNothingElse) {
  const Censor censor({"foo"}, {"food"});
  const std::pair<const char*, const char*> cases[]{{"food and foo and food", "food and *** and food"},
                                                    {"a FOO b", "a *** b"},
                                                    {"f00", "***"},
                                                    {"f1o2o", "***"},
                                                    {"oof", "***"},
                                                    {"level 12", "level 12"},
                                                    {"", ""}};
  for (const auto& [text, censored] : cases) EXPECT_EQ(censor.CensorText(text), censored) << text;
}
