#pragma once

#include <optional>
#include <string>
#include <vector>

#include "puzzle/level/LevelRecords.h"

// The levels of a data set as people draw them: 0.json, 1.json and on, as far as they go without a gap. A level that is
// being changed has a draft beside it, 11.draft, which git does not see. Operations throw, with the file's name.
class LevelFolder {
 public:
  // Finishes what Arrange had begun when the program was killed.
  explicit LevelFolder(std::string folder);

  int Count() const;
  std::string Read(int stage) const;
  void Write(int stage, const std::string& text) const;

  std::optional<std::string> Draft(int stage) const;
  void KeepDraft(int stage, const std::string& text) const;
  void DropDraft(int stage) const;

  // Inserts, deletes and swaps: names the level that stands at each place from now on, -1 for an empty one. Drafts move
  // along, and so does what other files say of a level by its place.
  void Arrange(const std::vector<int>& order);

  // Arrange, in steps of one file each: writes the order down, and then goes on until this says false.
  void Plan(const std::vector<int>& order) const;
  bool GoOn() const;

 private:
  std::string PathOf(int stage, const char* ending = "json") const;

  std::string folder_;
};

// Makes what the game loads out of the levels in ASSETS/levels: a file for each, and their index.
void MakeGameFiles(const std::string& assets);
