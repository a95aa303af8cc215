#pragma once

// Messages from the studio's center, and those that are pushed, become letters. The center also says what a player's
// game shows to those who test it. It is asked at each start and return; the server keeps its messages, and the game
// those that were pushed, for nobody sends them twice.
namespace MessageCenter {

void Start();

}  // namespace MessageCenter
