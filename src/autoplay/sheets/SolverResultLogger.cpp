/*
 * Writes rows into a spreadsheet tab without making the caller wait. Create starts Prepare, which
 * finds how far the tab is filled or makes a new one; each Write waits for that to end and then
 * moves its rows below the old ones. Failures end as a text that Problem returns.
 */
#include "autoplay/sheets/SolverResultLogger.h"

#include <fmt/format.h>

#include <algorithm>
#include <utility>

#include "autoplay/sheets/GoogleSheetManager.h"
#include "engine/data/Text.h"
#include "foundation/TSNLogger.h"
#include "net/ServiceAddress.h"

// Outlives its logger until everything that is under way has ended.
struct SolverResultLogger::Tab {
  using Pointer = std::shared_ptr<Tab>;

  GoogleSheetManager sheetManager;
  std::string sheetName = {};
  // Rows are dropped while Closed, wait while Busy and go out once Open.
  enum { Closed, Busy, Open } state = Closed;
  int rowsBefore = 0;  // that stand below the titles already
  int lostRows = 0;
  std::string problem = {};

  void Report(std::string what) {
    TSNLogger::LogWarning(what);
    problem = std::move(what);
  }

  // A tab of which nobody knows how far it reaches stays closed, or its rows would be overwritten.
  static Task<> Prepare(Pointer tab, Row header) {
    const TSNResult<bool> exists = co_await tab->sheetManager.HasSheet(tab->sheetName);
    TSNResult<> answer = exists;
    if (!exists.HasError() && exists.Data) {
      const TSNResult<int> last = co_await tab->sheetManager.GetLastRow(tab->sheetName);
      // Leaves out the title row: a last row of 5 gives 4, and an empty tab's 0 stays 0.
      tab->rowsBefore = std::max(last.Data - 1, 0);
      answer = last;
    } else if (!exists.HasError()) {
      answer = co_await tab->sheetManager.CreateSheet(tab->sheetName);
    }
    // Opens before the titles are sent, so waiting rows do not wait for them too.
    tab->state = answer.HasError() ? Closed : Open;
    if (answer.HasError()) co_return tab->Report("Nothing is written into the spreadsheet: " + answer.Message);
    if (header) tab->CountLost(1, co_await tab->sheetManager.SetRow(tab->sheetName, 1, 1, header->GetValue()));
  }

  static Task<> Write(Pointer tab, int row, int column, std::vector<Row> results) {
    if (tab->state == Busy) co_await Until([&] { return tab->state != Busy; });
    if (tab->state == Closed || results.empty()) co_return;
    GoogleSheetManager::Grid grid;
    for (const Row& result : results) {
      grid.push_back(result->GetValue());
      // Makes the grid a rectangle: each row is padded with empty cells, or cut, to the width of
      // the first.
      grid.back().resize(grid.front().size());
    }
    // With 4 rows already there, row 2 becomes 6, just below them.
    row += tab->rowsBefore;
    const int count = static_cast<int>(grid.size());
    tab->CountLost(count, co_await (count == 1 ? tab->sheetManager.SetRow(tab->sheetName, row, column, grid.front())
                                               : tab->sheetManager.SetRange(tab->sheetName, row, column, grid)));
  }

  void CountLost(int rows, const TSNResult<>& written) {
    if (!written.HasError()) return;
    lostRows += rows;
    Report(fmt::format("Rows that did not reach the spreadsheet: {}. {}", lostRows, written.Message));
  }
};

SolverResultLogger::SolverResultLogger(std::string sheetId)
    : tab_(std::make_shared<Tab>(Tab{GoogleSheetManager(sheetId)})) {
  // The problem set here makes Create return at once, so the tab stays Closed.
  if (sheetId.empty() || ServiceAddress("SheetScriptUrl").empty())
    tab_->Report("There is no spreadsheet to write into: its settings are empty.");
}

void SolverResultLogger::Create(const std::string& sheetName, Row header) {
  // A problem is never cleared, so after one a new logger is needed.
  if (!tab_->problem.empty()) return;
  if (engine::Trimmed(sheetName).empty())
    return tab_->Report("Nothing is written into the spreadsheet: the tab has no name.");
  tab_->sheetName = sheetName;
  // Set before Prepare starts, or rows sent right after Create could find the tab Closed and be
  // dropped.
  tab_->state = Tab::Busy;
  Tab::Prepare(tab_, std::move(header)).Forget();
}

void SolverResultLogger::SetRow(int row, int column, Row result) { SetRange(row, column, {std::move(result)}); }
void SolverResultLogger::SetRange(int row, int column, std::vector<Row> results) {
  Tab::Write(tab_, row, column, std::move(results)).Forget();
}

std::string SolverResultLogger::Problem() const { return tab_->problem; }
