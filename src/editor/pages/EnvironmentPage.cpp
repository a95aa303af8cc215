/*
 * Fills the forms of the page for all levels and carries out its buttons. Some forms work on
 * shared settings such as ZadiVarerConstant, others on members of the page, and those with a
 * getter and a setter pass each edit through code that can check or convert it. Edits stay in
 * memory until a save button writes them, except that an empty list of data sets or sounds is
 * given a first entry and saved when its section opens. Follow reloads the unlock levels when
 * another data set is opened.
 */
#include "editor/pages/EnvironmentPage.h"

#include <fmt/format.h>

#include "config/Translated.h"
#include "editor/LogConsole.h"
#include "editor/OpenLevel.h"
#include "editor/SoundSelector.h"
#include "engine/core/Log.h"
#include "engine/data/Files.h"
#include "engine/data/Resources.h"
#include "engine/device/Alerts.h"
#include "foundation/TSNLogger.h"
#include "platform/NativeInterface.h"
#include "puzzle/level/LevelText.h"
#include "puzzle/level/ZadiVarerConstant.h"

namespace {

void Tell(const std::string& message) {
  engine::Alerts::Current().Show(
      {.title = Translated("Notice"), .message = Translated(message), .yes = Translated("OK")});
}
constexpr const char* notSaved = "This was not saved properly.";

// Several forms show the same Typed, each a part of it. The row added here hides the fields that
// the given rows do not name.
Form::Table Only(Form::Table rows) {
  rows.push_back({"*", {.hidden = true}});
  return rows;
}

// Rows with a path ending in "*" hide what is not listed: of the timings, the four named here are
// shown. Rows with empty braces keep the form's defaults.
Form::Table ConstantRows() {
  return {
      {"*", {.hidden = true}},
      {"timing", {.label = "Timing", .isOpen = true}},
      {"timing.boosterFirstDelay", {}},
      {"timing.boosterGap", {}},
      {"timing.clearPreDelay", {}},
      {"timing.composedNormalMatchDuration", {}},
      {"timing.*", {.hidden = true}},
      {"size", {.label = "Size", .isOpen = true}},
      {"size.blockSize", {.label = "block"}},
      {"size.layerSize", {.label = "layer"}},
      {"score", {.label = "Score", .isOpen = true}},
      {"score.normalBlock", {}},
      {"score.water", {}},
      {"score.*", {.hidden = true}},
      {"generalValues", {.label = "General", .isOpen = true}},
      {"generalValues.missionRootPivot", {.label = "pivot.x"}},
      {"generalValues.blockGravityScaleNormal", {.label = "gravityScale.normal"}},
      {"generalValues.blockLimitTimeNormal", {.label = "limitTime.normal"}},
      {"generalValues.blockGravityScaleInWater", {.label = "gravityScale.water"}},
      {"generalValues.blockLimitTimeInWater", {.label = "limitTime.water"}},
  };
}

// The two name fields exclude each other: a ZD_SOUND entry shows zdSoundName, a RUNTIME entry the
// file name.
Form::Table SoundRows() {
  const auto isOf = [](AdjType type) { return Form::Is("adjType", static_cast<int>(type)); };
  return {
      {"soundPairList", {.label = "alias", .entry = "<< alias {} >>", .isOpen = true}},
      {"soundPairList.alias", {}},
      {"soundPairList.adjustmentList", {.label = "sounds", .entry = "{}", .longest = 99, .isOpen = true}},
      {"soundPairList.adjustmentList.check", {}},
      {"soundPairList.adjustmentList.adjType", {.label = "type", .names = NamesOf<AdjType>()}},
      {"soundPairList.adjustmentList.zdSoundName", {.label = "soundName", .when = isOf(AdjType::ZD_SOUND)}},
      {"soundPairList.adjustmentList.runtimeSoundNameWithExtension",
       {.label = "fileName", .when = isOf(AdjType::RUNTIME)}},
  };
}

// An example of each kind. selected stays 0, so the game's sound plays until the other one is
// checked. The delay and speed of the first have no effect, since only its name is passed on when
// it plays.
SerializedSoundInfo TestAlias() {
  return {.alias = "testAlias",
          .adjustmentList = {{.adjType = AdjType::ZD_SOUND, .zdSoundName = "all_collect", .delay = 0.1f, .speed = 1},
                             {.adjType = AdjType::RUNTIME,
                              .runtimeSoundNameWithExtension = "test_sound.wav",
                              .delay = 0.3f,
                              .speed = 1.5f}}};
}

}  // namespace

