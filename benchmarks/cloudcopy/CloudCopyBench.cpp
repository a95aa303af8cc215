/*
 * Times both directions of the cloud copy for a far advanced player: gathering game and wallet as
 * text, and writing such texts back into the client. Player sets up the folder, the preferences
 * and the root before the converters are used.
 */
#include "album/CollectionManager.h"
#include "benchmarks/Bench.h"
#include "cloudcopy/UserGameData.h"
#include "cloudcopy/UserWalletData.h"
#include "engine/data/Files.h"
#include "engine/data/Preferences.h"
#include "engine/data/ScratchFolder.h"
#include "player/RestoredProgress.h"
#include "player/Root.h"

namespace {

// Somebody who has won 200 levels and met all friends.
struct Player {
  Player() {
    engine::Files::SetFolder(folder.Path());
    engine::Preferences::Open(folder.Path() + "/preferences.db");
    Root::SetStaticInstance(std::make_unique<Data::Root>(Data::LevelIndex(200)));
    ProcessOfferPack(200);
    CollectionManager::Instance().CheckUnlockedCollection();
    world.Step(0.1);
  }
  // Runs before the members are destroyed, so the preferences have left the file in the scratch
  // folder before that folder goes.
  ~Player() { engine::Preferences::Open(); }

  const engine::ScratchFolder folder;
  World world;
  UserGameDataConverter game;
  UserWalletDataConverter wallet;
};

void GatheringAnUpload(benchmark::State& state) {
  Player player;
  for (auto _ : state) {
    benchmark::DoNotOptimize(player.game.LoadFromClient());
    benchmark::DoNotOptimize(player.wallet.LoadFromClient());
  }
  AtMost(state, 0.1);
}
BENCHMARK(GatheringAnUpload)->Unit(benchmark::kMillisecond);

// With the save at the frame's end.
void TakingOverAnAccountsGame(benchmark::State& state) {
  Player player;
  const std::string wallet = player.wallet.LoadFromClient();
  UserGameData game = UserGameData::Of(player.game.LoadFromClient());
  for (auto _ : state) {
    // Makes each round's game differ from the last: "323" becomes "232", then "323" again. The
    // wallet's text stays the same.
    for (char& stars : game.starList) stars = stars == '3' ? '2' : '3';
    player.game.SaveToClient(game.Text());
    player.wallet.SaveToClient(wallet);
    player.world.Step(0.1);
  }
  AtMost(state, 2);
}
BENCHMARK(TakingOverAnAccountsGame)->Unit(benchmark::kMillisecond);

}  // namespace
