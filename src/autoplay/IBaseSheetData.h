#pragma once

#include <string>
#include <vector>

// One row of a spreadsheet: a play, or the titles of its columns.
class IBaseSheetData {
 public:
  virtual ~IBaseSheetData() = default;
  // The cells, from left to right, as they stand when the row is written.
  virtual std::vector<std::string> GetValue() const = 0;

  // What a log is told of a play beside its cells. Titles have none of it.
  virtual int LevelIndex() const { return 0; }
  virtual std::string EndResult() const { return {}; }
  virtual int InitialMoveCount() const { return 0; }
  virtual int UsedMoveCount() const { return 0; }
  virtual int Score() const { return 0; }
  // In real time.
  virtual double Seconds() const { return 0; }
};
