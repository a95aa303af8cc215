#pragma once

#include <functional>

// Covers the lobby while it changes into that of the champions league, or back.
struct LeagueTransitionQuestion {
  const char* screen = "ChampionsLeagueLobbyTransitionOverlay";
  std::function<void()> change;  // while all is covered
};
