#include "events/UntoldFinds.h"

#include "account/VantorHelper.h"
#include "engine/data/Preferences.h"

using engine::Preferences;

UntoldFinds::UntoldFinds(std::string key) : key_(std::move(key)) {
  const std::string me = VantorHelper::UserId().value_or("");
  if (me.empty()) return;
  const int nobodys = Count();
  Preferences::Delete(key_);
  key_ += "/" + me;
  if (nobodys != 0) Add(nobodys);  // fewer than none: they were told while he logged in
}

int UntoldFinds::Count() const { return Preferences::GetInt(key_); }
void UntoldFinds::Add(int count) const { Preferences::SetInt(key_, Count() + count); }
