#include <gmock/gmock.h>

#include "engine/core/World.h"
#include "engine/device/LifeCycle.h"
#include "engine/services/StandIns.h"

using namespace engine;
using testing::ElementsAre;

namespace {

std::vector<std::string> heard;
void Hear(std::string what) { heard.push_back(std::move(what)); }

class ServicesTest : public testing::Test {
 protected:
  ServicesTest() {
    heard.clear();
    Services::Reset();
  }
  World world;
  // Bound before the constructor's body runs, so it relies on Reset keeping the same object.
  Services& services = Services::Current();
};

TEST_F(ServicesTest, ADesktopAnswersHonestlyInTheNextFrame) {
  services.store->Start({{.id = "coins", .storeId = "coins_1"}}, {}, [&](const StoreResult& result) {
    // "store 10" reads as ok = 1 followed by 0 products.
    Hear("store " + std::to_string(result.ok) + std::to_string(services.store->Products().size()));
  });
  services.store->Buy("coins", [](const StoreResult& result, const StorePurchase&) { Hear(result.reason); });
  services.ads->Load({}, [](const AdLoad& load) { Hear("ad " + std::to_string(load.ad)); });
  services.consent->Update(false,
                           [&](const std::string&) { Hear(services.consent->MayRequestAds() ? "ads may" : "no"); });
  services.google->AskFriends([](const auto& friends) { Hear("friends " + std::to_string(friends.size())); });
  services.updates->Ask([](const UpdateAnswer& answer) { Hear("update " + std::to_string(answer.error)); });
  EXPECT_TRUE(heard.empty());
  world.Step(0.1);
  EXPECT_THAT(heard, ElementsAre("store 10", "ProductUnavailable", "ad 0", "ads may", "friends 0", "update -1"));
}

TEST_F(ServicesTest, AScriptedAdCoversTheGameAndReportsItsEndLater) {
  AdStandIn& ads = static_cast<AdStandIn&>(*services.ads);
  ads.script = AdStandIn::Script{.frames = 2, .earnsReward = true};
  LifeCycle::Current().pauseChanged.Add([](bool paused) { Hear(paused ? "pause" : "resume"); });
  int first = 0;
  ads.Load({.kind = AdKind::Rewarded, .unit = "video"}, [&](const AdLoad& load) { first = load.ad; });
  // The second load answers after the first, so first already has its number when Show is called.
  ads.Load({.kind = AdKind::Rewarded, .unit = "other"}, [&](const AdLoad&) {
    ads.Show(first, {.onOpened = [] { Hear("opened"); },
                     .onRewarded = [] { Hear("reward"); },
                     .onClosed = [] { Hear("closed"); },
                     .onPaid = [](const AdPayment&) { Hear("paid"); }});
  });
  for (int frame = 0; frame < 4; ++frame) world.Step(0.1);
  // Four steps see the ad open and go; reward, payment and closing follow in the fifth, after the
  // game has resumed.
  EXPECT_THAT(heard, ElementsAre("pause", "opened", "resume"));
  world.Step(0.1);
  EXPECT_THAT(heard, ElementsAre("pause", "opened", "resume", "reward", "paid", "closed"));
  EXPECT_FALSE(ads.CanShow(first));
}

}  // namespace
