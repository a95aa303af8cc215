/*
 * Composes a tab name from several input fields and renews it whenever one of them ends its
 * editing. The job number is also stored in the preferences, from which Enabled fills its field
 * again.
 */
#include "autoplay/sheets/SheetNameHandler.h"

#include <fmt/format.h>

#include "debug/TweakboardElements.h"
#include "engine/controls/TextInput.h"
#include "engine/data/Date.h"
#include "engine/data/Preferences.h"
#include "engine/data/Text.h"
#include "engine/draw/Text.h"

static constexpr const char* JobNumberKey = "SolverJobNumber";

int SheetNameHandler::JobNumber() { return engine::Preferences::GetInt(JobNumberKey, 1); }
void SheetNameHandler::SetJobNumber(int number) { engine::Preferences::SetInt(JobNumberKey, number); }

const std::string& SheetNameHandler::GetSheetName() const { return sheetName->GetText(); }

void SheetNameHandler::Created() {
  date->SetText(engine::Date::Now().Text("yyyyMMdd"));
  for (const Ref<engine::TextInput>& field : Object().GetBelow<engine::TextInput>(true))
    field->ended.Add(Ref(this),
                     field == jobNumber ? &SheetNameHandler::OnEndEditJobNumber : &SheetNameHandler::OnEndEdit);
}

void SheetNameHandler::Enabled() {
  jobNumber->SetText(std::to_string(JobNumber()));
  UpdateSheetName();
}

void SheetNameHandler::OnEndEdit(std::string) { UpdateSheetName(); }

void SheetNameHandler::OnEndEditJobNumber(std::string number) {
  // Text that is no number is not stored, yet it stands in the name until Enabled restores the
  // stored number.
  if (const auto job = engine::ParseInt(number)) SetJobNumber(*job);
  UpdateSheetName();
}

void SheetNameHandler::UpdateSheetName() {
  // Job 7, label "test" and operator "op" give the date followed by "#7&test@op".
  sheetName->SetText(
      fmt::format("{}#{}&{}@{}", date->GetText(), jobNumber->GetText(), customLabel->Text(), operatorName->Text()));
}
