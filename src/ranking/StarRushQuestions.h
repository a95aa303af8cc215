#pragma once

// Invites to the star rush, or shows how it stands.
struct StarRushNoticeQuestion {
  const char* screen = "StarRushNotiPopup";
};
struct StarRushBoardQuestion {
  const char* screen = "StarRushBoardPopup";
};
