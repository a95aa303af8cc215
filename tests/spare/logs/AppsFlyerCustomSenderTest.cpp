/*
 * Sends promotion events to the simulated town and reads its request log to see what arrived, or
 * that nothing did.
 */
#include "spare/logs/AppsFlyerCustomSender.h"

#include <gmock/gmock.h>

#include "engine/data/Preferences.h"
#include "engine/device/Device.h"
#include "tests/town/TownGame.h"

using analytics::AppsFlyerCustomSender;
using testing::Contains;
using testing::HasSubstr;
using testing::Not;

struct AppsFlyerCustomSenderTest : TownGame {
  AppsFlyerCustomSenderTest() { engine::Preferences::Open(); }
};

TEST_F(AppsFlyerCustomSenderTest, TellsWhoseAdvertisementWasSeen) {
  engine::Device::Current().facts.country = "US";
  // The ampersand in af_ad would split a query if it were sent bare.
  engine::TextPairs values{{"appid", "123"}, {"af_siteid", "lobby"}, {"af_ad", "b&w"}, {"pid", "me"}, {"c", "spring"}};
  EXPECT_FALSE(AppsFlyerCustomSender::SendCPImpressionEvent(values)) << "what it costs is missing";
  values.emplace_back("af_cost_value", "0.1");
  EXPECT_TRUE(AppsFlyerCustomSender::SendCPImpressionEvent(values));
  Run(1);
  // The appid becomes the path, 123 giving /id123, and the campaign in c is what the town notes at
  // the end.
  EXPECT_THAT(town.Lines(), Contains("promotion GET /id123 200 spring"));
}

TEST_F(AppsFlyerCustomSenderTest, IsSilentInGermanyBeforeTheTermsAreAgreedTo) {
  engine::Device::Current().facts.country = "DE";
  AppsFlyerCustomSender::SendCPClickEvent(
      {{"appid", "7"}, {"af_siteid", ""}, {"af_ad", ""}, {"af_cost_value", ""}, {"c", ""}});
  // Three times as long as was enough for the event above to arrive, so a request that is merely
  // late would be noticed.
  Run(3);
  EXPECT_THAT(town.Lines(), Not(Contains(HasSubstr("promotion"))));
}
