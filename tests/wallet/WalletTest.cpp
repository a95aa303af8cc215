/*
 * Follows the wallet through gains, uses, refunds and restarts, and checks the catalogue that
 * fills it. The wallet is stored in the preferences, enciphered and with a copy, so many tests
 * change what is stored and then start a new World to see what is read back. A new player's
 * numbers are the measure throughout: 300 coins, 3 hammers and 5 lives. The catalogue tests hold
 * products, rewards and prices against each other.
 */
#include "wallet/Wallet.h"

#include <gtest/gtest.h>

#include <filesystem>

#include "engine/core/World.h"
#include "engine/data/Files.h"
#include "engine/data/Preferences.h"
#include "engine/data/Secrets.h"
#include "tests/analytics/EventLog.h"
#include "tests/engine/data/TemporaryFolder.h"
#include "wallet/AmountText.h"
#include "wallet/Items.h"
#include "wallet/MercanScriptable.h"

namespace {

using engine::Preferences;
using Changes = std::vector<std::pair<std::string, int>>;

// One run of the program follows the other on the same device.
class WalletTest : public testing::Test {
 protected:
  WalletTest() {
    engine::Files::SetFolder(folder.Path());
    Preferences::Open();
  }
  // The old world is gone before the new one starts, while folder and preferences stay, as they
  // would on a device.
  void Restart() {
    world.reset();
    world.emplace();
  }
  // Puts directories where the id and its copy were, so that they can neither be read nor written
  // anew. The files wait under another name for FindDeviceId.
  void LoseDeviceId() {
    for (const std::string id : {"device-id", "device-id.copy"}) {
      std::filesystem::rename(folder / id, folder / ("hidden " + id));
      std::filesystem::create_directory(folder / id);
    }
    Restart();
  }
  void FindDeviceId() {
    for (const std::string id : {"device-id", "device-id.copy"}) {
      // Takes away the empty directory first, since the file needs its name back.
      std::filesystem::remove(folder / id);
      std::filesystem::rename(folder / ("hidden " + id), folder / id);
    }
    Restart();
  }
  // Sets the count rather than adding to it, and leaves other items as they are.
  static void Own(const std::string& id, int count) {
    Wallet::LoadFromJson(fmt::format(R"(["{}",{}])", id, count), true);
  }
  static int Coins() { return Wallet::GetItemCount(Item::Coins); }
  static int Hammers() { return Wallet::GetItemCount(Item::Hammer); }