void EnvironmentPage::Started() {
  OpenLevel::Current().changed.Add(Ref(this), &EnvironmentPage::Follow);
  // The event tells only of later changes, so the first load is done by hand, before the form
  // below shows the unlock levels.
  Follow();
  version_ = ProjectVersion::Read().value_or(ProjectVersion());

  // Edits go through TakeDataSets, which may refuse them; the getter then still returns the list
  // as it was.
  dataSets->Show<DataSetDistribution>([]() -> const DataSetDistribution& { return DataSetDistribution::Instance(); },
                                      [this](DataSetDistribution changed) { TakeDataSets(std::move(changed)); },
                                      {{"probList", {.label = "DataSet", .entry = "DataSet {}", .isOpen = true}},
                                       {"probList.dataSet", {.label = "DataSet Name"}},
                                       {"probList.prob", {.label = "Prob", .bounds = {0, 100}}}});
  unlockLevels->Show(unlockLevels_);
  version->Show(version_, {{"bundleVersion", {}}, {"versionCode", {.bounds = {0, INT32_MAX}}}});
  transfer->Show(typed_, Only({{"transferDataset", {.label = "Transfer to"}}}));
  constants->Show(ZadiVarerConstant::Instance(), ConstantRows());
  sounds->Show<CheckedSounds>([this]() -> const CheckedSounds& { return sounds_; },
                              [this](const CheckedSounds& changed) {
                                auto& aliases = SoundSelector::Instance().soundPairList;
                                aliases = changed.After(aliases);
                                // The checks are set anew from the indices, so each alias that has
                                // sounds ends with exactly one. If 0 was playing and 2 is checked
                                // as well, selected becomes 2 and the check at 0 disappears.
                                sounds_ = CheckedSounds::Of(aliases);
                              },
                              SoundRows());
  alias->Show(typed_, Only({{"alias", {}}}));
  stars->Show(typed_,
              Only({{"autoCountStartIndex", {.label = "Start Index"}}, {"autoCountEndIndex", {.label = "End Index"}}}));
  console->Show<Typed>([this]() -> const Typed& { return typed_; },
                       [this](Typed changed) {
                         typed_ = std::move(changed);
                         // The console learns of the switch only through this setter; assigning
                         // typed_ elsewhere would not reach it.
                         LogConsole::Current()->opensAtErrors = typed_.showLogConsole;
                       },
                       Only({{"showLogConsole", {.label = "Error Console"}}}));
}

void EnvironmentPage::Follow() {
  const OpenLevel& open = OpenLevel::Current();
  // Every change of the open level may call this, but the file is read only when the data set is a
  // different one. Unsaved unlock levels therefore survive a move between levels of one set, and
  // are dropped with a change of set.
  if (std::exchange(dataSet_, open.DataSet()) == open.DataSet()) return;
  // Emptied first, so that a file that cannot be read does not leave the values of the previous
  // data set on the page.
  unlockLevels_ = {};
  try {
    unlockLevels_ = open.Folder().ReadUnlockLevels();
  } catch (const std::exception& error) {
    engine::Log::Error(fmt::format("{}/itemUnlockLevel.json: {}", open.Folder().Path(), error.what()));
  }
}

// ---- who plays which data set ----

void EnvironmentPage::OnOpenDataSets() {
  if (!DataSetDistribution::Instance().probList.empty()) return;
  // A single set with the whole 100, so the sum that OnSaveDataSets looks for is right from the
  // start.
  TakeDataSets({{{"MASTER", 100}}});
  DataSetDistribution::Instance().Save();
}

