/*
 * Holds one shared set of settings in the current World and moves it to and from a JSON file.
 * Instance prefers the loaded asset and falls back to an object with default values.
 */
#include "puzzle/control/HeuristicScriptable.h"

#include "foundation/TSNLogger.h"

HeuristicScriptable& HeuristicScriptable::Instance() {
  struct Shared {
    engine::Asset<HeuristicScriptable> asset = engine::Resources::Load<HeuristicScriptable>(assetPath);
    HeuristicScriptable builtIn;
  };
  Shared& shared = World::Current().Own<Shared>();
  return shared.asset ? *shared.asset : shared.builtIn;
}

HeuristicChoice HeuristicScriptable::WeightsFor(int hueristicType) const {
  if (heuristicChoice.empty()) return {};
  // With isCurrentTypePlay set, `type` picks the weights for every level, otherwise the argument
  // does. A negative index becomes huge in the cast, so at() throws for it too.
  return heuristicChoice.at(static_cast<std::size_t>(isCurrentTypePlay ? type : hueristicType));
}

static std::string SettingsFile() { return engine::Resources::Folder() + "/Data/ClearInfo/heuristicSettion.txt"; }

bool HeuristicScriptable::SaveData() const try {
  engine::Files::Write(SettingsFile(), engine::ToJsonText(Instance()));
  TSNLogger::Log("SaveSetting : " + SettingsFile());
  return true;
}
FAILS_WITH(false)

bool HeuristicScriptable::LoadData() try {
  const auto text = engine::Files::Read(SettingsFile());
  if (!text) return true;
  engine::ReadJsonText(*text, Instance());
  TSNLogger::Log("LoadSetting : " + SettingsFile());
  return true;
}
FAILS_WITH(false)
