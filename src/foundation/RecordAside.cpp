/*
 * Sets the unreadable text aside first, then reports its key as critical.
 */
#include "foundation/RecordAside.h"

#include "engine/data/Preferences.h"
#include "foundation/TSNLogger.h"

void SetRecordAside(const std::string& key) {
  engine::Preferences::SetAside(key);
  TSNLogger::Critical({"a player's record cannot be read and is set aside", key});
}
