#include "tools/town/Guest.h"

#include <fmt/format.h>

#include <stdexcept>

#include "engine/data/Files.h"
#include "engine/data/Preferences.h"
#include "foundation/Host.h"
#include "player/DataSetLoader.h"
#include "player/Root.h"
#include "puzzle/level/LevelGameDataLoader.h"

namespace town {

// Each won with all its stars.
static void WinLevels(Data::Root& root, int count) {
  const int last = static_cast<int>(root.levelData.size());
  if (count > last) throw std::invalid_argument(fmt::format("there are only {} levels to win", last));
  for (int stage = 0; stage < std::min(count + 1, last); ++stage) {
    Data::LevelRecordData& entry = root.levelData[static_cast<std::size_t>(stage)];
    Data::LevelRecord& record = entry.record();
    record.locked = false;
    if (stage < count) {
      record.isClear = true;
      record.isShowTutorial = false;
      record.starCount = 3;
      record.bestScore = Data::LevelGameDataLoader::LoadLevelGameData(stage)->starCondition.back();
    }
    entry.SaveContext();
  }
}

void MakeGuest(const std::string& folder, int wonLevels) {
  {
    const World world;
    engine::Files::SetFolder(folder);
    engine::Preferences::Open(folder + "/preferences.db");
    DataSetLoader::Load();
    WinLevels(Root::Data(), wonLevels);
    // Whoever has played has agreed to the terms. Which version he came with, the game knows better.
    if (wonLevels > 0) engine::Preferences::SetText("TOS_Agreed", "yes");
    engine::Preferences::Delete("InstallVersion");
  }
  engine::Preferences::Open();  // leaves the file to the game
}

}  // namespace town
