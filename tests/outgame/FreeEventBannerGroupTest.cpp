/*
 * Checks that a group of free event banners shows the first that is needed, and copes with one
 * that withdraws during its own OnBannerTurnOn. Nothing shows until the server's time has been
 * heard and the group is refreshed.
 */
#include "outgame/FreeEventBannerGroup.h"

#include "tests/TemplateFolder.h"
#include "tests/rewards/PlayerTest.h"

namespace {

// An offer that stands, and withdraws as soon as it is seen if it is hasty.
class Offer : public FreeEventBannerBase {
 public:
  bool isNeeded = true, isHasty = false;

  bool IsNeeded() const override { return isNeeded; }
  void OnBannerTurnOn() override {
    if (!isHasty) return;
    // The flag has to fall before the group is asked to update, or it would find this banner still
    // needed.
    isNeeded = false;
    OnNeedBannerGroupUpdate();
  }

 private:
  BOOST_DESCRIBE_CLASS(Offer, (FreeEventBannerBase), (isNeeded, isHasty), (), ())
};

using FreeEventBannerGroupTest = PlayerTest;

TEST_F(FreeEventBannerGroupTest, ShowsTheFirstOfferThatStands) {
  engine::Register<FreeEventBannerGroup>("FreeEventBannerGroup");
  engine::Register<Offer>("Offer");
  TemplateFolder templates;
  templates.Write("Group", R"({
    "class": { "FreeEventBannerGroup": { "subBanners": ["Spin", "Coins"] } },
    "Spin": { "class": { "Offer": { "isHasty": true } } }, "Coins": { "class": "Offer" }
  })");
  const Ref<SceneObject> group = engine::Templates::Make("Group");
  const auto shown = [&] {
    std::string names;
    for (const Ref<Offer>& offer : group->GetBelow<Offer>()) names += offer->Object().name;
    return names;
  };
  group->Get<BannerBase>()->OnLobbyEnter();
  EXPECT_EQ(shown(), "") << "offers wait for the server's clock";
  HearTime(engine::Date(2026, 8, 15, 12));
  group->Get<BannerBase>()->ForceRefresh();
  // The withdrawal came inside ForceRefresh, yet the hasty banner still shows; the group moves on
  // in a later frame.
  EXPECT_EQ(shown(), "Spin");
  Run(0.1);
  EXPECT_EQ(shown(), "Coins") << "the first withdrew while it was being shown";
}

}  // namespace
