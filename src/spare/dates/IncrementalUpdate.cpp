/*
 * Stores a first day under the id when first asked, and from then on compares it with today.
 */
#include "spare/dates/IncrementalUpdate.h"

#include "foundation/PlayerPrefs.h"
#include "utilities/ZDTool.h"

using engine::Date;

// All days are UTC.
bool IncrementalUpdate::IsActive(const std::string& id, int days) {
  const Date today = Date::UtcNow().Midnight();
  const DateTimePlayerPrefs begin(id, Date::Max());
  if (!engine::Preferences::Has(id)) {
    // Without a stored install day today stands in, so the device counts as new.
    const bool isNew = DateTimePlayerPrefs("installed", today).Get().Midnight() == today;
    begin.Set(today.AddDays(isNew ? 0 : ZDCommon::ZDTool::GetUniqueIndex(days)));
  }
  return begin.Get() <= today;
}
