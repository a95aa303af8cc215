/*
 * Opens the offer popups and checks what they show, when they sell and what a purchase brings.
 * OffersTest has no store behind it, so buying fails there and the offer has to survive that.
 * BoughtOffersTest adds a test store and follows the money to the wallet, also when it arrives
 * late. What single products do beyond handing out goods is run directly through their effects.
 */
#include "engine/net/Http.h"
#include "engine/services/Services.h"
#include "engine/services/StandIns.h"
#include "outgame/StoreQuestions.h"
#include "piggybank/PiggyBankEventSystem.h"
#include "store/OfferQuestions.h"
#include "store/StoreItem.h"
#include "store/StoreRewardIcon.h"
#include "store/purchase/ProductEffects.h"
#include "store/purchase/StoreStart.h"
#include "tests/SceneTest.h"
#include "time/ServerTime.h"
#include "time/TimerTypeImpl.h"
#include "ui/screens/Question.h"
#include "wallet/Items.h"
#include "wallet/MercanScriptable.h"
#include "wallet/Wallet.h"

namespace {

using engine::Preferences;

// What the popups sell that look alike.
const std::map<const char*, const char*> bundles{
    {"BeginnerPopup", "beginner"},         {"WeekendPopup", "newweekend"}, {"NiceWeekendBundlePopup", "niceweekend"},
    {"VezaveBundlePopup", "vezave"},       {"DazBundlePopup", "daz"},      {"VictoriousPackagePopup", "newvictorious"},
    {"HardLevelPackagePopup", "hardlevel"}};

class OffersTest : public SceneTest {
 protected:
  OffersTest() : SceneTest("OutgameV2") {}

  void Open(const OfferQuestion& question) {
    // The answer stays empty until the popup closes, which is how the tests tell an open offer
    // from a declined one.
    Ask(question, [this](const std::vector<RewardAnimationData>& goods) { answer = goods; });
    Run(1.5);
  }
  void Press(const std::string& name) {
    Click(name);
    Run(1);
  }
  std::string Price() {
    // The price is the text directly below the buy button of the top popup; without one the result
    // is empty.
    for (const Ref<engine::Text>& text : Stack().GetUIBase(Top())->Object().GetBelow<engine::Text>())
      if (text->Object().Parent()->name == "BtnBuy") return text->GetText();
    return {};
  }
  // This is the live record, so a test that writes to it changes the running game.
  static Data::UserRecord& User() { return Root::Data().userdata.record(); }

