/*
 * Plays random evenings on two devices of one account and compares both with a simple model of
 * what they should have together. Begin brings the devices to the same state, Play does one random
 * thing on the device in hand and books it in the model, and at the end both meet over a working
 * network. The order number seeds the generator and is part of the trace, so a failure tells which
 * evening to repeat.
 */
#include <gmock/gmock.h>

#include <random>
#include <set>

#include "album/CollectionManager.h"
#include "events/streak/service/WinningStreak.h"
#include "lives/PostSystem.h"
#include "rewards/Claims.h"
#include "tests/cloudcopy/Devices.h"

using testing::IsEmpty;

namespace {

const Claims prizes("test", Where::StudioGift);

// One player, whose phone and tablet are apart for an evening. Each finds friends' pieces, gets lives and takes some,
// wins in a row, earns coins and claims prizes, while the game is killed, the network fails and answers are lost.
class ApartTest : public Devices {
 public:
  using LivesLong = void;

 protected:
  struct Evening {
    int pieces = 0, streak = 0, coins = 0;
    std::vector<std::string> posts = {};
    bool operator==(const Evening&) const = default;
    friend void PrintTo(const Evening& it, std::ostream* out) {
      *out << it.pieces << " pieces, streak " << it.streak << ", " << it.coins << " coins, lives "
           << testing::PrintToString(it.posts);
    }
  };
  // Posts are sorted because the comparison goes by position, and the devices may hold the same
  // lives in a different order.
  static Evening Now() {
    Evening now{CollectionManager::Instance().At(0).currentPieceCount, WinningStreak::Length(), Coins()};
    for (const Data::PostSystem& post : PostSystem::Posts()) now.posts.push_back(post.uId.value());
    std::ranges::sort(now.posts);
    return now;
  }
  int Any(int below) { return static_cast<int>(chance() % static_cast<unsigned>(below)); }

  void Begin(unsigned order) {
    chance.seed(order);
    person = "ann" + std::to_string(order);
    // Keeps the first five letters and puts the new number behind them, so "phone3" becomes
    // "phone4" and not "phone34". A device's name therefore needs exactly five letters, hence
    // "table".
    for (std::string& device : devices) device = std::string(device, 0, 5) + std::to_string(order);
    heard.clear();
    given.clear();
    sent = won = 0;
    Take(devices[0]);
    Win(52);
    CollectionManager::Instance().CheckUnlockedCollection();
    for (const std::string& device : devices) {
      Take(device);
      EXPECT_EQ(SignIn(), SyncResult::Success);
    }
    // Read on the second device after its sign-in, so the model starts from what came through the
    // account.
    all = Now();
  }
  // Each device hears of every life that friends have sent.
  void HearOfLives(const std::string& device) {
    // The count outlives the game's restarts, so a device hears of each life once, and one already
    // taken is not handed to it again.
    for (int& life = heard[device]; life < sent; ++life)
      PostSystem::AddPost(Item::Lives, 1, "Ben", "life" + std::to_string(life));
  }
  // The prizes' server gives each once, and tells that it has.
  enum class Line { Cut, AnswerLost, Good };
  // With Cut the server knows nothing, with AnswerLost it has noted the prize; the game gets the
  // same empty answer for both. The prize is passed by value, since the coroutine goes on after
  // its caller has returned.
  Task<Answer> Ask(std::string prize, Line line) {
    co_await NextFrame();
    if (line == Line::Cut) co_return Answer{};
    const bool isFirst = given.insert(prize).second;
    if (line == Line::AnswerLost) co_return Answer{};
    co_return Answer{isFirst ? Said::Yes : Said::TakenBefore};
  }
  void ClaimPrize(int number, Line line) {
    const std::string prize = std::to_string(number);
    prizes.Collect({{prize, {{Item::Coins, 70}}}}, [=, this] { return Ask(prize, line); }).Forget();
  }
  void HearOfPrizes() {
    prizes.Settle(
        [this](const Claim& prize) { return Answer{given.contains(prize.id) ? Said::TakenBefore : Said::Nothing}; });
  }
  void Play(const std::string& device, bool hasNetwork) {
    const int what = Any(7);
    if (what == 0) CollectionManager::Instance().AddCollectionPiece(0, 1), ++all.pieces;
    if (what == 1) Wallet::Gain(Item::Coins, 10), all.coins += 10;
    // The model adds up the steps of both devices, so the limit is checked against their sum and
    // not against the streak on this one.
    if (what == 2 && all.streak < WinningStreak::longest)
      WinningStreak::Restore(WinningStreak::Length() + 1), ++all.streak;
    if (what == 3 && sent < PostSystem::Capacity)
      all.posts.push_back("life" + std::to_string(sent++)), HearOfLives(device);
    if (what == 4 && !PostSystem::Posts().empty()) {
      const std::string life =
          PostSystem::Posts()[static_cast<std::size_t>(Any(static_cast<int>(PostSystem::Posts().size())))].uId.value();
      PostSystem::GetPost(life);
      std::erase(all.posts, life);  // the other one may have taken it before
    }
    // The 70 coins are booked when the prize is won, not when it is claimed. However often and on
    // whichever device it is claimed later, they must come once.
    if (what == 5) ++won, all.coins += 70;
    if (what >= 5 && won > 0) ClaimPrize(Any(won), hasNetwork ? static_cast<Line>(Any(3)) : Line::Cut);
    DuplaneHelper::UploadClientData();
    // Half of the time nobody waits for the upload, so the next Take may kill the game in the
    // middle of it.
    if (Any(2)) Settle();
  }

  std::mt19937 chance;
  std::string devices[2] = {"phone", "table"};
  std::map<std::string, int> heard;
  std::set<std::string> given;
  int sent = 0, won = 0;
  Evening all;  // of both devices together
};

TEST_F(ApartTest, TogetherTheyHaveAllOfItOnce) {
  constexpr unsigned orders = 5;  // a hundred take minutes
  static constexpr const char* troubles[] = {"none", "none", "half", "503", "refusal"};
  for (unsigned order = 0; order < orders && !HasFailure(); ++order) {
    SCOPED_TRACE(order);
    Begin(order);
    for (int turn = 0; turn < 12; ++turn) {
      const std::string& device = devices[Any(2)];
      town.MakeTrouble("cloud", town::Trouble(troubles[Any(std::size(troubles))]));
      const bool hasNetwork = Any(4) > 0;
      Take(device, hasNetwork);
      HearOfLives(device);
      if (hasNetwork) HearOfPrizes();
      for (int steps = Any(4); steps > 0; --steps) Play(device, hasNetwork);
    }
    town.MakeTrouble("cloud", town::Trouble());
    // The first device cannot know in round one what the second uploads after it. The second round
    // brings that back, and both claim all prizes over a good line.
    for (int round = 0; round < 2; ++round)
      for (const std::string& device : devices) {
        Take(device), HearOfLives(device), HearOfPrizes();
        for (int prize = 0; prize < won; ++prize) ClaimPrize(prize, Line::Good);
        DuplaneHelper::UploadClientData(), Settle();
      }
    // Sorted as text, like the posts in Now(): "life10" stands before "life2" in both.
    std::ranges::sort(all.posts);
    for (const std::string& device : devices) {
      Take(device);
      EXPECT_EQ(Now(), all) << device;
    }
  }
  EXPECT_THAT(questions, IsEmpty());
}

}  // namespace
