#pragma once

#include <memory>
#include <string>

#include "autoplay/ISolverHandler.h"
#include "foundation/Singleton.h"

// While a record is going on, each play of a person becomes a row of a spreadsheet, with the same columns as those of
// the automatic player.
class PlayRecordManager : public Singleton<PlayRecordManager> {
 public:
  // Below the rows that the tab has already.
  void StartRecord(const std::string& sheetName);
  // Rows that are under way still arrive.
  void StopRecord() { sheet_ = nullptr; }
  bool IsActive() const { return sheet_ != nullptr; }

  void SendLog(ISolverSheet::Row play);
  // A play was sent.
  Event<> changed;
  int Count() const { return recordRow_ - firstRow; }
  // Why rows do not arrive; empty while they do.
  std::string Problem() const { return sheet_ ? sheet_->Problem() : std::string(); }

 private:
  static constexpr int firstRow = 2;  // below the titles

  std::shared_ptr<ISolverSheet> sheet_;
  int recordRow_ = firstRow;
};
