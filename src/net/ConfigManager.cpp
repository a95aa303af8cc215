/*
 * Loads the settings on first use into a record owned by the World and finds a service's section
 * in it. Lookups go through Current for the record and SectionsOf for the environment, and a
 * missing file, environment or service shows as a null pointer or an empty list. Pointers handed
 * out lead into that record, which is not replaced once it is loaded.
 */
#include "net/ConfigManager.h"

#include <array>

#include "engine/data/Resources.h"
#include "foundation/Host.h"
#include "foundation/TSNLogger.h"

namespace platform {

namespace {

constexpr const char* fileName = "tsbs.configuration";
// The order must match the enumerators of Environment, as the code casts between index and
// enumerator: "dev" at index 2 is Development.
constexpr std::array<std::string_view, 3> environmentNames = {"staging", "production", "dev"};

struct Config {
  std::string TargetEnv;
  std::map<std::string, std::map<std::string, engine::Json>> configs;
};
BOOST_DESCRIBE_STRUCT(Config, (), (TargetEnv, configs))

// Read once. As long as there is none, every use looks again.
struct Loaded {
  std::optional<Config> config;
};

const Config* Current() try {
  std::optional<Config>& config = World::Current().Own<Loaded>().config;
  if (config) return &*config;
  const auto file = engine::Resources::Load<engine::TextAsset>(fileName);
  // The text is parsed before emplace runs, so a file that fails to parse leaves the record empty
  // and the next use tries again.
  if (file) return &config.emplace(engine::FromJsonText<Config>(file->text));
  TSNLogger::LogWarning(std::string("There are no settings ") + fileName);
  return nullptr;
}
FAILS_WITH(nullptr)

const std::map<std::string, engine::Json>* SectionsOf(Environment environment) {
  const Config* config = Current();
  if (!config) return nullptr;
  const auto found = config->configs.find(std::string(environmentNames.at(static_cast<std::size_t>(environment))));
  return found == config->configs.end() ? nullptr : &found->second;
}

}  // namespace

Environment ConfigManager::TargetEnvironment() {
  const Config* config = Current();
  for (std::size_t i = 0; config && i < environmentNames.size(); ++i)
    if (config->TargetEnv == environmentNames[i]) return static_cast<Environment>(i);
  // Missing settings and an unknown TargetEnv both end here.
  return Environment::Staging;
}

std::vector<std::string> ConfigManager::TargetServices() {
  std::vector<std::string> services;
  if (const auto* sections = SectionsOf(TargetEnvironment()))
    for (const auto& [service, section] : *sections) services.push_back(service);
  return services;
}

const engine::Json* ConfigManager::Find(Environment environment, const std::string& service) {
  const auto* sections = SectionsOf(environment);
  // Without sections this is a mere default iterator, which must not be compared or followed. The
  // next line therefore tests sections first.
  const auto found = sections ? sections->find(service) : decltype(sections->end()){};
  if (sections && found != sections->end()) return &found->second;
  TSNLogger::LogWarning(std::string(fileName) + " has no section '" + service + "' for this environment");
  return nullptr;
}

}  // namespace platform
