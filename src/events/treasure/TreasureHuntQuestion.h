#pragma once

#include <string>

// The treasure map. Its boxes let their goods fly home by themselves.
struct TreasureHuntQuestion {
  const char* screen = "FindingTreasurePopup";
  std::string referrer = "mainSceneBanner";  // or "eventSceneBanner", "mainSceneAutoPopup"
};
