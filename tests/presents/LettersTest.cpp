/*
 * Hands letters to the shared queue and answers them in the popup, with presents that pay after a
 * set delay. The fixture counts finished takes, which shows whether a letter was merely displayed
 * or really taken.
 */
#include "presents/Letters.h"

#include "rewards/RewardItemHandler.h"
#include "tests/SceneTest.h"
#include "wallet/Items.h"

namespace {

const Goods hammers{{Item::Hammer, 3}, {Item::Stars, 2}};

// The count goes up only after the wait, so it tells of finished takes, not of begun ones. The
// counter must outlive the task.
Task<Answer> Take(float seconds, int* taken) {
  co_await Seconds(seconds);
  ++*taken;
  co_return Answer{Said::Yes, hammers};
}

class LettersTest : public SceneTest {
 protected:
  LettersTest() : SceneTest("OutgameV2") {}

  // One that pays after so long.
  Letter Present(Letter::From from, float seconds) {
    return {
        .from = from, .title = "Present", .goods = hammers, .take = [this, seconds] { return Take(seconds, &taken); }};
  }
  Letter Words(const std::string& title) {
    return {.title = title, .words = "Hello!", .take = [this] { return Take(0, &taken); }};
  }
  void Press(const std::string& name) {
    Click(name);
    Run(1);
  }

  int taken = 0;
};

TEST_F(LettersTest, WordsComeFirstAndThePresentWaitsForItsAnswer) {
  Letters& letters = Letters::Instance();
  letters.HandIn(Present(Letter::From::Push, 10));
  letters.HandIn(Present(Letter::From::GiftServer, 0.5f));
  letters.HandIn(Words("News"));
  letters.ShowAll().Forget();
  Run(1);
  // The fixture's own Words makes a letter and hides the inherited one, which reads a text from
  // the screen, so the base has to be named.
  EXPECT_EQ(SceneTest::Words("Title"), "News");
  Press("Cross");
  EXPECT_EQ(taken, 1) << "read";
  EXPECT_EQ(SceneTest::Words("Others"), "Stars x 2");
  EXPECT_EQ(Stack().GetUIBase(Top())->Object().GetBelow<RewardItemHandler>().size(), 1u);
  Press("Ok");
  EXPECT_EQ(taken, 2);
  Run(5);
  Press("Ok");
  ASSERT_EQ(Top(), "LetterPopup") << "still waiting";
  Press("Cross");
  EXPECT_FALSE(letters.HasPending());
  // The slow present finishes after its popup was closed, and so its goods become a new pending
  // letter.
  Run(10);
  EXPECT_EQ(taken, 3);
  EXPECT_TRUE(letters.HasPending()) << "its goods fly the next time";
}

TEST_F(LettersTest, WhoeverHasReadOfTheLogCanSendIt) {
  Letter letter = Words("Help us to help you");
  letter.goods = {{Item::LogUpload, 1}};
  Letters::Instance().HandIn(letter);
  Letters::Instance().ShowAll().Forget();
  Run(1);
  Press("Cross");
  EXPECT_EQ(taken, 1);
}

}  // namespace
