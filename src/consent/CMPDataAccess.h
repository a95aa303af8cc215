#pragma once

#include <string>

#include "engine/data/Preferences.h"

// What a consent form has stored of the player's answers, by the keys that the advertising industry agreed on. It is
// only read here.
class CMPDataAccess {
  using Store = engine::Preferences;

 public:
  // The player agrees that data are stored on the device and read: the first of the purposes.
  static bool IsAgreedReadFromPurposeConsent() { return GetPurposeConsents().starts_with('1'); }
  // All that is stored, a line each.
  static std::string GetHumanReadableTCString();

  static int GetCmpSdkID() { return Store::GetInt("IABTCF_CmpSdkID", -1); }
  static int GetCmpSdkVersion() { return Store::GetInt("IABTCF_CmpSdkVersion", -1); }
  static int GetPolicyVersion() { return Store::GetInt("IABTCF_PolicyVersion", -1); }
  static int GetGDPRApplicability() { return Store::GetInt("IABTCF_gdprApplies", -1); }
  static int GetPurposeOneTreatment() { return Store::GetInt("IABTCF_PurposeOneTreatment"); }
  static int GetUseNonStandardTexts() { return Store::GetInt("IABTCF_UseNonStandardTexts"); }
  static std::string GetPublisherCC() { return Store::GetText("IABTCF_PublisherCC", "AA"); }
  static std::string GetTCString() { return Store::GetText("IABTCF_TCString"); }
  static std::string GetVendorConsents() { return Store::GetText("IABTCF_VendorConsents"); }
  static std::string GetVendorLegitimateInterests() { return Store::GetText("IABTCF_VendorLegitimateInterests"); }
  // A "1" or "0" for each purpose.
  static std::string GetPurposeConsents() { return Store::GetText(purposeConsentsKey); }
  static std::string GetPurposeLegitimateInterests() { return Store::GetText("IABTCF_PurposeLegitimateInterests"); }
  static std::string GetSpecialFeaturesOptIns() { return Store::GetText("IABTCF_SpecialFeaturesOptIns"); }
  static std::string GetPublisherRestrictions(int purpose) {
    return Store::GetText("IABTCF_PublisherRestrictions" + std::to_string(purpose));
  }
  static std::string GetPublisherConsent() { return Store::GetText("IABTCF_PublisherConsent"); }
  static std::string GetPublisherLegitimateInterests() { return Store::GetText("IABTCF_PublisherLegitimateInterests"); }
  static std::string GetPublisherCustomPurposesConsents() {
    return Store::GetText("IABTCF_PublisherCustomPurposesConsents");
  }
  static std::string GetPublisherCustomPurposesLegitimateInterests() {
    return Store::GetText("IABTCF_PublisherCustomPurposesLegitimateInterests");
  }
  // The answer of a player in the US.
  static std::string GetGppString() { return Store::GetText(gppStringKey); }

  static constexpr const char* purposeConsentsKey = "IABTCF_PurposeConsents";
  static constexpr const char* gppStringKey = "IABGPP_HDR_GppString";
};
