#pragma once

#include <string>
#include <vector>

// How many levels there are to play, and the episodes that they form.
class PlannerBuild {
 public:
  static constexpr int levelsPerEpisode = 20;

  // As many as were asked for, but no more than the data set has. A number below 1 asks for all.
  static int LastLevelNumber();
  static void SetOriginLastLevelNumber(int number);

  // "Episode 1" and so on, as far as the levels go.
  static std::vector<std::string> PackageNames();
  // Each episode is a garden under a sky of its own: the drawing of that name for a level, counted from 0.
  static std::string InGarden(const std::string& drawing, int level);
};
