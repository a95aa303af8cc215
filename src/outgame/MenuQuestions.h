#pragma once

// What can be opened from between the levels, besides the settings.

struct EpisodeQuestion {
  const char* screen = "EpisodePopup";
};

struct LeaderboardQuestion {
  const char* screen = "LeaderboardPopup";
};

// The mailbox of lives. Whether the player wants to join a team.
struct LivesQuestion {
  using Answer = bool;
  const char* screen = "LivesPopup";
};
