#pragma once

#include "account/AccountStart.h"
#include "account/VantorHelper.h"
#include "config/Configuration.h"
#include "engine/net/Http.h"
#include "tests/LobbyTest.h"
#include "tools/town/Town.h"

// The lobby of somebody who has won levels, each with all its stars, in a town. It is Saturday noon.
class TownLobby : public LobbyTest {
 protected:
  explicit TownLobby(int levelsWon) {
    town.SetTime(noon);
    world.clock.SetUtc(noon.ticks);
    town.WriteSettings(folder.Path() + "/settings");
    engine::Resources::Open("assets", folder.Path() + "/settings");
    Configuration::LoadOrCreate();
    engine::SetReachability(engine::Reachability::Local);
    engine::Preferences::SetText("userName", "Ann");
    for (int stage = 0; stage < levelsWon; ++stage) Record(stage) = {.starCount = 3, .isClear = true};
    VantorHelper::Init();
    AccountStart::End();
    OpenAfter(levelsWon);
    Pass(1.5);
  }
  ~TownLobby() override {
    engine::SetReachability({});
    engine::Resources::Open("assets");
  }

  // For both.
  void Pass(double seconds) {
    for (double time = 0; time < seconds; time += 0.1) town.Step(0.1), world.Step(0.1);
  }

  const engine::Date noon{2026, 8, 15, 12};
  town::Town town;
};
