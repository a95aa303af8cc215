/*
 * Works out the length of the path from a planned number or the data set, and cuts it into
 * episodes and gardens.
 */
#include "player/PlannerBuild.h"

#include <algorithm>

#include "foundation/Host.h"
#include "player/Root.h"

namespace {

struct Planned {
  int levels = 0;
};

}  // namespace

int PlannerBuild::LastLevelNumber() { return LastLevelNumber(Root::Data()); }

int PlannerBuild::LastLevelNumber(const Data::Root& root) {
  const int planned = World::Current().Own<Planned>().levels, all = static_cast<int>(root.levelData.size());
  const int end = planned > 0 ? planned : root.pathEnd;
  // With 100 levels in the data set, a plan of 250 gives 100 and a plan of 60 gives 60. Without a
  // plan and with a pathEnd of 0, all 100 count.
  return end < 1 ? all : std::min(end, all);
}

void PlannerBuild::SetOriginLastLevelNumber(int number) { World::Current().Own<Planned>().levels = number; }

std::vector<std::string> PlannerBuild::PackageNames() {
  std::vector<std::string> names;
  // A begun episode counts: 45 levels give three names, for the levels from 0, 20 and 40.
  for (int level = 0; level < LastLevelNumber(); level += levelsPerEpisode)
    names.push_back("Episode " + std::to_string(names.size() + 1));
  return names;
}

std::string PlannerBuild::InGarden(const std::string& drawing, int level) {
  constexpr int gardens = 10;
  // Level 19 is still garden 1 and keeps the plain name, level 20 gets "_2", and from level 180 on
  // the garden stays 10.
  const int garden = std::min(level / levelsPerEpisode + 1, gardens);
  return garden == 1 ? drawing : drawing + "_" + std::to_string(garden);
}
