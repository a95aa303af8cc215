/*
 * Holds the list of rooms and walks it, once to register template classes and once for each moment
 * of the start. Both walks follow the order of `all`, and a room that has nothing for the occasion
 * is passed over.
 */
#include "startup/Rooms.h"

#include "startup/Events.h"
#include "utilities/UniversalUtility.h"

namespace rooms {

// The rooms are defined elsewhere; `extern` is needed because a const at namespace scope is
// otherwise private to its file. Declaring a room here is not enough: it takes part only once it
// also stands in `all`.
extern const Room lives, piggybank, eventsWeekday, eventsShop, eventsTreasure, album, eventsStreak, ranking, store,
    team, eventsChest, eventsBattle, lobby, cloudcopy, presents, reminders, session, eventsRush, eventsLeague,
    storePurchase, account, uiWidgets, uiScreens, uiCovers, consent, puzzleViews, puzzleControl, rewards, outgame,
    calendar, rating, albumScreens, piggybankScreens, accountScreens, teamScreens, playPopups, play, playEpisodes;
// StartEvents belongs to the player moment, which StartDirector begins after the records and
// levels of all rooms.
static const Room events{.classes = RegisterEvents, .player = {StartEvents}};

// In the order in which they begin: `levels` decides which find comes first when a level is won.
static const std::array all{&lives, &piggybank, &eventsWeekday, &eventsShop, &eventsTreasure, &album, &eventsStreak,
                            &ranking, &events, &store, &team, &eventsChest, &eventsBattle, &lobby, &cloudcopy,
                            &presents, &reminders, &session, &eventsRush, &eventsLeague, &storePurchase, &account,
                            // These have nothing but templates.
                            &uiWidgets, &uiScreens, &uiCovers, &consent, &puzzleViews, &puzzleControl, &rewards,
                            &outgame, &calendar, &rating, &albumScreens, &piggybankScreens, &accountScreens,
                            &teamScreens, &playPopups, &play, &playEpisodes};

}  // namespace rooms

void RegisterRooms() {
  for (const Room* room : rooms::all)
    if (room->classes) room->classes();
}

void Begin(Room::Steps Room::* moment) {
  // The member pointer picks the list: &Room::levels runs the level steps of one room after the
  // other.
  for (const Room* room : rooms::all)
    for (const Room::Step step : room->*moment)
      if (step) UniversalUtility::InvokeSafely(step);
}
