/*
 * Checks which words Censor covers with stars, first on plain strings and then in an input field.
 * The field test adds the example component beside a TextInput and presses Return, which is the
 * moment the text gets replaced.
 */
#include "spare/team/Censor.h"

#include <gtest/gtest.h>

#include "engine/controls/TextInput.h"
#include "engine/draw/Text.h"

TEST(Censor, PutsStarsOverWhatIsOffensiveAndNothingElse) {
  const Censor censor({"foo"}, {"food"});
  // The second list spares food although it contains foo. Case, zeros for o, digits in between and
  // reversed spelling do not hide the word; f1o2o becomes three stars, not five. Digits elsewhere
  // stay.
  const std::pair<const char*, const char*> cases[]{{"food and foo and food", "food and *** and food"},
                                                    {"a FOO b", "a *** b"},
                                                    {"f00", "***"},
                                                    {"f1o2o", "***"},
                                                    {"oof", "***"},
                                                    {"level 12", "level 12"},
                                                    {"", ""}};
  for (const auto& [text, censored] : cases) EXPECT_EQ(censor.CensorText(text), censored) << text;
}

TEST(Censor, ReturnCensorsAField) {
  World world;
  SceneObject& object = world.Make("field");
  object.MakeRect();
  auto& field = object.Add<engine::TextInput>();
  field.label = &object.Add<engine::Text>();
  object.Add<Example_FilterAnInputField>();
  field.SetText("damn roses");
  world.Step(0.1);
  // Time alone changes nothing: the text stays as typed until Return is pressed.
  EXPECT_EQ(field.FinishedText(), "damn roses");
  engine::Input::Current().KeyDown(engine::Key::Return);
  world.Step(0.1);
  EXPECT_EQ(field.FinishedText(), "**** roses");
}
