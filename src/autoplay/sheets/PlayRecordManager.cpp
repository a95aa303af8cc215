#include "autoplay/sheets/PlayRecordManager.h"

#include "autoplay/CustomSolverResult.h"
#include "autoplay/sheets/SolverResultLogger.h"
#include "config/Configuration.h"

void PlayRecordManager::StartRecord(const std::string& sheetName) {
  sheet_ = std::make_shared<SolverResultLogger>(Configuration::Get<std::string>("SheetDocumentId", {}));
  recordRow_ = firstRow;
  sheet_->Create(sheetName, std::make_shared<CustomSolverHeader>());
}

// Each play has its row before anything waits, so that two at once do not meet.
void PlayRecordManager::SendLog(ISolverSheet::Row play) {
  if (!sheet_) return;
  sheet_->SetRow(recordRow_++, 1, std::move(play));
  changed();
}
