/*
 * Gathers the stored facts about the advertisement viewed last into the text of a mail and opens
 * it as an address.
 */
#include "spare/links/AdReport.h"

#include <fmt/format.h>

#include <array>

#include "account/Help.h"
#include "engine/data/Preferences.h"
#include "platform/NativeInterface.h"

static std::string Fact(const std::string& name) {
  // A fact that was never stored reads "none", so its line stays in the mail.
  return engine::Preferences::GetText("promotion.lastViewed." + name, "none");
}

void SendAdReport(AdReportReason reason) {
  // Indexed by the number of the reason, so the order must follow AdReportReason: Reward is 1 and
  // gives "NO Reward".
  static constexpr std::array reasons{"BUG", "NO Reward", "Inappropriate", "Report"};
  const std::string facts = fmt::format(
      "\nadType: {}\nresponse: {}\nnetworkAdapter: {}\nadSource: {}-{}\nadAdapterClass: {}\nadSourceInstance: {}"
      "\nadSourceInstance: {}\nadLatency: {}\n",
      Fact("adType"), Fact("responseId"), Fact("networkAdapterName"), Fact("adSourceName"), Fact("adSourceId"),
      Fact("adAdapterClassName"), Fact("adSourceInstanceId"), Fact("adSourceInstanceName"), Fact("adLatency"));
  NativeInterface::OpenURL(Help::MailAddress(
      fmt::format("[AD Report-{}] | ", reasons.at(static_cast<std::size_t>(reason))),
      "Please write your information here.\n\n\n\n________\nPlease send the information below without editing it." +
          facts + "________"));
}