// Takes a copy, because empty names are filled in. All names are looked at before the shared list
// is replaced, so one that cannot name a file refuses the whole edit.
void EnvironmentPage::TakeDataSets(DataSetDistribution changed) {
  for (auto& pair : changed.probList) {
    if (pair.dataSet.empty()) pair.dataSet = "DataSetName";  // a new one
    if (!engine::Files::IsPathPart(pair.dataSet)) return Tell(fmt::format("'{}' cannot name a file", pair.dataSet));
  }
  // There is nothing to save in an empty list, so its button goes away with the last entry.
  saveDataSets->SetActive(!changed.probList.empty());
  DataSetDistribution::Instance() = std::move(changed);
}

void EnvironmentPage::OnSaveDataSets() {
  const DataSetDistribution& sets = DataSetDistribution::Instance();
  int sum = 0;
  for (const auto& pair : sets.probList) sum += pair.prob;
  // This is a note in the log and does not stop the save: 60 and 30 are written although they make
  // 90.
  if (sum != 100) TSNLogger::Log("sum of prob != 100");
  Tell(sets.Save() ? "The data sets are saved" : notSaved);
}

// ---- all levels ----

void EnvironmentPage::OnSaveUnlockLevels() try {
  // Goes to the folder of the data set that is open now, the one for which Follow loaded these
  // values.
  OpenLevel::Current().Folder().WriteUnlockLevels(unlockLevels_);
  Tell("Saved");
} catch (const std::exception& error) {
  Tell(fmt::format("{}\n{}", notSaved, error.what()));
}

void EnvironmentPage::OnSetVersion() {
  Tell(version_.Write() ? fmt::format("{} - {},{}", Translated("The version is changed"), version_.bundleVersion,
                                      version_.versionCode)
                        : "The version could not be changed");
}

// As far as both data sets have levels.
void EnvironmentPage::OnTransfer() try {
  const std::string& assets = engine::Resources::Folder();
  const LevelFolder from = OpenLevel::Current().Folder(), to = LevelFolder::Of(assets, typed_.transferDataset);
  // With 120 levels here and 80 there, stages 0 to 79 are handled and the rest are left alone.
  const int count = std::min(from.Count(), to.Count());
  for (int stage = 0; stage < count; ++stage) {
    const std::string before = to.Read(stage);
    Data::LevelGameData level = ReadLevelText(before);
    // Only the tutorial is taken over; the other values remain those of the target's own level.
    // Stages are written one by one, so an exception leaves the earlier ones already changed.
    level.tutorial = ReadLevelText(from.Read(stage)).tutorial;
    to.Write(stage, WriteLevelText(level, before));
  }
  if (count == 0) return Tell(fmt::format("{}\n{} has no levels", notSaved, to.Path()));
  // Comes after the loop, so that the game's files are made from levels that all have their new
  // tutorials.
  MakeGameFiles(assets, typed_.transferDataset);
  Tell("Done");
} catch (const std::exception& error) {
  Tell(fmt::format("{}\n{}", notSaved, error.what()));
}

// ---- how the puzzle is tuned and sounds ----

void EnvironmentPage::OnSaveConstants() {
  if (!ZadiVarerConstant::Instance().Save()) Tell(notSaved);
}

void EnvironmentPage::OnOpenSounds() {
  auto& aliases = SoundSelector::Instance().soundPairList;
  if (aliases.empty()) {
    aliases = {TestAlias()};
    OnSaveSounds();
  }
  // The form reads sounds_, not the shared list, and sounds_ is empty until this has run.
  sounds_ = CheckedSounds::Of(aliases);
  // A name typed earlier is kept. front() is valid because an empty list has just been given its
  // test alias.
  if (typed_.alias.empty()) typed_.alias = aliases.front().alias;
}

void EnvironmentPage::OnSaveSounds() {
  if (!SoundSelector::Instance().Save()) Tell(notSaved);
}

// Plays from the list in memory, so edits can be heard before they are saved.
void EnvironmentPage::OnPlaySound() { SoundSelector::Play(typed_.alias); }

// ---- what is planned ----

void EnvironmentPage::OnAuthors() { Tell("This is not built here yet. The other editor has it: please ask."); }
void EnvironmentPage::OnCountAllStars() { Tell("Planned, but other things come first."); }

void EnvironmentPage::OnOpenProject() { NativeInterface::OpenURL("file://" + engine::Resources::Folder() + "/.."); }
