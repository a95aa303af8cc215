/*
 * Shows the shared settings of the automatic player in one form and lets two buttons save and load
 * them. The form works on the shared instance itself, so there is no copy to hand back before
 * saving. The limits of the sliders are functions, because the number of levels and of settings
 * can change while the page is open.
 */
#include "editor/pages/HeuristicPage.h"

#include "config/Translated.h"
#include "editor/OpenLevel.h"
#include "engine/device/Alerts.h"
#include "puzzle/level/BoardNames.h"

void HeuristicPage::Started() {
  HeuristicScriptable& shared = HeuristicScriptable::Instance();
  const auto levels = [] { return FormBounds{1, static_cast<double>(OpenLevel::Current().Count())}; };
  const auto sets = [&shared] {
    // The type is an index: four settings give 0 to 3. The size becomes a double before 1 is taken
    // off, so an empty list gives -1, raised to 0, and not a huge unsigned number.
    return FormBounds{0, std::max(static_cast<double>(shared.heuristicChoice.size()) - 1, 0.)};
  };
  const auto speeds = [] { return FormBounds{1, 15}; };
  settings->Show(
      shared,
      {
          {"isCurrentTypePlay", {.label = "IsCurrentTypePlay"}},
          {"type", {.label = "PlayType", .slider = sets}},
          {"isCurrentLevelPlay", {.label = "IsCurrentLevelPlay"}},
          {"firstLevel", {.label = "LevelInfo first", .slider = levels}},
          {"lastLevel", {.label = "LevelInfo last", .slider = levels}},
          {"timeScale", {.label = "Speed", .slider = speeds}},
          {"heuristicChoice", {.label = "Setting Length", .entry = "<< Type {} >>", .longest = 99}},
          {"heuristicChoice.crushNormalMul", {.label = "CrushNormalMul"}},
          {"heuristicChoice.crushItemMul", {.label = "CrushItemMul"}},
          {"heuristicChoice.createItemMul", {.label = "CreateItemMul"}},
          {"heuristicChoice.missionMul", {.label = "MissionMul"}},
          {"heuristicChoice.heuristicSpecialTypes", {.label = "SpecailTypeCount", .entry = "{}", .longest = 99}},
          {"heuristicChoice.heuristicSpecialTypes.item", {.label = "Item", .names = NamesOf<BlockItem>()}},
          {"heuristicChoice.heuristicSpecialTypes.rate", {.label = "MissionMul"}},
      });
}

static void TellFailure(const char* message) {
  engine::Alerts::Current().Show(
      {.title = Translated("Notice"), .message = Translated(message), .yes = Translated("OK")});
}

// Only a failure is told; after a success the page stays silent, here and in OnLoad.
void HeuristicPage::OnSave() {
  if (!HeuristicScriptable::Instance().SaveData()) TellFailure("This was not saved properly.");
}

void HeuristicPage::OnLoad() {
  if (!HeuristicScriptable::Instance().LoadData()) TellFailure("heuristicSettion.txt cannot be read");
}
