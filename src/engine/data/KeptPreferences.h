#pragma once

#include <functional>
#include <string_view>

namespace engine {

// Beside the preferences lies a copy of them, as they were at the last sound start or later.
class KeptPreferences {
 public:
  // The preferences were damaged when they were opened.
  static bool AreNeeded();
  // Told of damage that only a save meets. It costs nothing, since all values are in memory.
  static void OnLateDamage(std::function<void()> listener);
  // What damage has taken comes back where `may` says so. For the rest it is too late afterwards. Whether anything has
  // come.
  static bool BringBack(const std::function<bool(std::string_view key)>& may);
  // This happens by itself, once after each sound start. Others ask for it when nothing from before may come back, or
  // when nothing may be missing.
  static void Renew();
};

}  // namespace engine
