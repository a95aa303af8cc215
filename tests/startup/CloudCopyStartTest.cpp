#include "startup/CloudCopyStart.h"

#include "cloudcopy/DuplaneHelper.h"
#include "tests/LobbyTest.h"

namespace {

using CloudCopyStartTest = LobbyTest;

// A popup would be swept away a moment after it came.
TEST_F(CloudCopyStartTest, TheLobbyOpensAnewBeforeAnythingMoreGreetsThePlayer) {
  StartCloudCopy();
  OpenAfter(52);
  DuplaneHelper::OnGameChanged()();
  EXPECT_TRUE(Stack().isSceneChanging);
}

}  // namespace
