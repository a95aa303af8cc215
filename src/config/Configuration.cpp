/*
 * Keeps the parsed settings with the current World and fills them from a JSON text asset. The
 * plain and the waiting load both end in Take, which swaps the settings in only once the text has
 * parsed to an object. Open wraps the plain load, so that a JsonError leaves empty settings
 * instead of reaching the caller.
 */
#include "config/Configuration.h"

#include <algorithm>

#include "engine/core/Log.h"
#include "engine/data/Resources.h"
#include "engine/data/Text.h"
#include "foundation/TSNLogger.h"

using engine::Asset;
using engine::Json;
using engine::Resources;
using engine::TextAsset;

// A missing file counts as an empty object, not as damage.
static std::string TextOrDefault(const Asset<TextAsset>& asset) { return asset ? asset->text : "{}"; }

std::optional<Json>& Configuration::Settings() {
  struct Held {
    std::optional<Json> settings;
  };
  return World::Current().Own<Held>().settings;
}

void Configuration::LoadOrCreate() { Take(TextOrDefault(Resources::Load<TextAsset>(FileName))); }

RaisingTask<> Configuration::LoadOrCreateAsync() {
  Take(TextOrDefault(co_await Resources::LoadAsync<TextAsset>(FileName)));
}

// Whoever only wants a value plays on with his default.
void Configuration::Open() try { LoadOrCreate(); } catch (const engine::JsonError& error) {
  engine::Log::Error(engine::FormatText("{0} is damaged: {1}", FileName, error.what()));
  // An empty object counts as loaded, so the damaged file is not read again at each Get.
  Settings() = Json(Json::Members());
}

void Configuration::Take(const std::string& text) {
  Json settings = Json::Parse(text);
  try {
    settings.AsObject();
  } catch (const engine::JsonMappingError&) {
    engine::Log::Error(text + "을 json 역직렬화할 수 없습니다.");
    throw;
  }
  Settings() = std::move(settings);
}

// The settings must be loaded before. A null pointer means that the key is missing.
const Json* Configuration::FindExactly(const std::string& key) {
  const auto& members = Settings()->AsObject();
  const auto found = std::ranges::find(members, key, &Json::Member::name);
  return found == members.end() ? nullptr : &found->value;
}

// A null converts to text but not to a value; lists and objects convert to neither.
bool Configuration::HasConversion(const std::string& key, const Json& setting, bool toText) {
  if (!setting.IsList() && !setting.IsObject() && (toText || !setting.IsNull())) return true;
  engine::Log::Information(engine::FormatText("{0}로 캐스팅에 실패했습니다 >> key : {1}, value : {2}",
                                              toText ? "text" : "value", key, setting.Text()));
  return false;
}

void Configuration::LogLoadTime(double start) {
  const auto seconds = static_cast<float>(World::Current().clock.Real() - start);
  TSNLogger::Log("Configuration LoadTime : " + engine::NumberText(seconds));
}
