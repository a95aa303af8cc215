#pragma once

#include <map>
#include <optional>
#include <string>
#include <vector>

#include "engine/data/Json.h"
#include "foundation/Guard.h"

namespace platform {

enum class Environment { Staging, Production, Development };

// Where the studio's server libraries find their servers, for each environment: the settings "tsbs.configuration". A
// library names its section and the record that it reads it into; what the section leaves out keeps the record's
// defaults.
//   const auto config = ConfigManager::GetConfig<ChestConfig>("corletchest");
class ConfigManager {
 public:
  // That of the environment which the game is built for. Nothing without such a section, or for one that does not fit.
  template <class T>
  static std::optional<T> GetConfig(const std::string& service) {
    return GetConfig<T>(TargetEnvironment(), service);
  }
  template <class T>
  static std::optional<T> GetConfig(Environment environment, const std::string& service) try {
    const engine::Json* section = Find(environment, service);
    if (!section) return std::nullopt;
    T config{};
    engine::FromJson(*section, config);
    return config;
  }
  FAILS_WITH(std::nullopt)

  static Environment TargetEnvironment();
  // The services that have a section there.
  static std::vector<std::string> TargetServices();

 private:
  static const engine::Json* Find(Environment environment, const std::string& service);
};

}  // namespace platform
using platform::ConfigManager;
