#pragma once

#include <limits>
#include <optional>
#include <string>
#include <vector>

#include "engine/data/FolderLock.h"
#include "puzzle/level/LevelCheck.h"
#include "puzzle/level/LevelRecords.h"
#include "puzzle/level/LevelText.h"

// The levels of a data set as people draw them: 0.json, 1.json and on, as far as they go without a gap. A level that is
// being changed has a draft beside it, 11.draft, which git does not see. Operations throw, with the file's name.
class LevelFolder {
 public:
  explicit LevelFolder(std::string folder);
  // Of a data set: MASTER is ASSETS/levels, any other one a folder in it.
  static LevelFolder Of(const std::string& assets, const std::string& dataSet);
  // All data sets that there are, MASTER first.
  static std::vector<std::string> DataSets(const std::string& assets);

  const std::string& Path() const { return folder_; }

  // Until this is gone, no other program moves the levels or reads them all: whoever needs more than one at its place
  // asks for it. What Arrange had begun when its program was killed is finished first, as whenever a folder is opened.
  engine::FolderLock Alone() const;

  int Count() const;
  bool Has(int stage) const;
  std::string Read(int stage) const;
  Data::LevelGameData ReadLevel(int stage) const;
  // The place where the only level with that text stands.
  std::optional<int> Find(const std::string& text) const;
  void Write(int stage, const std::string& text) const;

  std::optional<std::string> Draft(int stage) const;
  std::vector<int> LevelsWithDraft() const;
  void KeepDraft(int stage, const std::string& text) const;
  void DropDraft(int stage) const;
  // False where another one is in the way.
  bool MoveDraft(int from, int to) const;
  // One that cannot be used stays as 11.damaged.draft.
  void SetDraftAside(int stage) const;
  // What somebody else has written stays as 11.other when this level takes its place.
  void KeepOther(int stage) const;

  // So many levels form the path; those behind it belong to the league. 0: all form it.
  int PathEnd() const;
  // The levels with which players get their items.
  Data::ItemUnlockLevel ReadUnlockLevels() const;
  void WriteUnlockLevels(const Data::ItemUnlockLevel& levels) const;

  // Writes each level of the bulk file levelData.json over that of its place; drafts of those go. Gives their number.
  int Split() const;

  // All levels, each at its place.
  std::vector<int> OrderNow() const;
  // Inserts, deletes and swaps: names the level that stands at each place from now on, -1 for a new one. Drafts move
  // along, and so does what other files say of a level by its place.
  // What `order` leaves out is deleted, so begin with OrderNow.
  void Arrange(const std::vector<int>& order, const std::string& newLevel = NewLevelText());

  // Arrange, in two steps: writes down the order and all that is new with it, and then goes on until all files are in
  // their places, or by so many of them. False: nothing is left to do. Files only move there, which a full disk does
  // not stop.
  void Plan(const std::vector<int>& order, const std::string& newLevel = NewLevelText()) const;
  bool GoOn(int files = std::numeric_limits<int>::max()) const;

 private:
  std::string PathOf(int stage, const char* ending = "json") const;

  std::string folder_;
};

// A level with which something is wrong.
struct WrongLevel {
  int stage = 0;
  std::vector<LevelFault> faults = {};
  std::string unread = {};  // the file, and why it cannot be read
};
// Of those from `first` on, before `end`.
std::vector<WrongLevel> JudgeLevels(const LevelFolder& folder, int first, int end);

// Makes what the game loads out of a data set's levels: their index and, as the game plays only MASTER's boards, a file
// for each of those.
void MakeGameFiles(const std::string& assets, const std::string& dataSet = "MASTER");
