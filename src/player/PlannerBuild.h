#pragma once

#include <string>
#include <vector>

namespace Data {
struct Root;
}

// How many levels form the path, and its episodes. Those behind its end belong to the champions league.
class PlannerBuild {
 public:
  static constexpr int levelsPerEpisode = 20;

  // As many as were asked for, but no more than the data set has. A number below 1 leaves it to the data set.
  static int LastLevelNumber();
  static int LastLevelNumber(const Data::Root& root);
  static void SetOriginLastLevelNumber(int number);

  // "Episode 1" and so on, as far as the levels go.
  static std::vector<std::string> PackageNames();
  // Each episode is a garden under a sky of its own: the drawing of that name for a level, counted from 0.
  static std::string InGarden(const std::string& drawing, int level);
};
