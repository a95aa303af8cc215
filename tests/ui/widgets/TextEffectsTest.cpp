/*
 * Tries widgets that act on one line of text. The arch and the wave sit beside the Text on one
 * object and pose its letters, so a test sets the text, steps the world and then reads the poses.
 * The splitter answers at once and makes objects from the characters.
 */
#include "ui/widgets/TextEffects.h"

#include <gtest/gtest.h>

namespace {

struct TextEffectsTest : testing::Test {
  // Indexes of the letters that stand above the line at this moment.
  std::vector<std::size_t> Hopping() const {
    std::vector<std::size_t> hopping;
    for (std::size_t i = 0; i < text.poses.size(); ++i)
      if (text.poses[i].shift.y > 0) hopping.push_back(i);
    return hopping;
  }
  World world;
  SceneObject& object = world.Make("words");
  engine::Text& text = object.Add<engine::Text>();
};

// Both ends lean outwards and sink, the middle stands.
TEST_F(TextEffectsTest, BendsALineIntoAnArch) {
  text.SetText("abcde");
  object.Add<ArchText>();
  world.Step(0.1);
  ASSERT_EQ(text.poses.size(), 5u);
  EXPECT_FLOAT_EQ(text.poses[0].turn, 20);
  EXPECT_FLOAT_EQ(text.poses[2].turn, 0);
  EXPECT_FLOAT_EQ(text.poses[4].turn, -20);
  EXPECT_LT(text.poses[0].shift.y, text.poses[1].shift.y);
  // A lone letter has no arch, and the poses of the longer text must go.
  text.SetText("a");
  world.Step(0.1);
  EXPECT_TRUE(text.poses.empty());
}

// Blanks count among the letters but do not hop; the next pass begins a second after the last hop did.
TEST_F(TextEffectsTest, LetsOneLetterAfterTheOtherHop) {
  text.SetText("HE LLO");
  auto& wave = object.Add<WaveText>();
  wave.startIndex = 1;
  wave.endIndex = 3;
  wave.charInterval = 0.4f;
  const std::vector<std::size_t> none, second{1}, fourth{3};
  // Sampled at 0.5, 0.7, 1.1, 1.5 and 2.5 s. The blank at 2 costs no interval: 0.4 s lead from
  // letter 1 to letter 3.
  for (const auto& [seconds, hopping] :
       {std::pair{0.5, none}, {0.2, second}, {0.4, fourth}, {0.4, none}, {1.0, second}}) {
    world.Step(seconds);
    EXPECT_EQ(Hopping(), hopping);
  }
}

TEST_F(TextEffectsTest, SplitsALineIntoItsCharacters) {
  object.MakeRect();
  text.SetText("É b");
  text.style.size = 50;
  auto& splitter = object.Add<TextSplitter>();
  splitter.originalText = &text;
  const Ref<SceneObject> row = splitter.Split();
  EXPECT_FALSE(object.IsActive());
  const std::vector<SceneObject*>& characters = row->Children();
  // É is two bytes in UTF-8, so counting bytes would give four.
  ASSERT_EQ(characters.size(), 3u);
  EXPECT_EQ(characters[0]->name, "Char_É");
  const float letter = characters[0]->GetRect().Size().x;
  EXPECT_GT(letter, 0);
  EXPECT_GT(characters[2]->Position().x - characters[0]->Position().x, letter + 5) << "a blank stands between them";
}

}  // namespace
