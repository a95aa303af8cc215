/*
 * Shows messages in a row and checks that one toast serves them all, with the newest words. The
 * templates for its look have to be written before the first message is shown.
 */
#include "ui/widgets/MessageSystem.h"

#include <gtest/gtest.h>

#include "engine/draw/Text.h"
#include "tests/TemplateFolder.h"

TEST(MessageSystem, ShowsOneToastAtATime) {
  TemplateFolder templates;
  templates.Write("kit/look", R"({ "colors": {}, "texts": { "body": { "size": 32 } } })");
  templates.Write("kit/Toast", R"({ "Words": { "text": "" } })");
  World world;
  MessageSystem& messages = world.Make("MessageSystem").Add<MessageSystem>();
  // Found anew at each use, so that the checks hold for the toast of that moment.
  const auto toast = [&] { return messages.Object().Find("Toast"); };
  const auto words = [&] { return toast()->Find("Words")->Get<engine::Text>()->GetText(); };

  messages.ShowMessage(Message::OpensAtLevel, "25");
  EXPECT_EQ(words(), "It will open at level 25");
  for (int frame = 0; frame < 10; ++frame) world.Step(0.1);
  EXPECT_EQ(toast()->alpha, 1);
  messages.ShowMessage(Message::FiveMovesLeft);
  EXPECT_EQ(words(), "Five Moves Left!");
  // A new message doesn't wait for the old one: the words change at once and the toast fades in
  // again from 0.
  EXPECT_EQ(toast()->alpha, 0);
  messages.ShowMessage(Message::CompleteFirst);
  EXPECT_EQ(words(), "Five Moves Left!") << "a gap without its word";
  // Two seconds, enough for the toast to go by itself.
  for (int frame = 0; frame < 20; ++frame) world.Step(0.1);
  EXPECT_FALSE(toast()->IsActive());
}
