/*
 * Opens the maintenance notice with its message untouched the first time, and with the one-week
 * wording once a stored flag is set.
 */
#include "spare/screens/MigrationAlertPopup.h"

#include "engine/data/Preferences.h"
#include "engine/draw/Text.h"

void MigrationAlertPopup::OnOpen(const MigrationAlertQuestion&) {
  constexpr const char* wasShown = "Noti";
  if (engine::Preferences::GetInt(wasShown) != 0)
    message->SetText("Due to server maintenance,\n\n access to some content will be\n\n limited for the next week.");
  engine::Preferences::SetInt(wasShown, 1);
}
