#pragma once

#include <boost/describe.hpp>
#include <string>

#include "editor/LevelActs.h"
#include "editor/pages/CheckedSounds.h"
#include "editor/pages/ProjectVersion.h"
#include "player/DataSetDistribution.h"
#include "puzzle/level/LevelRecords.h"
#include "ui/widgets/Form.h"

// The page for what concerns all levels at once: who plays which data set, when items are unlocked, the files of the
// game, its version, and how the puzzle is tuned and sounds.
class EnvironmentPage : public Component {
 public:
  void Started() override;

 private:
  void Follow();

  // A list without entries begins with one.
  void OnOpenDataSets();
  void OnOpenSounds();

  void TakeDataSets(DataSetDistribution changed);
  void OnSaveDataSets();
  void OnSaveUnlockLevels();
  void OnMake() { LevelActs::Make().Forget(); }
  void OnSetVersion();
  void OnTransfer();
  void OnSaveConstants();
  void OnSaveSounds();
  void OnPlaySound();
  void OnAuthors();
  void OnCountAllStars();
  void OnOpenProject();

  // What is typed here for the buttons below it.
  struct Typed {
    std::string transferDataset;
    std::string alias;
    int autoCountStartIndex = 0, autoCountEndIndex = 0;
    bool showLogConsole = true;
    BOOST_DESCRIBE_CLASS(Typed, (), (transferDataset, alias, autoCountStartIndex, autoCountEndIndex, showLogConsole),
                         (), ())
  };
  Typed typed_;
  std::string dataSet_;
  Data::ItemUnlockLevel unlockLevels_;
  ProjectVersion version_;
  CheckedSounds sounds_;

  Ref<SceneObject> saveDataSets;
  Ref<Form> dataSets, unlockLevels, version, transfer, constants, sounds, alias, stars, console;
  BOOST_DESCRIBE_CLASS(EnvironmentPage, (), (), (),
                       (saveDataSets, dataSets, unlockLevels, version, transfer, constants, sounds, alias, stars,
                        console, OnOpenDataSets, OnOpenSounds, OnSaveDataSets, OnSaveUnlockLevels, OnMake, OnSetVersion,
                        OnTransfer, OnSaveConstants, OnSaveSounds, OnPlaySound, OnAuthors, OnCountAllStars,
                        OnOpenProject))
};
