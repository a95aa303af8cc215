#pragma once

#include <string>
#include <utility>
#include <vector>

#include "autoplay/sheets/GoogleData.h"
#include "foundation/Host.h"
#include "foundation/TSNResult.h"

// One spreadsheet document. A script on the web, whose address is the setting "SheetScriptUrl", carries out one command
// after the other in its tabs. Rows and columns count from 1.
//
// Commands may be under way side by side and end in any order; whoever needs one waits for each. One that fails says
// why, and its data mean nothing: neither "no" nor "empty".
class GoogleSheetManager {
 public:
  using Cells = std::vector<std::string>;
  using Grid = std::vector<Cells>;  // rows of cells
  template <class T>
  using Answer = Task<TSNResult<T>>;

  // Whether each answer is logged as it came, for whoever changes the script.
  static inline bool logResponse = false;

  explicit GoogleSheetManager(std::string sheetId) : sheetId_(std::move(sheetId)) {}

  // ---- tabs ----

  Answer<Cells> GetSheetNames() const;
  Answer<bool> HasSheet(const std::string& sheetName) const;
  Answer<GoogleData> CreateSheet(const std::string& sheetName) const;
  Answer<GoogleData> CreateSheetIfNotExist(const std::string& sheetName) const;
  Answer<GoogleData> DeleteSheetIfExist(const std::string& sheetName) const;

  // ---- cells ----

  // The last row that holds anything; 0 in an empty tab.
  Answer<int> GetLastRow(const std::string& sheetName) const;
  Answer<int> GetFirstEmptyRow(const std::string& sheetName) const;
  Answer<Grid> GetDataRange(const std::string& sheetName) const;
  Answer<Grid> GetRange(const std::string& sheetName, int row, int col, int width, int height) const;
  Answer<Cells> GetRow(const std::string& sheetName, int row, int col, int width) const;
  Answer<Cells> GetColumn(const std::string& sheetName, int row, int col, int height) const;
  Answer<GoogleData> GetValue(const std::string& sheetName, int row, int col) const;

  Answer<GoogleData> SetRange(const std::string& sheetName, int row, int col, const Grid& values) const;
  Answer<GoogleData> SetRow(const std::string& sheetName, int row, int col, const Cells& values) const;
  Answer<GoogleData> SetColumn(const std::string& sheetName, int row, int col, const Cells& values) const;
  Answer<GoogleData> SetValue(const std::string& sheetName, int row, int col, const std::string& value) const;
  Answer<GoogleData> SetColor(const std::string& sheetName, int row, int col, int width, int height,
                              const std::string& color) const;

 private:
  using Fields = std::vector<std::pair<std::string, std::string>>;

  Answer<GoogleData> Run(const std::string& order, const Fields& fields = {}) const;
  template <class T>
  Answer<T> Ask(const std::string& order, const Fields& fields = {}) const;

  std::string sheetId_;
};
