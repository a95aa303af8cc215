/*
 * Stores dates as text and flags as whole numbers in the preferences, with setters that catch
 * failures and getters that, given a default, return it without storing it.
 */
#include "platform/PlayerPrefsUtil.h"

#include "foundation/Assertion.h"
#include "platform/SafeConvertUtil.h"

using engine::Preferences;

namespace platform {

void PlayerPrefsUtil::CheckKey(const std::string& key, const char* operation) {
  Assertion::Check(!key.empty(), std::string("PlayerPrefsUtil.") + operation + " key instance is null or empty");
}

void PlayerPrefsUtil::SetDateTime(const std::string& key, engine::Date date) try {
  CheckKey(key, "GedDateTime");
  Preferences::SetText(key, SafeConvertUtil::DateTimeToString(date));
}
FAILS_WITH()

engine::Date PlayerPrefsUtil::GetDateTime(const std::string& key) {
  CheckKey(key, "GedDateTime");
  return SafeConvertUtil::StringToDateTime(Preferences::GetText(key));
}

engine::Date PlayerPrefsUtil::GetDateTime(const std::string& key, engine::Date defaultValue) {
  CheckKey(key, "GedDateTime");
  // A missing key and a text that is no date both end in the default, but the missing one is never
  // handed to the parser.
  if (!Preferences::Has(key)) return defaultValue;
  return SafeConvertUtil::TryStringToDateTime(Preferences::GetText(key)).value_or(defaultValue);
}

void PlayerPrefsUtil::SetBool(const std::string& key, bool value) try {
  CheckKey(key, "SetBool");
  Preferences::SetInt(key, value);
}
FAILS_WITH()

bool PlayerPrefsUtil::GetBool(const std::string& key, bool defaultValue) {
  CheckKey(key, "GetBool");
  // A stored 0 is an answer and wins over a default of true; other numbers count as true.
  return Preferences::Has(key) ? Preferences::GetInt(key) != 0 : defaultValue;
}

}  // namespace platform
