#pragma once

#include <optional>
#include <string>

#include "account/AccountRecords.h"
#include "engine/data/Date.h"

namespace vantor {

// What an account may not do. Servers may name others.
namespace RestrictionType {
inline constexpr const char* Loginban = "LOGIN_BAN";
inline constexpr const char* TeamChatBan = "TEAM_CHAT_BAN";
inline constexpr const char* Iapblock = "IAP_BLOCK";
}  // namespace RestrictionType

struct BanRestriction {
  std::string reason;
  std::optional<engine::Date> startedAtUtc, expiredAtUtc;

  static BanRestriction Of(const BanInfo& info) {
    return {info.reason, engine::Date::ParseAny(info.startedAt.value_or("")),
            engine::Date::ParseAny(info.expiredAt.value_or(""))};
  }
  // In the device's zone; empty for one without an end.
  std::string GetExpiredAtLocalString() const { return expiredAtUtc ? expiredAtUtc->ToLocal().Text() : ""; }
};

}  // namespace vantor
using vantor::BanRestriction;
