#include <gmock/gmock.h>

#include "engine/data/Preferences.h"
#include "engine/device/Device.h"
#include "foundation/Host.h"
#include "spare/links/AdReport.h"
#include "spare/links/DeepLinkCaller.h"
#include "spare/links/DeepLinkLevel.h"

using testing::AllOf;
using testing::HasSubstr;
using testing::StartsWith;

TEST(LinksTest, TheyTellWhatTheyAreAbout) {
  World world;
  engine::Preferences::Open();
  std::string opened;
  engine::Device::Current().openLink = [&](const std::string& address) { return opened = address, true; };
  engine::Preferences::SetText("promotion.lastViewed.adType", "REWARD");
  SendAdReport(AdReportReason::Reward);
  EXPECT_THAT(opened, AllOf(StartsWith("mailto:"), HasSubstr("%5BAD%20Report-NO%20Reward%5D%20%7C%20"),
                            HasSubstr("adType%3A%20REWARD"), HasSubstr("adSource%3A%20none-none")));

  OpenApp("meadow", {{"level", "1 2"}, {"from", "garden"}});
  EXPECT_EQ(opened, "meadow-deeplink://?level=1%202&from=garden");

  std::string& link = engine::Device::Current().facts.activatingLink;
  link = "garden-deeplink://level?level=12&version=spring";
  const auto asked = DeepLinkLevel::Asked();
  EXPECT_EQ(asked->level, 12);
  EXPECT_FALSE(asked->IsCurrentVersion());
  link = "garden-deeplink://level?version=spring";
  EXPECT_FALSE(DeepLinkLevel::Asked());
  link.clear();
  engine::Device::Current().openLink = {};
}
