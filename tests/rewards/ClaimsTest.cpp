/*
 * Checks how claims turn into goods when the server's answer is clear, lost or late. A claim is
 * noted when it is collected, and the note stands until an answer settles it, be it in a later
 * Collect or through Settle. The tests count the coins gained since the fixture was made and the
 * notes left standing. Ids, accounts and payments decide which note an answer belongs to.
 */
#include "rewards/Claims.h"

#include <gmock/gmock.h>

#include "account/VantorState.h"
#include "tests/rewards/PlayerTest.h"
#include "wallet/Items.h"

namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using testing::Pair;

const Claims prizes("test", Where::StudioGift);

Task<Answer> After(float seconds, Answer answer) {
  co_await Seconds(seconds);
  co_return answer;
}
// Plays an answer that gets lost: it throws after a frame, and the claim stays noted with its
// goods.
Task<Answer> Fail() {
  co_await NextFrame();
  throw std::runtime_error("nobody can read this");
}

class ClaimsTest : public PlayerTest {
 protected:
  Answer Ask(const Claim& claim, const Answer& answer) {
    return Ask({claim}, [answer] { return After(0.1f, answer); });
  }
  // A second is ample for the answers used here, which take a tenth of a second or a frame.
  Answer Ask(std::vector<Claim> claims, std::function<Task<Answer>()> ask) {
    Task<Answer> asked = prizes.Collect(std::move(claims), std::move(ask));
    Run(1);
    EXPECT_TRUE(asked.IsDone());
    return asked.await_resume();
  }
  int Coins() const { return Count(Item::Coins) - before_; }

 private:
  // Taken once the player exists, so Coins tells the gain and not the balance.
  const int before_ = Count(Item::Coins);
};

const Claim seventy{"a", {{Item::Coins, 70}}};

TEST_F(ClaimsTest, WhatTheServerSaysDecides) {
  struct Case {
    Answer answer;
    bool isRetry;
    int coins;
    bool stands;
  };
  int all = 0, number = 0;
  // TakenBefore pays nothing at first, but on a retry it means that the lost try had succeeded, so
  // its 70 are paid. Goods named by the server replace the claim's own. No settles the claim
  // without pay, while Nothing leaves it standing; that case comes last because the notes are
  // counted over the whole test.
  for (const auto& [answer, isRetry, coins, stands] :
       {Case{{Said::Yes}, false, 70, false}, Case{{Said::Yes, {{Item::Coins, 5}}}, false, 5, false},
        Case{{Said::TakenBefore}, false, 0, false}, Case{{Said::TakenBefore}, true, 70, false},
        Case{{Said::No}, false, 0, false}, Case{{Said::No}, true, 0, false}, Case{{Said::Nothing}, false, 0, true}}) {
    // A new id for each case keeps an earlier note from turning it into a retry.
    const std::string id = std::to_string(++number);
    if (isRetry) Ask({{id, seventy.goods}}, Fail);
    Ask({id, isRetry ? Goods{{Item::Coins, 1000}} : seventy.goods}, answer);  // the first goods count
    EXPECT_EQ(Coins(), all += coins) << static_cast<int>(answer.said) << isRetry;
    EXPECT_EQ(prizes.Standing().size(), stands) << static_cast<int>(answer.said) << isRetry;
  }
}

TEST_F(ClaimsTest, NobodyWaitsForNewsThatHisOwnPopupHoldsBack) {
  // News is coming but also held back, so waiting for it would not end; the coins must arrive
  // within the second that Ask allows.
  Claims::IsNewsComing() = Claims::IsNewsHeldBack() = [] { return true; };
  Ask(seventy, {Said::Yes});
  EXPECT_EQ(Coins(), 70);
}

TEST_F(ClaimsTest, AStateSettlesWhatStandsAndNotWhatIsBeingAskedFor) {
  // The failure leaves three notes. "a" has 70 coins, "b" no goods and "c" 9 coins.
  Ask({seventy, {"b"}, {"c", {{Item::Coins, 9}}}}, Fail);
  const Task<Answer> asking = prizes.Collect({{"c"}}, [] { return After(2, {Said::Yes}); });
  EXPECT_EQ(Ask({"c"}, {Said::Yes}).said, Said::Nothing) << "a second tap";
  // Says nothing about "b" and that the others were taken, yet "c" is still being asked for, so
  // Settle may pay "a" alone.
  const auto look = [](const Claim& claim) { return claim.id == "b" ? Answer{} : Answer{Said::TakenBefore}; };
  const std::vector<Claim> paid = prizes.Settle(look);
  ASSERT_EQ(paid.size(), 1u);
  EXPECT_THAT(paid.front().goods, ElementsAre(Pair(Item::Coins, 70)));
  EXPECT_THAT(prizes.Settle(look), IsEmpty());
  EXPECT_EQ(Coins(), 70);
  Run(2);
  EXPECT_TRUE(asking.IsDone());
  // The answer for "c" brought the 9 coins of its first note: 70 + 9 = 79. What stands now is "b".
  EXPECT_EQ(Coins(), 79);
  EXPECT_EQ(prizes.Standing().size(), 1u);
}

TEST_F(ClaimsTest, ANoteWaitsForItsOwnAccount) {
  const auto taken = [](const Claim&) { return Answer{Said::TakenBefore}; };
  // Noted without an account, so the first one to come, anna, may settle it.
  Ask({{"early"}}, Fail);
  vantor::VantorState::Current().SetInfo({"anna", "secret"});
  EXPECT_EQ(prizes.Settle(taken).size(), 1u) << "noted before there was an account";
  Ask({seventy}, Fail);
  vantor::VantorState::Current().SetInfo({"ben", "secret"});
  EXPECT_THAT(prizes.Settle(taken), IsEmpty());
  // The same id under ben has no note of his, so TakenBefore is no retry and pays nothing. Anna's
  // note has to wait until she is back.
  Ask({seventy}, {Said::TakenBefore});
  EXPECT_EQ(Coins(), 0);
  vantor::VantorState::Current().SetInfo({"anna", "secret"});
  EXPECT_EQ(prizes.Settle(taken).size(), 1u);
  EXPECT_EQ(Coins(), 70);
}

TEST_F(ClaimsTest, WhatTwoDevicesHavePaidGoesBackOnce) {
  const Goods goods{{Item::Coins, 70}, {Item::Lives, 1}};
  Ask({"a", goods}, {Said::Yes});
  const int lives = Count(Item::Lives);
  std::vector<Claim> notes = Claims::Notes();
  // The same claim with another payment, as if a second device had been paid for it too.
  notes.push_back({.id = "a", .goods = goods, .source = "test", .payment = "the tablet's"});
  Wallet::Gain(Item::Coins, 70);  // as the joined wallet has them; lives it never adds up
  Claims::Restore(notes);
  // The wallet held 140 from two payments; one 70 goes back. The life stays, and the two notes
  // become one.
  EXPECT_EQ(Coins(), 70);
  EXPECT_EQ(Count(Item::Lives), lives);
  EXPECT_EQ(Claims::Notes().size(), 1u);
}

}  // namespace
