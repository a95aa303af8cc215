#pragma once

// Invites to the star rush. Whether the player has joined it.
struct StarRushNoticeQuestion {
  using Answer = bool;
  const char* screen = "StarRushNotiPopup";
};
