#include "events/UntoldFinds.h"

#include "account/VantorHelper.h"
#include "engine/data/Preferences.h"

using engine::Preferences;

UntoldFinds::UntoldFinds(const std::string& key) : key_(VantorHelper::KeyOfMine(key)) {}

int UntoldFinds::Count() const { return Preferences::GetInt(key_); }
void UntoldFinds::Add(int count) const { Preferences::SetInt(key_, Count() + count); }
