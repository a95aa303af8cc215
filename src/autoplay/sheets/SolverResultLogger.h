#pragma once

#include <memory>
#include <string>
#include <vector>

#include "autoplay/ISolverHandler.h"

// Writes rows into one tab of a spreadsheet, below those that stand there already. Each row has its place from the
// start, so that one that does not arrive leaves a gap and nothing else. What is under way when nobody holds this any
// more still arrives.
class SolverResultLogger final : public ISolverSheet {
 public:
  explicit SolverResultLogger(std::string sheetId);

  void Create(const std::string& sheetName, Row header) override;
  void SetRow(int row, int column, Row result) override;
  void SetRange(int row, int column, std::vector<Row> results) override;
  std::string Problem() const override;

 private:
  struct Tab;
  std::shared_ptr<Tab> tab_;
};
