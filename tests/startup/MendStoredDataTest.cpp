/*
 * Damages the stored preferences on purpose and checks what the next start makes of them. Start
 * opens the file, builds a fresh world and player data and runs the mending; End lets go of them
 * so that a test can rewrite the file. The first test expects everything back wherever the damage
 * lies, the second expects a loss to be noted when it cannot be undone.
 */
#include "startup/MendStoredData.h"

#include <gtest/gtest.h>

#include <fstream>

#include "account/VantorState.h"
#include "album/CollectionManager.h"
#include "cloudcopy/AgreedCopy.h"
#include "engine/data/Files.h"
#include "engine/data/KeptPreferences.h"
#include "engine/data/Preferences.h"
#include "foundation/TSNLogger.h"
#include "player/RestoredProgress.h"
#include "player/Root.h"
#include "tests/engine/data/TemporaryFolder.h"
#include "wallet/Items.h"
#include "wallet/Wallet.h"

using engine::Preferences;

namespace {

class MendStoredDataTest : public testing::Test {
 protected:
  MendStoredDataTest() { engine::Files::SetFolder(folder.Path()); }
  // A test may have called End already; doing it twice does no harm, as resetting an empty pointer
  // does nothing.
  ~MendStoredDataTest() override { End(); }

  void Start() {
    Preferences::Open(file);
    world = std::make_unique<World>();
    Root::SetPostfix("MASTER");
    Root::SetStaticInstance(std::make_unique<Data::Root>(Data::LevelIndex(100)));
    MendStoredData();
  }
  void End() {
    world.reset();
    Preferences::Open();
  }
  void ExpectAllOfIt() {
    EXPECT_EQ(VantorHelper::UserId(), "guest");
    EXPECT_EQ(Wallet::GetItemCount(Item::Coins), 1234);
    EXPECT_EQ(Root::Data().LastClearLevelIndex(), 59);
    EXPECT_EQ(CollectionManager::Instance().At(0).currentPieceCount, 7);
    EXPECT_TRUE(Preferences::Has("GrantedPurchase.7"));
  }

  const TemporaryFolder folder;
  const std::string file = folder / "preferences.db";
  std::unique_ptr<World> world;
};

TEST_F(MendStoredDataTest, NoBadPageAndNoWrongByteCostsAGuestHisGame) {
  Start();
  vantor::VantorState::Current().SetInfo({"guest", "secret", ""});
  // Gaining the difference brings the balance to exactly 1234, whatever a new player starts with.
  Wallet::Gain(Item::Coins, 1234 - Wallet::GetItemCount(Item::Coins));
  ProcessOfferPack(60);
  CollectionManager::Instance().CheckUnlockedCollection();
  CollectionManager::Instance().AddCollectionPiece(0, 7);
  Preferences::SetInt("GrantedPurchase.7", 1);
  Preferences::Save();
  engine::KeptPreferences::Renew();
  End();
  std::stringstream sound;
  sound << std::ifstream(file, std::ios::binary).rdbuf();

  int told = 0;
  // The listener holds a reference to a local variable, so it has to be removed before the test
  // returns.
  const int listener = TSNLogger::OnCritical.Add([&told](const std::vector<std::string>&) { ++told; });
  constexpr std::size_t page = 4096;
  const auto start = [&](std::size_t place, std::size_t size) {
    SCOPED_TRACE(std::to_string(size) + " bytes at " + std::to_string(place));
    std::string damaged = sound.str();
    // A page is filled with zeros, while a single byte has just its lowest bit flipped, 0x61 to
    // 0x60 for example.
    for (std::size_t i = place; i < place + size; ++i) damaged[i] = size > 1 ? '\0' : static_cast<char>(damaged[i] ^ 1);
    std::ofstream(file, std::ios::binary) << damaged;
    told = 0;
    Start();
    ExpectAllOfIt();
    // One flipped bit may go unnoticed, but a lost page must be reported, and only once.
    EXPECT_LE(told, 1);
    if (size > 1) {
      EXPECT_EQ(told, 1);
    }
    End();
    told = 0;
    // The second start reads what the first one has mended, so it has nothing to report.
    Start();
    ExpectAllOfIt();
    EXPECT_EQ(told, 0) << "it was heard before";
    End();
  };
  const std::size_t size = sound.str().size();
  // Every page is wiped in turn, each time from the undamaged bytes. The file's length must be a
  // multiple of the page size, or the last round would write past the end.
  for (std::size_t place = 0; place < size; place += page) start(place, page);
  // Single bytes are tried about 25 times, spread evenly over the file.
  for (std::size_t place = 50; place < size; place += size / 25) start(place, 1);
  TSNLogger::OnCritical.Remove(listener);
}

// Also where no copy of the store is there yet: the account would take the lost coins for spent ones.
TEST_F(MendStoredDataTest, WhatTheAccountAgreedOnGoesWithTheDamage) {
  Start();
  vantor::CopyNotes::Current().agreed.account = "guest";
  vantor::CopyNotes::Current().Keep();
  Wallet::Gain(Item::Coins, 1234);
  Preferences::Save();
  End();
  std::stringstream stored;
  stored << std::ifstream(file, std::ios::binary).rdbuf();
  std::string damaged = stored.str();
  const std::string wallet = "wallet_inventory";
  // Wherever the name occurs, one bit is flipped 32 bytes after its start, which is 16 bytes
  // behind its end, so the name itself stays readable.
  for (std::size_t at = damaged.find(wallet); at != damaged.npos; at = damaged.find(wallet, at + 1))
    damaged[at + 2 * wallet.size()] ^= 1;
  std::ofstream(file, std::ios::binary) << damaged;
  Start();
  EXPECT_TRUE(Preferences::Has("DUPLANE_AGREED_COPY"));
  EXPECT_LT(Wallet::GetItemCount(Item::Coins), 1234);
  EXPECT_TRUE(vantor::CopyNotes::Current().isLost);
}

}  // namespace
