/*
 * Writes the stored consent values out as text, one "IABTCF_name: value" line each, read afresh
 * through the getters at every call.
 */
#include "consent/CMPDataAccess.h"

#include <fmt/format.h>

std::string CMPDataAccess::GetHumanReadableTCString() {
  std::string lines;
  // Takes numbers and strings alike, as fmt formats both.
  const auto add = [&lines](const char* name, const auto& value) {
    lines += fmt::format("IABTCF_{}: {}\n", name, value);
  };
  // These first four numbers fall back to -1, so "IABTCF_gdprApplies: -1" means that nothing was
  // stored, while 0 is a stored answer.
  add("CmpSdkID", GetCmpSdkID());
  add("CmpSdkVersion", GetCmpSdkVersion());
  add("PolicyVersion", GetPolicyVersion());
  add("gdprApplies", GetGDPRApplicability());
  // Shows "AA" when no country is stored.
  add("PublisherCC", GetPublisherCC());
  add("PurposeOneTreatment", GetPurposeOneTreatment());
  add("UseNonStandardTexts", GetUseNonStandardTexts());
  add("TCString", GetTCString());
  add("VendorConsents", GetVendorConsents());
  add("VendorLegitimateInterests", GetVendorLegitimateInterests());
  add("PurposeConsents", GetPurposeConsents());
  add("PurposeLegitimateInterests", GetPurposeLegitimateInterests());
  add("SpecialFeaturesOptIns", GetSpecialFeaturesOptIns());
  add("PublisherRestrictions", GetPublisherRestrictions(0));
  add("PublisherConsent", GetPublisherConsent());
  add("PublisherLegitimateInterests", GetPublisherLegitimateInterests());
  add("PublisherCustomPurposesConsents", GetPublisherCustomPurposesConsents());
  add("PublisherCustomPurposesLegitimateInterests", GetPublisherCustomPurposesLegitimateInterests());
  return lines;
}
