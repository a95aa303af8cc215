/*
 * Checks links in both directions, the download of a level named by a link, and the anonymous
 * cloud login. Outgoing links are caught by a replaced openLink, incoming ones are planted as the
 * device's activating link. Downloads go to a local server that gives its prepared replies in
 * order, so the sequence of loads matters. The login is tried with the cloud service absent and
 * present.
 */
#include <gmock/gmock.h>

#include <algorithm>

#include "config/Configuration.h"
#include "engine/data/Preferences.h"
#include "engine/device/Alerts.h"
#include "engine/device/Device.h"
#include "engine/services/StandIns.h"
#include "foundation/Host.h"
#include "platform/FirebaseInitializer.h"
#include "platform/Platform.h"
#include "spare/links/AdReport.h"
#include "spare/links/DeepLinkCaller.h"
#include "spare/links/DeepLinkLevel.h"
#include "spare/links/FirebaseAnonymousLogin.h"
#include "tests/engine/net/Server.h"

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
  // The subject and body are percent-encoded: the brackets become %5B and %5D, the bar %7C. Values
  // that were never stored are reported as none.
  EXPECT_THAT(opened, AllOf(StartsWith("mailto:"), HasSubstr("%5BAD%20Report-NO%20Reward%5D%20%7C%20"),
                            HasSubstr("adType%3A%20REWARD"), HasSubstr("adSource%3A%20none-none")));

  OpenApp("meadow", {{"level", "1 2"}, {"from", "garden"}});
  // The values are escaped, but the separators between the pairs are not, and the pairs keep their
  // order.
  EXPECT_EQ(opened, "meadow-deeplink://?level=1%202&from=garden");

  std::string& link = engine::Device::Current().facts.activatingLink;
  link = "garden-deeplink://level?level=12&version=spring";
  const auto asked = DeepLinkLevel::Asked();
  EXPECT_EQ(asked->level, 12);
  EXPECT_FALSE(asked->IsCurrentVersion());
  link = "garden-deeplink://level?version=spring";
  // A link without a level asks for nothing, even if it names a version.
  EXPECT_FALSE(DeepLinkLevel::Asked());
  link.clear();
  // The device outlives this test, while the function refers to a local text, so it has to be
  // removed here.
  engine::Device::Current().openLink = {};
}

TEST(LinksTest, ALevelComesInTheVersionThatTheLinkNames) {
  const Server server({ReplyWith(R"({"data": {"moves": 20}})"), "HTTP/1.1 403 No\r\nContent-Length: 0\r\n\r\n",
                       "HTTP/1.1 404 No\r\nContent-Length: 21\r\n\r\n{\"detail\": \"No such\"}"});
  World world;
  Configuration::Set<std::string>("LevelDataUrl", server.url);
  // The server answers in real time, so the world has to run on the real clock.
  world.clock.GoLive();
  std::string told;
  engine::Alerts::Current().answerer = [&](const engine::Alert& alert) { return told = alert.message, true; };
  const auto load = [&](const char* version) {
    Task<std::string> asked = DeepLinkLevel{.level = 12, .version = version}.Load();
    while (!asked.IsDone()) world.StepLive();
    // A few more frames run after the task is done, before the result and the alert are looked at.
    for (int frame = 0; frame < 3; ++frame) world.StepLive();
    return asked.await_resume();
  };
  // The current version needs no download: the first request the server sees is the one for
  // "spring 2".
  EXPECT_EQ(load("current"), "");
  EXPECT_EQ(load("spring 2"), R"({"moves":20})");
  // The blank at the end is the one after the address in the request line, so the version must be
  // the last parameter.
  EXPECT_THAT(server.asked.at(0), HasSubstr("&level=12&version=spring%202 "));
  EXPECT_EQ(load("summer"), "");
  // A 403 is answered with a hint to check the VPN settings; for the 404 below the alert shows the
  // server's own detail.
  EXPECT_EQ(told, "VPN 설정을 확인해주세요.");
  EXPECT_EQ(load("summer"), "");
  EXPECT_EQ(told, "No such");
}

TEST(LinksTest, TheCloudServiceKnowsAGuestOnce) {
  for (const bool isAvailable : {false, true}) {
    World world;
    engine::Preferences::Open();
    engine::Services::Reset();
    auto& cloud = static_cast<engine::CloudStandIn&>(*engine::Services::Current().cloud);
    cloud.isAvailable = isAvailable;
    FirebaseInitializer::Init();
    Platform::InitBAAS()();
    for (int time = 0; time < 2; ++time) {
      Task<bool> login = FirebaseAnonymousLogin();
      for (int frame = 0; frame < 10; ++frame) world.Step(0.1);
      ASSERT_TRUE(login.IsDone());
      EXPECT_EQ(login.await_resume(), isAvailable);
    }
    // Two logins make just one guest request when the service is there, and none when it is not.
    EXPECT_EQ(std::ranges::count(cloud.calls, "guest"), isAvailable ? 1 : 0);
  }
  engine::Services::Reset();
}
