#pragma once

#include "foundation/Room.h"

// Makes the classes known that templates name.
void RegisterRooms();
// What all rooms have for this moment, such as &Room::levels. A step that fails takes no other along.
void Begin(Room::Steps Room::* moment);
