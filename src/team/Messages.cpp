/*
 * Words the notice of maintenance. A known end is turned from UTC to local time, as in "3/7
 * 14:05"; without one the player is asked to try later.
 */
#include "team/Messages.h"

#include "account/VantorHelper.h"

std::string Messages::GetMaintenanceMessage() {
  const std::optional<engine::Date> end = VantorHelper::ServiceUnavailableUntilUtc();
  if (!end) return "Server maintenance in progress.\nPlease try again later.";
  return "Server maintenance in progress.\nPlease try again after " + end->ToLocal().Text("M/d HH:mm") + ".";
}
