/*
 * Buys lives and tools in their popups and compares wallet and answer before and after. Open asks
 * a question and waits for its popup, and Closed fetches the answer that arrives when the popup is
 * gone, so each purchase needs the two in this order. Many amounts lie one coin below a price, to
 * show that nothing is sold on credit.
 */
#include "lives/PostSystem.h"
#include "outgame/StoreQuestions.h"
#include "store/OfferQuestions.h"
#include "tests/Ads.h"
#include "tests/LobbyTest.h"
#include "wallet/Items.h"

namespace {

// What coins and videos buy between the levels.
class CoinStoresTest : public LobbyTest {
 protected:
  CoinStoresTest() { OpenAfter(20); }

  // The answer comes once the popup has closed.
  template <class Question>
  void Open(const Question& question) {
    // An answer left from an earlier popup would otherwise pass for the new one.
    answer_.reset();
    Ask(question, [this](const AnswerTo<Question>& answer) { answer_ = answer; });
    Run(1);
    ASSERT_EQ(Top(), question.screen);
  }
  template <class Answer>
  Answer Closed() {
    Run(0.5);
    EXPECT_TRUE(answer_.has_value()) << Top() << " is still open";
    // The cast throws unless Answer is exactly the type that the question gives. Without an answer
    // the test has failed already and goes on with an empty value.
    return answer_.has_value() ? std::any_cast<Answer>(answer_) : Answer{};
  }
  int Coins() { return Wallet::GetItemCount(Item::Coins); }
  int Lives() { return Wallet::GetItemCount(Item::Lives); }

 private:
  std::any answer_;
};

TEST_F(CoinStoresTest, AllMissingLivesHaveOnePrice) {
  Own(Item::Lives, 3);
  // Two lives are missing and cost 90 together: 179 - 90 = 89.
  Own(Item::Coins, 179);
  Open(HeartStoreQuestion{});
  EXPECT_EQ(Words("HeartCount"), "3");
  Click("BtnRefill");
  EXPECT_EQ(Closed<int>(), 2);
  EXPECT_EQ(Lives(), 5);
  EXPECT_EQ(Coins(), 89);

  // Nothing is charged for nothing, and more than all lives are kept.
  Own(Item::Lives, 7);
  Own(Item::Coins, 90);
  Open(HeartStoreQuestion{});
  Click("BtnRefill");
  EXPECT_EQ(Closed<int>(), 0);
  EXPECT_EQ(Lives(), 7);
  EXPECT_EQ(Coins(), 90);

  Own(Item::Lives, 4);
  // One coin less than the price, so the store opens on top and the lives stay as they are.
  Own(Item::Coins, 89);
  Open(HeartStoreQuestion{});
  Click("BtnRefill");
  Run(1);
  EXPECT_EQ(Lives(), 4);
  EXPECT_EQ(Coins(), 89);
  EXPECT_EQ(Top(), "StorePopup");
  EXPECT_TRUE(Stack().GetUIBase("HeartStorePopup")) << "it waits for the coins";
}

TEST_F(CoinStoresTest, ALifeComesForAVideoOrFromTheMailbox) {
  StartAds();
  Run(2);
  Own(Item::Lives, 1);
  Open(HeartStoreQuestion{});
  Click("BtnWatchAD");
  Stack().OnEventBackKey();  // a video is paid, whatever the player presses meanwhile
  Run(3);
  EXPECT_EQ(Closed<int>(), 1);
  EXPECT_EQ(Lives(), 2);

  // This life costs nothing, but its post has to leave the mailbox, or it could be taken again.
  PostSystem::AddPost(Item::Lives, 1, "a friend");
  Open(HeartStoreQuestion{});
  Click("BtnUseInboxLife");
  EXPECT_EQ(Closed<int>(), 1);
  EXPECT_EQ(Lives(), 3);
  EXPECT_TRUE(PostSystem::Posts().empty());
}

TEST_F(CoinStoresTest, ToolsComeInThrees) {
  using Goods = std::vector<RewardAnimationData>;
  Own(Item::Barrel, 0);
  // 379 is one coin short of the price of 380.
  Own(Item::Coins, 379);
  Open(ItemStoreQuestion{.itemId = Item::Barrel});
  EXPECT_EQ(Words("Price"), "380");
  Click("BtnBuy");
  Run(1);
  EXPECT_EQ(Wallet::GetItemCount(Item::Barrel), 0) << "a coin is missing";
  ASSERT_EQ(Top(), "StorePopup");
  Click("Cross");
  Run(1);
  Own(Item::Coins, 400);
  // The tool's popup stayed open beneath the store, so its button works again without a new
  // question: 400 - 380 leaves 20.
  Click("BtnBuy");
  EXPECT_EQ(Closed<Goods>().size(), 1u);
  EXPECT_EQ(Wallet::GetItemCount(Item::Barrel), 3);
  EXPECT_EQ(Coins(), 20);

  Open(ItemStoreQuestion{.itemId = Item::Barrel});
  // With three in hand the button only closes the popup, and no coins are taken.
  Click("BtnBuy");
  EXPECT_TRUE(Closed<Goods>().empty()) << "who has three needs no more";
  EXPECT_EQ(Coins(), 20);
}

}  // namespace
