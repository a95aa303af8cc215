#pragma once

#include "foundation/SettingsAsset.h"
#include "puzzle/control/TapRating.h"

// How the automatic player plays: with which weights, which levels, and how fast. Comes with the game; developers
// change it, keep it in a file and read it back.
struct HeuristicScriptable {
  static constexpr std::string_view assetPath = "HeuristicSetting";

  int type = 0;                     // the weights that all levels are played with ...
  bool isCurrentTypePlay = false;   // ... or each with those that it names itself
  bool isCurrentLevelPlay = false;  // the present level, whatever is asked for
  int firstLevel = 1, lastLevel = 100;
  float timeScale = 1;
  std::vector<HeuristicChoice> heuristicChoice;

  static HeuristicScriptable& Instance();
  // Throws when a level names weights that there are not.
  HeuristicChoice WeightsFor(int hueristicType) const;

  // Both ways it is the shared settings that are meant. A missing file changes nothing. False when the file could not
  // be written, or not be read.
  bool SaveData() const;
  bool LoadData();

  BOOST_DESCRIBE_CLASS(HeuristicScriptable, (),
                       (type, isCurrentTypePlay, isCurrentLevelPlay, firstLevel, lastLevel, timeScale, heuristicChoice),
                       (), ())
};
