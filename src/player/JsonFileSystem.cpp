/*
 * Gives access to two separate stores: Read takes named texts from the resources, while
 * LoadContext and SaveContext keep the player's records in the preferences under their keys.
 * Callers go through Current, which falls back to ResourceFileSystem.
 */
#include "player/JsonFileSystem.h"

#include "engine/data/Files.h"
#include "engine/data/Preferences.h"
#include "engine/data/Resources.h"
#include "foundation/Guard.h"
#include "foundation/TSNLogger.h"
#include "player/Root.h"

std::unique_ptr<IJsonFileSystem>& JsonFileSystem::Installed() {
  return World::Current().Own<std::unique_ptr<IJsonFileSystem>>();
}

IJsonFileSystem& JsonFileSystem::Current() {
  // Only when nothing is installed, so another file system has to be put in before the first use
  // or replace this one.
  if (!Installed()) Installed() = std::make_unique<ResourceFileSystem>();
  return *Installed();
}

std::string ResourceFileSystem::Read(std::string_view name) try {
  const std::string& dataSet = Root::GetPostfix();
  // With postfix "B" the name "x" is looked up as "text/B/x", without one as "text/x".
  const std::string folder = dataSet.empty() ? "" : engine::Files::PathPart(dataSet) + "/";
  const auto text = engine::Resources::Load<engine::TextAsset>("text/" + folder + engine::Files::PathPart(name));
  return text ? text->text : "";
}
FAILS_WITH({})

void ResourceFileSystem::Write(std::string_view name, std::string_view) {
  TSNLogger::LogError("ResourceFileSystem.Write is not implemented while writing " + std::string(name));
}

std::string ResourceFileSystem::LoadContext(std::string_view key) try { return engine::Preferences::GetText(key); }
FAILS_WITH({})

void ResourceFileSystem::SaveContext(std::string_view key, std::string_view content) try {
  engine::Preferences::SetText(key, content);
}
FAILS_WITH()
