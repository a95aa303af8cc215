#pragma once

#include <algorithm>
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "editor/BoardEdges.h"
#include "foundation/Host.h"
#include "puzzle/level/LevelFolder.h"

// The level on which the designer works, and the data set that it belongs to. The board and all pages read and change
// it here only, and hear of every change. Nothing is only in memory: an edit that ends is written to the level's draft,
// which whoever opens the level finds again, also after a kill. Saving makes it the level.
class OpenLevel {
 public:
  static OpenLevel& Current();

  // Something else is to be shown: the level was changed, by whomever, saved, or another one is open.
  Event<> changed;

  const Data::LevelGameData& Level() const { return level_; }
  int Stage() const { return stage_; }  // counted from 0
  int Count() const { return count_; }  // of the data set's levels
  // Its place among the league's levels, counted from 1. 0: players meet it on the path.
  int PlaceInLeague() const { return pathEnd_ > 0 ? std::max(stage_ + 1 - pathEnd_, 0) : 0; }
  const std::string& DataSet() const { return set_; }  // "MASTER", or the name of another one
  const LevelFolder& Folder() const { return *folder_; }

  // It differs from its file.
  bool IsChanged() const { return isChanged_; }
  // The others of the data set that differ from theirs.
  const std::vector<int>& OthersChanged() const { return othersChanged_; }
  // What is wrong with it now.
  const std::vector<LevelFault>& Faults() const { return faults_; }
  // Why the last edit could not be written down, or nothing. It is tried again with the next one.
  const std::string& Trouble() const { return trouble_; }

  // ---- edits ----

  using Edit = std::function<void(Data::LevelGameData&)>;
  // One edit, from its beginning to its end. If it throws, the level stays as it was.
  void Change(const Edit& edit);
  // A part of one that goes on, such as a stroke over the board or the drag of a slider.
  void Stroke(const Edit& edit);
  void EndStroke();

  // A goal for each kind that the board holds. Those for all that it holds follow it from now on.
  void ProposeGoals();

  // A row or column at that edge of the board. What was cut there comes back while the level is open.
  void Grow(Direction edge);
  void Cut(Direction edge);

  // ---- files; all throw with a file's name, and then everything stays as it was ----

  // With its draft, if there is one. A draft that cannot be read is set aside.
  void Open(int stage);
  // Another data set, with the level that is open now or its last one. A new one begins with one empty level.
  void OpenDataSet(const std::string& name);
  // The next one that can be read, that way: 1 or -1.
  void OpenNext(int way);
  // Data set and level that were open last, or the next level that can be read. From now on no other editor opens any:
  // each would lose what the other one saves. Gives the level that was wanted.
  int OpenLast();
  // Goes with the level where others have moved its file. Whoever acts on it by its place asks for this first.
  void Follow();
  // Reads the level's file again; what was changed since is gone.
  void Reopen();

  // Somebody else has written the level's file since its draft was begun.
  bool HasOtherFile() const;
  // The draft becomes the level, without goals that are empty. A file of somebody else's stays beside it.
  void Save();
  // A new level stands there, as large as this one; those from there on move.
  void Insert(int stage);
  // All levels stand in another order, as LevelFolder::Arrange takes it, and the one that stands there then is open.
  void Arrange(const std::vector<int>& order, int stage);

 private:
  void Keep();
  void Settle();
  void Show(const std::string& set, const LevelFolder& folder, int stage);
  void ShowFrom(const std::string& set, const LevelFolder& folder, int stage);
  void Take(Data::LevelGameData level);
  void CountGoalsForAll(Data::LevelGameData& next);

  std::optional<engine::FolderLock> table_;
  std::optional<LevelFolder> folder_;
  std::string set_;
  int stage_ = 0, count_ = 0, pathEnd_ = 0;
  Data::LevelGameData level_;
  std::string file_;                      // the text of the level as it was before the first edit
  std::vector<MissionInfo> goalsForAll_;  // their number follows the board until somebody types one
  BoardEdges edges_;
  std::vector<int> othersChanged_;
  std::vector<LevelFault> faults_;
  std::string trouble_;
  bool isChanged_ = false, isStroke_ = false;
};
