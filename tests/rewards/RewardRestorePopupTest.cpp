/*
 * Opens the restore popup twice in one scene with different rewards and counts the item views
 * below the main node, so that views left over from the first time would spoil the second count.
 */
#include "rewards/RewardRestorePopup.h"

#include "rewards/RewardItemHandler.h"
#include "tests/SceneTest.h"

namespace {

class RewardRestorePopupTest : public SceneTest {
 protected:
  RewardRestorePopupTest() : SceneTest("OutgameV2") {}
};

TEST_F(RewardRestorePopupTest, ShowsWhatComesBackEachTimeAnew) {
  const auto countShown = [&](std::vector<ExchangeReward::Reward::Item> items) {
    Ask(RewardRestoreQuestion{.texts = {"Welcome back!"}, .reward = {.items = items}});
    Run(1);
    const std::size_t shown = Stack().MainNode()->GetBelow<RewardItemHandler>().size();
    // The back key closes the popup, and the second that follows lets it go before the next
    // question.
    Stack().OnEventBackKey();
    Run(1);
    return shown;
  };
  EXPECT_EQ(countShown({{"lumicoin", 400}, {"infinity_heart", 30}}), 2u);
  EXPECT_EQ(countShown({{"heart", 1}, {"item_col", 2}, {"lumicoin", 5}}), 3u);
}

}  // namespace
