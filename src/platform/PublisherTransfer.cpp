/*
 * Compares the configured publisher id with the one stored in the preferences and withdraws the
 * stored consent when they differ. The new id is recorded before the consent is deleted, so later
 * starts with the same id stop at the comparison.
 */
#include "platform/PublisherTransfer.h"

#include <strings.h>

#include "engine/data/Preferences.h"
#include "foundation/TSNLogger.h"
#include "platform/Platform.h"
#include "platform/PlatformContext.h"

using engine::Preferences;

namespace platform {

static constexpr const char* publisherKey = "publishertransfer_before_publisher_key";

// Versions that recorded no publisher came from others than this one.
static bool IsNewOwner(const std::string& publisher) { return strcasecmp(publisher.c_str(), "corvex") == 0; }

static void DeleteConsent() {
  TSNLogger::Log("PublisherTransfer.DeleteConsent");
  Preferences::Delete("GDPR_Agreed");
  Preferences::Delete("ZD_TermsAgree");
  Platform::SetConsentAgree(Platform::CONSENT::TOS_Agreed, false);
  Platform::SetConsentAgree(Platform::CONSENT::Targeting_Ads_Agreed, false);
}

void PublisherTransfer::Init() {
  const std::string before = Preferences::GetText(publisherKey), now = PlatformContext::ConfigurationTable().pubid;
  if (before == now) return;
  Preferences::SetText(publisherKey, now);
  // With nothing recorded, only the id "corvex", in any case of letters, withdraws the answers;
  // any other id is just recorded.
  if (!before.empty() || IsNewOwner(now)) DeleteConsent();
}

}  // namespace platform
