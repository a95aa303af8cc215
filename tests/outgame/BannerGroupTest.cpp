/*
 * Follows a banner group from entering the lobby to the end of a timed offer. The group goes
 * through its subBanners in order and shows the first that IsNeeded, and the countdown inside the
 * offer raises OnTimeOver when it runs out, upon which the next banner takes its place. The scene
 * comes from templates written by the test, so the classes must be registered before Make.
 */
#include "outgame/BannerGroup.h"

#include "engine/draw/Text.h"
#include "outgame/CountdownText.h"
#include "tests/TemplateFolder.h"
#include "tests/rewards/PlayerTest.h"

namespace {

// An offer for two seconds.
class Offer : public SubBannerBase {
 public:
  bool IsNeeded() const override { return TimeLeft()->ticks > 0; }
  std::optional<engine::TimeSpan> TimeLeft() const override { return end - engine::Date::Now(); }
  // Fixed when the object is made, so the two seconds run from Templates::Make and not from
  // entering the lobby.
  engine::Date end = engine::Date::Now().AddSeconds(2);

 private:
  BOOST_DESCRIBE_CLASS(Offer, (SubBannerBase), (), (), ())
};
// One that stays.
class Gift : public SubBannerBase {
 public:
  bool IsNeeded() const override { return true; }

 private:
  BOOST_DESCRIBE_CLASS(Gift, (SubBannerBase), (), (), ())
};

using BannerGroupTest = PlayerTest;

TEST_F(BannerGroupTest, ShowsTheFirstOfferThatStandsUntilItEnds) {
  engine::Register<BannerGroup>("BannerGroup");
  engine::Register<Offer>("Offer");
  engine::Register<Gift>("Gift");
  engine::Register<CountdownText>("CountdownText");
  TemplateFolder templates;
  templates.Write("kit/look", R"({ "texts": { "body": { "size": 32 } } })");
  templates.Write("Group", R"({
    "class": { "BannerGroup": { "subBanners": ["Offer", "Gift"] } }, "each": { "active": false },
    "Offer": { "class": { "Offer": { "timeLeft": "Left" } },
      "Left": { "text": "", "class": { "CountdownText": { "text": ".", "ended": "OnTimeOver" } } } }, "Gift": { "class": { "Gift": { "timeLeft": null } } }
  })");
  const Ref<SceneObject> group = engine::Templates::Make("Group");
  // Joins the names of all banners found, so two showing at once would read "OfferGift".
  const auto shown = [&] {
    std::string names;
    for (const Ref<SubBannerBase>& offer : group->GetBelow<SubBannerBase>()) names += offer->Object().name;
    return names;
  };
  group->Get<BannerBase>()->OnLobbyEnter();
  EXPECT_EQ(shown(), "Offer");
  EXPECT_EQ(group->GetBelow<engine::Text>().front()->GetText(), "00:00:02");
  Run(1);
  EXPECT_EQ(shown(), "Offer");
  // Three seconds have now passed, one more than the offer had.
  Run(2);
  EXPECT_EQ(shown(), "Gift");
}

}  // namespace
