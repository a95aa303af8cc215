/*
 * Sends letters that hold a life and takes them, checking that none pays twice or gets lost. The
 * first test works on the running game and its red dots; the second copies the save folder between
 * frames and loads each later copy as if the game had ended there. That works because wallet and
 * letters are saved under the one folder "player".
 */
#include "lives/PostSystem.h"

#include <gmock/gmock.h>

#include <filesystem>

#include "engine/data/Codecs.h"
#include "tests/rewards/PlayerTest.h"
#include "ui/screens/BadgeManager.h"
#include "wallet/Items.h"
#include "wallet/StoreCryptoUtility.h"

namespace {

using testing::SizeIs;

class PostSystemTest : public PlayerTest {
 protected:
  static int Dots(const std::string& path) {
    // Asks first whether the badge exists and takes a missing one as zero dots.
    return BadgeManager::Instance().HasBadge(BadgeType::RedDot, path)
               ? BadgeManager::Instance().GetLastNodesCount(BadgeType::RedDot, path)
               : 0;
  }
};

TEST_F(PostSystemTest, ALetterIsTakenOnceAndTheLastOnesAreLost) {
  for (int i = 0; i < PostSystem::Capacity + 1; ++i) PostSystem::AddPost(Item::Lives, 1, "Lumi");
  EXPECT_THAT(PostSystem::Posts(), SizeIs(PostSystem::Capacity));
  EXPECT_EQ(Dots("post/heart"), PostSystem::Capacity) << "letters of one friend are still different letters";
  // Copies the id, because the letter it belongs to leaves the list when it is taken.
  const std::string letter = *PostSystem::Posts().front().uId;
  PostSystem::GetPost(letter);
  PostSystem::GetPost(letter);
  // The player starts with five lives, so the second call with the same id must add nothing.
  EXPECT_EQ(Count(Item::Lives), 6);
  EXPECT_EQ(Dots("post/heart"), PostSystem::Capacity - 1);
}

TEST_F(PostSystemTest, EveryFrameLeavesALetterOrItsLife) {
  engine::Preferences::Open(folder / "player/preferences.db");
  Own(Item::Lives, 2);
  PostSystem::AddPost(Item::Lives, 1, "Lumi");
  // Posted so that the letter is taken within the first step, between two copies of the folder.
  world.Post([] { PostSystem::GetPost(*PostSystem::Posts().front().uId); });
  constexpr int frames = 3;
  const auto left = [&](int frame) { return folder / ("frame" + std::to_string(frame)); };
  for (int frame = 0; frame < frames; ++frame) {
    std::filesystem::copy(folder / "player", left(frame));
    world.Step(0.05);
  }
  // Frame 0 was copied before the first step, so checking begins with the copy made after it.
  for (int frame = 1; frame < frames; ++frame) {
    engine::Preferences::Open(left(frame) + "/preferences.db");
    Root::Data().gamedata.LoadContext();
    // Reads the stored wallet itself, since what is in memory already has the life.
    const std::string wallet =
        StoreCryptoUtility::Decrypt(engine::Checked(engine::Preferences::GetText("wallet_inventory")).value()).value();
    const std::size_t lives = wallet.find("\"heart\",3") != std::string::npos ? 3 : 2;
    // Either two lives and the letter, or three lives and no letter. A sum of 4 would have paid
    // twice, and 2 would have lost the gift.
    EXPECT_EQ(lives + PostSystem::Posts().size(), 3u) << frame;
  }
}

}  // namespace
