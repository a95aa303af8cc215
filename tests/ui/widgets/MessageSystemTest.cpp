#include "ui/widgets/MessageSystem.h"

#include <gtest/gtest.h>

#include "engine/draw/Text.h"
#include "engine/ui/Templates.h"
#include "tests/engine/data/TemporaryFolder.h"

TEST(MessageSystem, ShowsOneToastAtATime) {
  TemporaryFolder folder;
  folder.Write("kit/look.json", R"({ "colors": {}, "texts": { "body": { "size": 32 } } })");
  folder.Write("kit/Toast.json", R"({ "Words": { "text": "" } })");
  engine::Templates::Open(folder.Path());
  World world;
  MessageSystem& messages = world.Make("MessageSystem").Add<MessageSystem>();
  const auto toast = [&] { return messages.Object().Find("Toast"); };
  const auto words = [&] { return toast()->Find("Words")->Get<engine::Text>()->GetText(); };

  messages.ShowMessage(Message::OpensAtLevel, "25");
  EXPECT_EQ(words(), "It will open at level 25");
  for (int frame = 0; frame < 10; ++frame) world.Step(0.1);
  EXPECT_EQ(toast()->alpha, 1);
  messages.ShowMessage(Message::FiveMovesLeft);
  EXPECT_EQ(words(), "Five Moves Left!");
  EXPECT_EQ(toast()->alpha, 0);
  messages.ShowMessage(Message::CompleteFirst);
  EXPECT_EQ(words(), "Five Moves Left!") << "a gap without its word";
  for (int frame = 0; frame < 20; ++frame) world.Step(0.1);
  EXPECT_FALSE(toast()->IsActive());
}
