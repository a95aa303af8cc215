/*
 * Sets up the state that tests of the player share: a temporary folder for files, a world whose
 * clock moves only when it is stepped, a player root and the timers. Tests derive from it, move
 * time with Run and change the player with Win and Own.
 */
#pragma once

#include <gtest/gtest.h>

#include "engine/data/Files.h"
#include "engine/data/Preferences.h"
#include "engine/net/Http.h"
#include "player/Root.h"
#include "player/TimerDatasource.h"
#include "tests/HearTime.h"
#include "tests/engine/data/TemporaryFolder.h"
#include "time/ServerTime.h"
#include "wallet/Wallet.h"

// A player with a new wallet, on a Saturday at noon. There are no screens.
class PlayerTest : public testing::Test {
 protected:
  // The folder is set before Preferences open, so they open in the temporary one. The clock gets
  // its date before the root and the timers are made.
  PlayerTest() {
    engine::Files::SetFolder(folder.Path());
    engine::Preferences::Open();
    world.clock.SetUtc(engine::Date(2026, 8, 15, 12).ToUtc().ticks);
    Root::SetStaticInstance(std::make_unique<Data::Root>(Data::LevelIndex(200)));
    TimerManager::Instance().Initialize(std::make_shared<TimerDatasource>());
  }
  // Reachability outlives the fixture, so a test that set it must not leave it to the next one.
  ~PlayerTest() override { engine::SetReachability({}); }

  void Run(double seconds) {
    // A part of a frame becomes a whole one: Run(0.12) makes three steps, 0.15 seconds.
    for (double time = 0; time < seconds; time += 0.05) world.Step(0.05);
  }
  void HearTime(engine::Date local) { ::HearTime(world, local); }
  void Win(int levels) {
    for (int i = 0; i < levels; ++i) Root::Data().levelData[static_cast<std::size_t>(i)].record().isClear = true;
  }
  // Makes it so many, whatever it was.
  static void Own(const std::string& id, int count) {
    // The id goes into the JSON unescaped, so it must hold no quotes or backslashes.
    Wallet::LoadFromJson("[\"" + id + "\"," + std::to_string(count) + "]", true);
  }
  static int Count(const std::string& id) { return Wallet::GetItemCount(id); }
  static Data::UserRecord& User() { return Root::Data().userdata.record(); }

  const TemporaryFolder folder;
  World world;
};
