#include "wallet/Wallet.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <memory>

#include "engine/core/World.h"
#include "engine/data/Files.h"
#include "engine/data/Preferences.h"
#include "tests/engine/data/TemporaryFolder.h"

using engine::Preferences;

class WalletTest : public testing::Test {
 protected:
  WalletTest() { Begin(folder); }
  ~WalletTest() override {
    Preferences::Open();
    engine::Files::SetFolder(".");
  }
  // The program on a device whose files lie there.
  void Begin(const TemporaryFolder& device) {
    world.reset();
    engine::Files::SetFolder(device.Path());
    Preferences::Open(device / "preferences.db");
    world = std::make_unique<engine::World>();
  }
  void Frame() { world->Step(0.1); }

  const TemporaryFolder folder;
  std::unique_ptr<engine::World> world;
};

TEST_F(WalletTest, CountsWhatComesAndGoes) {
  Preferences::SetText("wallet_inventory", R"(["bomb",2,"light",2147483647,"shade",-1])");
  std::vector<int> heard;
  const int listener = Wallet::itemChangedCallback.Add([&](const std::string&, int by) { heard.push_back(by); });

  Wallet::Gain("bomb", 3);
  EXPECT_EQ(Wallet::GetItemCount("bomb"), 5);
  EXPECT_TRUE(Wallet::Use("bomb", 7));
  EXPECT_EQ(Wallet::GetItemCount("bomb"), 0) << "only what is there can be taken";
  EXPECT_FALSE(Wallet::Use("bomb", 1));
  EXPECT_FALSE(Wallet::Use("unheard of", 1));
  for (const char* endless : {"light", "shade"}) {
    const int count = Wallet::GetItemCount(endless);
    EXPECT_TRUE(Wallet::Use(endless, 1));
    EXPECT_EQ(Wallet::GetItemCount(endless), count);
  }
  EXPECT_EQ(heard, (std::vector{3, -7}));
  Wallet::itemChangedCallback.Remove(listener);
}

TEST_F(WalletTest, OutlivesTheProgram) {
  Wallet::Gain("lumicoin", 1000);
  Frame();
  EXPECT_EQ(Preferences::GetText("wallet_inventory").find("lumicoin"), std::string::npos)
      << "players do not write their own coins";
  Begin(folder);
  EXPECT_EQ(Wallet::GetItemCount("lumicoin"), 1300);
}

TEST_F(WalletTest, SetsAsideWhatItCannotRead) {
  Wallet::Gain("lumicoin", 1000);
  Frame();
  const std::string stored = Preferences::GetText("wallet_inventory");
  const TemporaryFolder device;
  std::filesystem::copy_file(folder / "preferences.db", device / "preferences.db");
  std::filesystem::copy_file(folder / "preferences.db-wal", device / "preferences.db-wal");
  device.Write("secret.key", "half a key");
  Begin(device);
  EXPECT_EQ(Wallet::GetItemCount("lumicoin"), 300) << "a new player's";
  Wallet::Gain("lumicoin", 50);
  Frame();
  Begin(device);
  EXPECT_EQ(Wallet::GetItemCount("lumicoin"), 350);
  EXPECT_EQ(Preferences::GetText("wallet_inventory.unreadable-1"), stored);

  const std::string bad = R"(["bomb",2,"coin",99999999999,"star",7])";
  Preferences::SetText("wallet_inventory", bad);
  Frame();
  Begin(device);
  EXPECT_EQ(Wallet::GetItemCount("bomb"), 2);
  EXPECT_EQ(Wallet::GetItemCount("star"), 7) << "one bad count costs no other";
  EXPECT_EQ(Preferences::GetText("wallet_inventory.unreadable-2"), bad);
}