  std::optional<std::vector<RewardAnimationData>> answer;
};

TEST_F(OffersTest, TheResultTellsWhatBecameOfTheMoney) {
  const std::vector<std::pair<PurchaseOutput, std::string>> titles{
      {{.ok = true}, "Success!"},
      {{.reason = Reason::NetworkNotReachable}, "Purchase Failed"},
      {{.reason = Reason::ExistingPurchasePending}, "Payment Pending"},
      {{.reason = Reason::UserCancelled}, "Purchase Canceled"}};
  for (const auto& [output, title] : titles) {
    Ask(StoreCompleteQuestion{.output = output});
    Run(1);
    EXPECT_EQ(Words("Title"), title);
    Press("Ok");
  }
}

TEST_F(OffersTest, EveryBundleShowsItsPriceAndStaysOpenUntilItIsBoughtOrDeclined) {
  // The map orders its keys by address and not by text, so nothing here may depend on which popup
  // comes first.
  for (const auto& [screen, product] : bundles) {
    answer.reset();
    Open({.screen = screen});
    ASSERT_EQ(Top(), screen);
    EXPECT_EQ(Price(), MercanScriptable::Instance().GetShopItemByID(product)->GetPriceString());
    Press("BtnBuy");  // there is no store
    ASSERT_EQ(Top(), "StoreCompletePopup") << screen;
    Press("Ok");
    // A failed purchase leads back to the offer, and only BtnNo closes it, with an empty list of
    // goods.
    ASSERT_EQ(Top(), screen);
    Press("BtnNo");
    ASSERT_TRUE(answer) << screen;
    EXPECT_TRUE(answer->empty());
  }
}

TEST_F(OffersTest, EpisodeMasterIsSoldWhileItsTimeRuns) {
  User().episodeMasterPackageLastEpisode = 3;
  Open({.screen = "EpisodeMasterPackagePopup"});
  EXPECT_EQ(Words("Title"), "Master of Episode3");
  EXPECT_EQ(Words("Time"), "00:00:00");
  // Without a running timer the button does nothing, so the offer is still on top.
  Press("BtnBuy");
  EXPECT_EQ(Top(), "EpisodeMasterPackagePopup");
  // The timer counts in minutes: 180 are three hours, which read 02:59:5x a moment later.
  TimerManager::Instance().AddTimer(TimerTypeImpl::EpisodeMasterPackage_Remain, 180);
  Run(1);
  EXPECT_TRUE(Words("Time").starts_with("02:59:5")) << Words("Time");
  Press("BtnBuy");
  EXPECT_EQ(Top(), "StoreCompletePopup");
}

TEST_F(OffersTest, WhoDeclinesHelpForAHardLevelHasAQuarterOfAnHourOfPeace) {
  Open({.screen = "HardLevelPackagePopup"});
  Press("BtnNo");
  const TimerType& pause = TimerTypeImpl::HardLevelPackage_Block;
  const double left = (TimerManager::Instance().GetEndTime(pause) - ServerTime::Now()).TotalMinutes();
  // The tolerance of 0.1 minutes, 6 s, covers the time that passes after the button is pressed.
  EXPECT_NEAR(left, 15, 0.1);
}

TEST_F(OffersTest, ThePiggyBankIntroducesItselfThenFillsThenSells) {
  struct Showing {
    int coins;
    std::string button, words;
  };
  const auto shown = [&](const std::string& name) {
    // A popup holds several buttons and shows one of them, so being found is not enough; the
    // button must be active as well.
    for (const auto& button : Stack().GetUIBase(Top())->Object().GetBelow<engine::Button>())
      if (button->Object().name == name && button->Object().IsActive()) return true;
    return false;
  };
  // The order matters. The first showing introduces the bank even with 700 coins, and only the
  // later ones go by the amount: 649 is too early, 650 can be bought and 1200 is full.
  for (const auto& [coins, button, words] :
       {Showing{700, "BtnOK", "Great job"}, Showing{649, "BtnTooEarly", "Clear levels"},
        Showing{650, "BtnBuy", "Great job"}, Showing{1200, "BtnBuy", "The Piggy bank is full"}}) {
    User().piggyBankCoin = coins;
    Open({.screen = "PiggyBankPopup"});
    for (const std::string name : {"BtnOK", "BtnTooEarly", "BtnBuy"}) EXPECT_EQ(shown(name), name == button) << coins;
    EXPECT_TRUE(Words("Description").starts_with(words)) << Words("Description");
    Stack().OnEventBackKey();
    Run(1);
  }
  // The introduction is noted in the record, so it does not come again.
  EXPECT_TRUE(User().isPiggyBankRewardStep2);
}

// The store waits for the network.
struct Offline {
  Offline() { engine::SetReachability(engine::Reachability::None); }
  ~Offline() { engine::SetReachability({}); }
};
// Bases are built in the order they are listed, so the network is off before the scene starts. The
// constructor fills the store first and then lets the network come back. On the way out Offline
// goes last and resets the reachability.
class BoughtOffersTest : Offline, public OffersTest {
 protected:
  BoughtOffersTest() {
    FillTestStore();
    engine::SetReachability(engine::Reachability::Local);
    Run(2);
  }
  ~BoughtOffersTest() override { engine::Services::Reset(); }
};

TEST_F(BoughtOffersTest, EveryOneBringsWhatItShowsOnce) {
  // EpisodeMaster is sold only while this timer runs.
  TimerManager::Instance().AddTimer(TimerTypeImpl::EpisodeMasterPackage_Remain, 180);
  std::map<const char*, const char*> offers = bundles;
  offers.insert({{"EpisodeMasterPackagePopup", "episodemaster"}, {"AdFreePopup", "newadfree"}});
  for (const auto& [screen, product] : offers) {
    const Goods& goods = MercanScriptable::Instance().GetShopItemByID(product)->rewards;
    // Only the first of the goods is compared with the wallet; the others are covered by the size
    // of the answer.
    const auto& [id, count] = goods.front();
    const int before = Wallet::GetItemCount(id);
    answer.reset();
    Open({.screen = screen});
    Press("BtnBuy");
    ASSERT_EQ(Words("Title"), "Success!") << screen;
    Press("Ok");
    ASSERT_TRUE(answer) << screen;
    // The offer without ads is left out here, as its answer need not list all its goods.
    if (product != std::string_view("newadfree")) EXPECT_EQ(answer->size(), goods.size()) << screen;
    EXPECT_EQ(Wallet::GetItemCount(id), before + count) << screen;
  }
}

TEST_F(OffersTest, TheThanksCanShowAllThatIsSold) {
  for (const ShopItem& product : MercanScriptable::Instance().shopItems)
    for (const auto& [id, count] : product.rewards)
      EXPECT_TRUE(id == Item::Coins || id == Item::NoAds || StoreRewardIcon::CanShow(id)) << product.id << ": " << id;
}

// "Only one chance!": the money arrives while the store is still open.
TEST_F(BoughtOffersTest, WhatIsSoldOnceIsNotPaidTwice) {
  dynamic_cast<engine::StoreStandIn&>(*engine::Services::Current().store).manner =
      engine::StoreStandIn::Manner::PaysLater;
  Ask(StoreQuestion{});
  Run(1);
  const auto pressFirstRow = [&] {
    // The rows are searched anew at each press, since the first row changes once the beginner's
    // offer is gone.
    world.FindFirst<StoreItem>()->Object().GetBelow<engine::Button>().front()->TakeClick();
    Run(1);
  };
  for (int press = 0; press < 2; ++press) {
    pressFirstRow();
    ASSERT_EQ(Words("Title"), "Payment Pending");
    Press("Ok");
    // The second press finds the payment still pending and must not enter another purchase in the
    // book.
    EXPECT_EQ(engine::StoreStandIn::Book().size(), 1u);
  }
  // The late payment gets 21 s to arrive; the flag checked next proves that it did.
  Run(21);
  ASSERT_EQ(Preferences::GetText("buyBeginner"), "true");
  pressFirstRow();
  // The last entry in the book must now belong to another product; npos means that the name does
  // not occur in it.
  EXPECT_EQ(engine::StoreStandIn::Book().back().storeId.find("beginner"), std::string::npos) << "another row is first";
}

TEST_F(OffersTest, ProductsDoTheirOwnPartOnceTheyArePaid) {
  User().piggyBankCoin = 800;
  Preferences::SetText("VictoriousPopupOpenUId", "1790000000000");
  TimerManager::Instance().AddTimer(TimerTypeImpl::EpisodeMasterPackage_Remain, 180);
  const ProductEffects& effects = ProductEffects::Current();
  // The bank pays out what it holds, here 800, and is empty afterwards.
  EXPECT_EQ(effects.Run("piggybank"), (Goods{{Item::Coins, 800}}));
  EXPECT_EQ(PiggyBankEventSystem::GetCurrentPiggyBankCoin(), 0);
  for (const char* product : {"beginner", "episodemaster", "newvictorious"}) effects.Run(product);
  EXPECT_EQ(Preferences::GetText("buyBeginner"), "true");
  // The purchase keeps the id under which the popup was opened, so it has to be stored before the
  // effects run.
  EXPECT_EQ(Preferences::GetText("BuyVictoriousBundle"), "1790000000000");
  // Buying the package ends its remaining time, so it is no longer on sale.
  EXPECT_FALSE(TimerManager::Instance().IsRunning(TimerTypeImpl::EpisodeMasterPackage_Remain));
}

}  // namespace
