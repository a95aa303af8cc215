/*
 * One list of types drives both halves of the live events: making their template classes known and
 * creating the event objects. An event added to the list gets both, provided it has a static
 * RegisterClasses() and can be made without arguments.
 */
#include "startup/Events.h"

#include <boost/mp11.hpp>

#include "events/battle/TeamBattle.h"
#include "events/chest/TeamChest.h"
#include "events/league/ChampionsLeague.h"
#include "events/rush/StarRush.h"
#include "events/shop/EventShop.h"
#include "events/stars/StarChest.h"
#include "events/streak/WinningStreakEvent.h"
#include "events/treasure/TreasureHunt.h"
#include "events/weekday/WeekdayMission.h"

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
  // Each type travels inside std::type_identity, so walking the list creates no event.
  boost::mp11::mp_for_each<boost::mp11::mp_transform<std::type_identity, Events>>(
      []<class T>(std::type_identity<T>) { T::RegisterClasses(); });
}

// Appends in list order without clearing first, so a second call would add all events again.
void StartEvents() {
  boost::mp11::mp_for_each<boost::mp11::mp_transform<std::type_identity, Events>>(
      []<class T>(std::type_identity<T>) { LiveEvent::All().push_back(std::make_unique<T>()); });
}
