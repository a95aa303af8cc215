#pragma once

#include <map>
#include <string>
#include <vector>

#include "account/VantorHelper.h"

namespace vantor {

enum class SyncResult : int { Success, Fail, NotAllowed, ServiceUnavailable };

}  // namespace vantor

template <>
struct engine::FailureOf<vantor::SyncResult> {
  static vantor::SyncResult Value() { return vantor::SyncResult::Fail; }
};

namespace vantor {

// The copy of the player's progress with the studio, for whoever plays on several devices. No server keeps one yet: a
// sync ends at once and changes nothing.
class DuplaneHelper {
 public:
  // By the name of a record: the fields that must agree for two copies of it to count as the same.
  struct TargetKeys {
    std::map<std::string, std::vector<std::string>> fields;
  };
  static void SetTargetKey(TargetKeys keys) { World::Current().Own<TargetKeys>() = std::move(keys); }

  // After the login at the program's start.
  static Task<SyncResult> SyncWithInitLoginResult(LoginResult, LoginBridge::TYPE) { co_return SyncResult::NotAllowed; }
  // The player was asked in this run which of two copies to keep.
  static bool HasAskedPlayer() { return false; }
};

}  // namespace vantor

using vantor::DuplaneHelper;
using vantor::SyncResult;
