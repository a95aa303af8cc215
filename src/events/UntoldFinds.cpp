/*
 * Adds up a count in the preferences under the given key, with the account's id appended once
 * there is one.
 */
#include "events/UntoldFinds.h"

#include "account/VantorHelper.h"
#include "engine/data/Preferences.h"

using engine::Preferences;

UntoldFinds::UntoldFinds(const std::string& key) : key_(key) {
  const std::string me = VantorHelper::UserId().value_or("");
  if (me.empty()) return;
  // Read while key_ is still the bare key: with 3 there and 5 under the account, Add leaves 8.
  const int nobodys = Count();
  key_ += "/" + me;
  if (nobodys == 0) return;
  Add(nobodys);
  Preferences::Delete(key);
}

int UntoldFinds::Count() const { return Preferences::GetInt(key_); }
void UntoldFinds::Add(int count) const { Preferences::SetInt(key_, Count() + count); }
