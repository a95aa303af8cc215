#include "wallet/Wallet.h"

#include <gtest/gtest.h>

#include "engine/core/World.h"
#include "engine/data/Files.h"
#include "engine/data/Preferences.h"
#include "tests/engine/data/TemporaryFolder.h"

TEST(Wallet, CountsWhatComesAndGoes) {
  engine::World world;
  engine::Preferences::Open();
  engine::Preferences::SetText("wallet_inventory", R"(["bomb",2,"light",2147483647,"shade",-1])");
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

TEST(Wallet, OutlivesTheProgram) {
  const TemporaryFolder folder;
  engine::Files::SetFolder(folder.Path());
  engine::Preferences::Open();
  {
    engine::World world;
    Wallet::Gain("lumicoin", 1000);
  }
  const std::string stored = engine::Preferences::GetText("wallet_inventory");
  EXPECT_EQ(stored.find("lumicoin"), std::string::npos) << "players do not write their own coins";
  {
    engine::World world;
    EXPECT_EQ(Wallet::GetItemCount("lumicoin"), 1300);
  }
  engine::Preferences::SetText("wallet_inventory", "x" + stored);
  engine::World world;
  EXPECT_EQ(Wallet::GetItemCount("lumicoin"), 300) << "a new player's";
}
