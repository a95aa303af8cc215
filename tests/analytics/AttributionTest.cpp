#include <gmock/gmock.h>

#include "analytics/AdRevenueCap.h"
#include "analytics/AnalyticsAppsflyerSender.h"
#include "analytics/AnalyticsHelper.h"
#include "analytics/AppsFlyerManager.h"
#include "config/Configuration.h"
#include "engine/data/Codecs.h"
#include "engine/data/Preferences.h"
#include "engine/device/Device.h"
#include "engine/services/StandIns.h"
#include "platform/Platform.h"
#include "platform/Profile.h"
#include "tests/analytics/EventLog.h"
#include "tests/engine/net/Server.h"

using analytics::AdEventSchema;
using engine::Date;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

struct AttributionTest : testing::Test {
  AttributionTest() {
    engine::Preferences::Open();
    engine::Device::Current().facts.country = "US";
    service.userId = "af7";
    AnalyticsHelper::AddSender(std::make_unique<analytics::AnalyticsAppsflyerSender>());
    Profile::InstallTime();
  }
  // The frames after Initialize give the service time to start and to hand over its conversion
  // data. A second call stands for the next start of the game.
  void Start() {
    manager.Initialize();
    for (int frame = 0; frame < 4; ++frame) world.Step(0.1);
  }
  // Resets the services so that no events of an earlier test remain. The reference is good only
  // until the next reset.
  static engine::AttributionStandIn& NewService() {
    engine::Services::Reset();
    return static_cast<engine::AttributionStandIn&>(*engine::Services::Current().attribution);
  }
  // Hands over the lines and leaves the list empty, so each check sees only what is new.
  std::vector<std::string> Sent() { return std::exchange(service.events, {}); }

  World world;
  // Declared before the manager, so the services are already new when the manager is built.
  engine::AttributionStandIn& service = NewService();
  analytics::AppsFlyerManager manager;
};

TEST_F(AttributionTest, HearsOfEarlyEventsWithTheFirstLaterOne) {
  AnalyticsHelper::SetUserProperty("vid", "device");
  AnalyticsHelper::LogEvent("early", ANALYTICS_TYPE::ALL, {{"vid", "own"}});
  // An empty campaign replaces the old one, the media source is taken over, and the site, which
  // isn't mentioned, stays. Joined, that reads "" + "friends" + "site".
  service.conversion = {{"campaign", ""}, {"media_source", "friends"}, {"other", "x"}};
  Profile::Campaign.Set("old");
  Profile::AFSiteID.Set("site");
  Start();
  EXPECT_THAT(Sent(), IsEmpty());
  AnalyticsHelper::LogEvent("late", ANALYTICS_TYPE::ALL, 1);
  // The event's own vid wins over the user property. The early event leaves without af_id, while
  // the late one carries it.
  EXPECT_THAT(Sent(), ElementsAre("early vid=own", "late v1=1 vid=device af_id=af7"));
  EXPECT_EQ(Profile::Campaign.Get() + Profile::MediaSource.Get() + Profile::AFSiteID.Get(), "friendssite");
}

TEST_F(AttributionTest, KnowsOnWhichDaysPlayersAreBack) {
  EventLog log;
  // Half a day past the seventh, counted from the install time noted in the constructor. The day
  // is told both to the service and, under a shorter name, to the usual log.
  world.clock.SetUtc(Date(world.clock.Utc()).AddDays(7.5).ticks);
  Start();
  EXPECT_THAT(Sent(), ElementsAre("af_d7 af_d7=1"));
  EXPECT_THAT(log.Take(), ElementsAre(R"(d7 {"v1":"1"})"));
}

TEST_F(AttributionTest, NoPurchaseSlipsPastTheConsent) {
  const analytics::PurchaseEventSchema purchase{
      {.definition = {"coins_1"}, .metadata = {"EUR", "2.99"}, .transactionID = "t1"}};
  engine::Device::Current().facts.country = "DE";
  Start();
  AnalyticsHelper::SendPurchaseEventRequest(purchase);
  // Agreeing doesn't wake a service that started without consent; the purchase made before is lost
  // and not sent later.
  Platform::SetConsentAgree(Platform::CONSENT::TOS_Agreed, true);
  world.Step(0.1);
  EXPECT_THAT(Sent(), IsEmpty()) << "the consent counts from the next start";
  Start();
  AnalyticsHelper::SendPurchaseEventRequest(purchase);
  EXPECT_THAT(Sent(), ElementsAre("af_purchase orderID=t1 item=coins_1 af_content_id=coins_1 af_currency=EUR "
                                  "af_revenue=2.99 af_quantity=1 af_validated=true"));
  // Taking back the consent to targeted ads works at once, without another start.
  Platform::SetConsentAgree(Platform::CONSENT::Targeting_Ads_Agreed, false);
  AnalyticsHelper::SendPurchaseEventRequest(purchase);
  EXPECT_THAT(Sent(), IsEmpty());
}

TEST_F(AttributionTest, LimitsGuessedRevenue) {
  Start();
  AdEventSchema ad{.precisionType = 2, .adType = "BANNER", .monetizationNetwork = "net", .mediationNetwork = 3};
  ad.eventRevenue = 0.004;
  ad.revenueCurrency = "USD";
  ad.placement = "lobby";
  AnalyticsHelper::SendAdEventRequest(ad);
  EXPECT_THAT(Sent(), ElementsAre("revenue net 3 0.004 USD ad_unit_name=banner placement=lobby")) << "nobody to ask";

  // The first answer caps the revenue at 2.5 for a thousand views, so 0.004 becomes 0.0025. The
  // second is no number, and 0.004 goes out unchanged.
  const Server caps({"HTTP/1.1 200 OK\r\n\r\n2.5", "HTTP/1.1 200 OK\r\n\r\nmany"});
  const std::string key = "0123456789abcdef";
  Configuration::Set("RevenueCapUrl", caps.url);
  Configuration::Set("RequestKey", key);
  for (const char* amount : {"0.0025", "0.004"}) {
    AnalyticsHelper::SendAdEventRequest(ad);
    // The revenue is held back until the cap is known, so the frames run until it arrives, for two
    // seconds at most.
    for (int frame = 0; frame < 20 && service.events.empty(); ++frame) world.Step(0.1);
    EXPECT_THAT(Sent(), ElementsAre(testing::HasSubstr(amount)));
  }
  const std::string& asked = caps.asked[0];
  // Five characters skip "data=" itself, and the value ends at the space that closes the request's
  // path. It is then unwrapped in the reverse order: URL escapes, Base64, AES.
  const std::size_t data = asked.find("data=") + 5;
  const std::string query = engine::UrlUnescape(asked.substr(data, asked.find(' ', data) - data));
  EXPECT_EQ(engine::AesDecipher(*engine::FromBase64(query), key, key), "platform=android&adtype=banner&geo=us");
}

}  // namespace
