#pragma once

#include <boost/describe.hpp>
#include <string>

// Who asks for consent, and the pages that explain it. The asset bears the company's name. An address is a page of the
// web, or one that comes with the program.
struct ZDConsentSetting {
  std::string companyDisplayName;
  std::string termsOfServiceURL, privacyPolicyURL, advertisingPartnersURL;
  std::string emailAddressForCRM;
  std::string termsOfServiceKRURL, privacyPolicyKRURL;

  // An empty one without the asset.
  static const ZDConsentSetting& Current();
};
BOOST_DESCRIBE_STRUCT(ZDConsentSetting, (),
                      (companyDisplayName, termsOfServiceURL, privacyPolicyURL, advertisingPartnersURL,
                       emailAddressForCRM, termsOfServiceKRURL, privacyPolicyKRURL))
