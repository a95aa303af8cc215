/*
 * Rewrites the game's table of screens so that the given names open an empty overlay, and reopens
 * the resources with a second folder that holds this table, until the object is destroyed.
 */
#pragma once

#include <initializer_list>
#include <string>

#include "engine/data/Resources.h"
#include "tests/engine/data/TemporaryFolder.h"

// Lets the game have these screens. They show nothing, and close with no answer.
class StandInScreens {
 public:
  explicit StandInScreens(std::initializer_list<std::string> names) {
    std::string table = engine::Resources::Load<engine::TextAsset>("GameDatas/sceneUIDatas")->text;
    for (const std::string& name : names) {
      // The game's own entry is renamed, not removed: 11 characters lead up to the name, so
      // "WeekendPopup" becomes "OwnWeekendPopup".
      if (const auto own = table.find("\"uiName\": \"" + name + "\""); own != std::string::npos)
        table.insert(own + 11, "Own");
      table.insert(table.find('[', table.find("\"uis\"")) + 1,
                   R"({ "uiName": ")" + name + R"(", "type": "Popup", "assetName": "TouchBlockOverlay" },)");
    }
    folder_.Write("GameDatas/sceneUIDatas.json", table);
    engine::Resources::Open(engine::Resources::Folder(), folder_.Path());
  }
  ~StandInScreens() { engine::Resources::Open(engine::Resources::Folder()); }

 private:
  const TemporaryFolder folder_;
};
