/*
 * Gives event tests a ready player and the two managers they drive. The folder, the preferences
 * and the player's data are in place before the timers and the account start.
 */
#pragma once

#include "account/VantorHelper.h"
#include "engine/data/Files.h"
#include "engine/data/Preferences.h"
#include "events/shop/service/EventShopManager.h"
#include "events/treasure/service/TreasureHuntManager.h"
#include "player/Root.h"
#include "player/TimerDatasource.h"
#include "tests/town/TownGame.h"

// A player with an account, who has won the 35 levels that the events ask for.
class EventsGame : public TownGame {
 protected:
  EventsGame() {
    engine::Files::SetFolder(settings.Path());
    engine::Preferences::Open();
    Root::SetStaticInstance(std::make_unique<Data::Root>(Data::LevelIndex(50)));
    for (std::size_t i = 0; i < 35; ++i) Root::Data().levelData[i].record().isClear = true;
    TimerManager::Instance().Initialize(std::make_shared<TimerDatasource>());
    VantorHelper::Init();
  }

  // Member initialisers run before the constructor's body, so both managers are fetched before the
  // folder, the preferences and the player are set.
  EventShopManager& shop = EventShopManager::Instance();
  TreasureHuntManager& hunt = TreasureHuntManager::Instance();
};
