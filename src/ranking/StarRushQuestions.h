#pragma once

#include <string>

// Asks for the name that other players see.
struct InputNameQuestion {
  const char* screen = "InputNamePopup";
  std::string mode = "Create";
  bool hasCloseButton = true;
};

// Invites to the star rush, or shows how it stands.
struct StarRushNoticeQuestion {
  const char* screen = "StarRushNotiPopup";
};
struct StarRushBoardQuestion {
  const char* screen = "StarRushBoardPopup";
};