  // Declared before the world, so the folder outlives it and is still there while the world ends.
  const TemporaryFolder folder;
  std::optional<engine::World> world{std::in_place};
};

TEST_F(WalletTest, CountsWhatComesAndGoes) {
  Changes heard;
  Wallet::itemChangedCallback().Add([&](const InventoryItem& item, int by) { heard.emplace_back(item.id, by); });

  Wallet::Gain(Item::Hammer, 2);
  EXPECT_EQ(Hammers(), 5);
  Wallet::Gain(Item::Hammer, -2);
  EXPECT_EQ(Hammers(), 5) << "nobody takes through the back door";
  // Asking for more than there is succeeds and empties the item. Listeners hear the 7 asked for,
  // not the 5 taken.
  EXPECT_TRUE(Wallet::Use(Item::Hammer, 7));
  EXPECT_EQ(Hammers(), 0) << "only what is there can be taken";
  EXPECT_FALSE(Wallet::Use(Item::Hammer, 1));
  EXPECT_FALSE(Wallet::Use("unheard of", 1));
  EXPECT_EQ(heard, (Changes{{Item::Hammer, 2}, {Item::Hammer, -7}}));

  // 300 and this gain would pass the mark for endless, so the count stops one below it.
  Wallet::Gain(Item::Coins, InventoryItem::unlimited - 5);
  EXPECT_EQ(Coins(), InventoryItem::unlimited - 1) << "one more would be endless";
}

TEST_F(WalletTest, KeepsWhatIsEndless) {
  // Both numbers mean endless. Plain sums would turn -1 into 2 and make the item finite.
  for (const int endless : {InventoryItem::unlimited, -1}) {
    Own(Item::Lives, endless);
    Wallet::Gain(Item::Lives, 3);
    EXPECT_TRUE(Wallet::Use(Item::Lives, 1));
    EXPECT_EQ(Wallet::GetItemCount(Item::Lives), endless);
  }
}

TEST_F(WalletTest, GivesAndTakesBackWhatAProductBrings) {
  const ShopItem product{.id = "season", .rewards = {{Item::Coins, 400}, {Item::Lives, -1}, {Item::NoAds, 1}}};
  Wallet::Gain(product, "iap");
  EXPECT_EQ(Coins(), 700);
  EXPECT_TRUE(Wallet::Get(Item::Lives)->IsInfinite());
  EXPECT_TRUE(Wallet::hasNonConsumable());

  Wallet::Use(Item::Coins, 500);
  Wallet::Refund(product);
  // 700 less 500 leaves 200; the refund of 400 stops at 0 instead of going into debt.
  EXPECT_EQ(Coins(), 0);
  EXPECT_EQ(Wallet::GetItemCount(Item::Lives), 5) << "as for a new player";
  EXPECT_FALSE(Wallet::hasNonConsumable());
}

TEST_F(WalletTest, TellsWhyThingsChanged) {
  EventLog log;
  // The events since the last question, by their names.
  const auto events = [&] {
    std::string names;
    // The name is the first word of a line; Take also empties the log for the next question.
    for (const std::string& line : log.Take()) names += line.substr(0, line.find(' ')) + " ";
    return names;
  };
  const ShopItem product{.id = "pack", .rewards = {{Item::Coins, 100}}};
  // The place decides the event. A recovered product counts as bought but a recovered single item
  // as earned, and what is restored is not told at all.
  for (const auto& [where, gain, gainOfProduct] : std::vector<std::array<std::string, 3>>{
           {"iap", "Mercan_Buy ", "Mercan_Buy "},
           {"recovery", "Mercan_Earn ", "Mercan_Buy "},
           {"restore", "", ""},
           {"Star Reward", "Mercan_Earn ", "Mercan_Earn "},
       }) {
    Wallet::Gain(Item::Coins, 1, where);
    EXPECT_EQ(events(), gain) << where;
    Wallet::Gain(product, where);
    EXPECT_EQ(events(), gainOfProduct) << where;
  }
  Wallet::Use(Item::Coins, 1, "restore_expired");
  EXPECT_EQ(events(), "");
  Wallet::Use(Item::Coins, 1, "Continue");
  EXPECT_EQ(events(), "Mercan_Use ");
}

TEST_F(WalletTest, OutlivesTheProgramUnreadForOthers) {
  Wallet::Gain(Item::Coins, 1000);
  const std::string stored = Preferences::GetText("wallet_inventory");
  EXPECT_EQ(stored.find(Item::Coins), std::string::npos) << "players do not write their own coins";
  Restart();
  // The 300 of a new player and the 1000 gained.
  EXPECT_EQ(Coins(), 1300);

  const std::string older = engine::Secrets::Encipher(R"(["lumicoin",77])");
  // Wallets stored as plain text or as a single enciphered entry must still open. The copy is
  // deleted in each round, because a restart writes it again.
  for (const std::string& readable : {std::string(R"( ["lumicoin",77])"), older}) {
    Preferences::Delete("wallet_inventory.copy");  // there was none then
    Preferences::SetText("wallet_inventory", readable);
    Restart();
    EXPECT_EQ(Coins(), 77) << readable;
  }
}

TEST_F(WalletTest, OutlivesAWrongByteAndALostEntry) {
  Own(Item::Coins, 900);
  const std::string whole = Preferences::GetText("wallet_inventory");
  for (std::size_t i = 0; i < whole.size(); ++i) {
    std::string changed = whole;
    // Whatever stood there, the new byte differs from it. The copy is left alone and has to supply
    // the 900.
    changed[i] = changed[i] == 'A' ? 'B' : 'A';
    Preferences::SetText("wallet_inventory", changed);
    Restart();
    ASSERT_EQ(Coins(), 900) << i;
  }
  // The second round relies on the first: the main entry, deleted there, must be back before the
  // copy goes.
  for (const char* lost : {"wallet_inventory", "wallet_inventory.copy"}) {
    Preferences::Delete(lost);
    Restart();
    EXPECT_EQ(Coins(), 900) << "each is written anew as soon as it is missed";
  }
}

TEST_F(WalletTest, LeavesOutWhatIsNoItemWithItsCount) {
  int loaded = 0;
  Wallet::loadingDoneCallback().Add([&] { ++loaded; });
  // The count of heart is too large for an int, so the 5 lives stay. The first item has no count
  // behind it and is skipped, the second takes the 7, and the loose 8 is passed over. The star at
  // the end has no count either.
  Wallet::LoadFromJson(R"(["heart",99999999999,"item_col","item_row",7,8,"unheard of",9,"lumicoin",1200,"star"])",
                       false);
  EXPECT_EQ(Wallet::GetItemCount(Item::Lives), 5);
  EXPECT_EQ(Wallet::GetItemCount(Item::Barrel), 3);
  EXPECT_EQ(Wallet::GetItemCount(Item::CarrotCar), 7);
  EXPECT_FALSE(Wallet::Get("unheard of"));
  EXPECT_EQ(Coins(), 1200);
  EXPECT_EQ(loaded, 1);
}

// Each run's wallet comes back with the key that it was enciphered with, and nobody loses by it.
TEST_F(WalletTest, ComesBackWithTheDevicesId) {
  Own(Item::Coins, 900);
  Own(Item::Hammer, 1);
  LoseDeviceId();
  EXPECT_EQ(Coins(), 300) << "a new player's";
  Own(Item::Coins, 350);
  Own(Item::Hammer, 4);
  // Even without a stored id the next run can read this wallet.
  Restart();
  EXPECT_EQ(Coins(), 350);

  FindDeviceId();
  // Both wallets are merged item by item, and the larger count wins: 900 over 350 coins, 4 over 1
  // hammers. They are not added up.
  EXPECT_EQ(Coins(), 900);
  EXPECT_EQ(Hammers(), 4);
  Wallet::Use(Item::Coins, 850);
  Restart();
  // Merging again would lift the 50 back to an older, larger count.
  EXPECT_EQ(Coins(), 50) << "what came back once is not given again";
}

TEST(Catalogue, SellsWhatCanBeOwned) {
  engine::World world;
  MercanScriptable& catalogue = MercanScriptable::Instance();
  for (const ShopItem& product : catalogue.shopItems) {
    // The addresses are compared: had two products one productId, the lookup would return the
    // first for both.
    EXPECT_EQ(catalogue.GetShopItemByProductID(product.productId), &product) << "the store knows two by that name";
    for (const auto& [id, count] : product.rewards) EXPECT_TRUE(catalogue.GetInventoryItemByID(id)) << id;
  }
}

// Some offers bear a badge: "x4", "x3", "best value".
TEST(Catalogue, GivesWhatTheBadgesPromise) {
  engine::World world;
  MercanScriptable& catalogue = MercanScriptable::Instance();
  // What a dollar brings.
  const auto worth = [&](const char* id) {
    const ShopItem& product = *catalogue.GetShopItemByID(id);
    float sum = 0;
    for (const auto& [item, count] : product.rewards)
      sum += catalogue.GetInventoryItemByID(item)->unitPrice * static_cast<float>(count);
    return sum / std::stof(product.price);
  };
  EXPECT_GE(worth("beginner"), 4);
  EXPECT_GE(worth("newweekend"), 3);
  EXPECT_GE(worth("niceweekend"), 3);
  for (const char* other : {"lumi", "advanced", "expert", "proficient", "master"})
    EXPECT_GT(worth("newchampion"), worth(other)) << other;
}

TEST(Catalogue, ShowsThePriceThatTheStoreNamedLast) {
  engine::World world;
  Preferences::Open();
  const ShopItem& product = *MercanScriptable::Instance().GetShopItemByID("beginner");
  EXPECT_EQ(product.GetPriceString(), "$ 1.99");
  product.SetServerPrice("SEK 25");
  EXPECT_EQ(product.GetPriceString(), "SEK 25");
  // A blank price from the store counts as none, so the catalogue's own comes back.
  product.SetServerPrice("  ");
  EXPECT_EQ(product.GetPriceString(), "$ 1.99");
}

TEST(Catalogue, SellsNothingTwiceThatLasts) {
  // A fresh folder, so that nothing bought elsewhere counts as owned.
  const TemporaryFolder folder;
  engine::Files::SetFolder(folder.Path());
  Preferences::Open();
  engine::World world;
  const ShopItem& noAds = *MercanScriptable::Instance().GetShopItemByID("newadfree");
  const ShopItem& coins = *MercanScriptable::Instance().GetShopItemByID("lumicoin100");
  for (const ShopItem* product : {&noAds, &coins}) {
    EXPECT_TRUE(product->IsSellable());
    Wallet::Gain(*product, "iap");
  }
  EXPECT_FALSE(noAds.IsSellable());
  EXPECT_TRUE(coins.IsSellable());
}

TEST(AmountText, WritesMinutesAsAPersonWould) {
  // Parts that are zero are left out: 1440 minutes are one day, and 1500 are a day and 60 minutes,
  // written as 1h.
  for (const auto& [minutes, text] : {std::pair(90, "1h 30m"), {1440, "1D"}, {1500, "1D 1h"}, {59, "59m"}})
    EXPECT_EQ(DurationText(minutes), text);
}

}  // namespace
