#include "startup/Events.h"

#include <boost/mp11.hpp>

#include "events/EventShop.h"
#include "events/TreasureHunt.h"
#include "events/team/screens/TeamBattle.h"
#include "events/team/screens/TeamChest.h"
#include "play/popups/WinningStreakEvent.h"
#include "ranking/ChampionsLeague.h"
#include "ranking/StarRush.h"
#include "rewards/screens/StarChest.h"
#include "rewards/screens/WeekdayMission.h"

// All live events, in the order in which they stand on their page.
using Events = boost::mp11::mp_list<  //
    WeekdayMission,                   //
    EventShop,                        //
    TreasureHunt,                     //
    StarRush,                         //
    ChampionsLeague,                  //
    TeamChest,                        //
    TeamBattle,                       //
    StarChest,                        //
    WinningStreakEvent>;

void RegisterEvents() {
  boost::mp11::mp_for_each<boost::mp11::mp_transform<std::type_identity, Events>>(
      []<class T>(std::type_identity<T>) { T::RegisterClasses(); });
}

void StartEvents() {
  boost::mp11::mp_for_each<boost::mp11::mp_transform<std::type_identity, Events>>(
      []<class T>(std::type_identity<T>) { LiveEvent::All().push_back(std::make_unique<T>()); });
}
