/*
 * Checks how text written by other players is made fit to show: on one line, within a limit,
 * without signs that can't be drawn and without working markup.
 */
#include "ui/widgets/OthersWords.h"

#include <gtest/gtest.h>

#include "engine/draw/Text.h"
#include "foundation/Host.h"

TEST(OthersWords, StandOnOneLineWithinTheirLimit) {
  EXPECT_EQ(OthersWords("Ann\nof the hills", 80), "Ann of the hills");
  // The dots count towards the limit: 12 characters and 3 dots make 15.
  EXPECT_EQ(OthersWords("<color=#FF0000>" + std::string(30000, 'x'), 15), "<color=#FF00...");
  EXPECT_EQ(OthersWords("exactly fifteen", 15), "exactly fifteen");
  const std::string ofAllWhoWrite =
      "Ґанна і Їжак, Ελένη, Łukasz, 민지, さくら, \U0001F600\u2764\uFE0F\U0001F44B\U0001F3FD";
  EXPECT_EQ(OthersWords(ofAllWhoWrite, 80), ofAllWhoWrite);
  EXPECT_EQ(OthersWords("\U0001F9C1cake\x01", 15), "cake") << "no font has a cupcake";
  EXPECT_EQ(OthersWords("שלום עולם", 15), "...") << "somebody has a name, or has said something";
}

TEST(OthersWords, BringNoMarkup) {
  World world;
  engine::Text& text = world.Make("text").Add<engine::Text>();
  text.hasMarkup = true;
  text.SetText("<b>");
  const float plain = text.PreferredSize().x;
  // All 14 characters fit into 15, so nothing is cut. Shown as letters they take far more room
  // than the lone tag measured before.
  text.SetText(OthersWordsInMarkup("<b><color=red>", 15));
  EXPECT_GT(text.PreferredSize().x, 3 * plain);
}
