/*
 * Shows and steers the recording that PlayRecordManager holds. Clicks change the manager, then
 * UpdateUI copies its state into the controls, as it also does when a play was sent or Tick meets
 * a new problem.
 */
#include "autoplay/sheets/PlayRecordView.h"

#include <fmt/format.h>

#include "autoplay/sheets/PlayRecordManager.h"
#include "engine/controls/TextInput.h"
#include "engine/data/Date.h"
#include "engine/data/Text.h"
#include "engine/draw/Text.h"
#include "platform/PlatformContext.h"

void PlayRecordView::Created() {
  // Proposes a name without spaces: "My Game" gives "MyGame:" and the day.
  sheetName->SetText(engine::Replaced(PlatformContext::appDisplayName(), " ", "") + ":" +
                     engine::Date::Now().Text("yyyy-MM-dd"));
  PlayRecordManager::Instance().changed.Add(Ref(this), &PlayRecordView::UpdateUI);
}

// Rows may fail to arrive at any time.
void PlayRecordView::Tick() {
  if (PlayRecordManager::Instance().Problem() != problem_) UpdateUI();
}

void PlayRecordView::UpdateUI() {
  const PlayRecordManager& record = PlayRecordManager::Instance();
  sheetName->SetInteractable(!record.IsActive());
  startButton->SetInteractable(!record.IsActive());
  stopButton->SetInteractable(record.IsActive());
  // Kept for Tick to compare with, so that it refreshes only when the text changes.
  problem_ = record.Problem();
  status->SetText(record.IsActive() ? fmt::format("Plays recorded: {}\n{}", record.Count(), problem_) : "");
}

void PlayRecordView::OnClickStartRecord() {
  PlayRecordManager::Instance().StartRecord(sheetName->GetText());
  UpdateUI();
}

void PlayRecordView::OnClickStopRecord() {
  PlayRecordManager::Instance().StopRecord();
  UpdateUI();
}
