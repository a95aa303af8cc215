#pragma once

#include <array>

// What a room adds to the start of the game, told by its Room.cpp. startup/Rooms.cpp names all rooms.
struct Room {
  using Step = void (*)();
  using Steps = std::array<Step, 2>;

  Step classes = nullptr;  // make themselves known to the templates
  Steps beforeLogin{};     // before the first scene, and before the account logs in
  Steps records{};         // the player's records are read: put them in order
  Steps levels{};          // from now on won levels count
  Steps player{};          // whatever else needs his records
  Steps afterLogin{};      // the game that counts is here
};
