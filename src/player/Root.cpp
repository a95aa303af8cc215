/*
 * Keeps one data root for the current world and moves it between binary assets, other files and
 * JSON texts. Data() loads it on demand by way of Reload, LoadBinary and Replace. The postfix only
 * chooses the file name, so a root that is already loaded stays until Reload is called. Loading
 * and saving catch their own exceptions in function-level handlers; loaders then return null or
 * false, and it is Data() that turns a missing root into an exception.
 */
#include "player/Root.h"

#include <fmt/format.h>

#include <stdexcept>

#include "engine/data/Files.h"
#include "engine/data/Json.h"
#include "engine/data/Resources.h"
#include "foundation/Assertion.h"
#include "foundation/Guard.h"
#include "foundation/TSNLogger.h"
#include "player/JsonFileSystem.h"
#include "puzzle/level/DataBuilder.h"

namespace {

constexpr const char* typeName = "Data.Root";
// Members that have a text of their own.
constexpr const char* linked[] = {"levelData", "itemUnlockLevel"};

std::unique_ptr<Data::Root> FromBytes(std::string_view bytes) {
  Data::LevelIndex index;
  DataBuilder::Deserialize(bytes, index);
  return std::make_unique<Data::Root>(index);
}

}  // namespace

::Data::Root& Root::Data() {
  // A reference to the owner itself, so that the second test sees what Reload has put there.
  const std::unique_ptr<::Data::Root>& instance = Now().instance;
  if (!instance) Reload();
  if (!instance) throw std::runtime_error("there is no data root");
  return *instance;
}

// Unlike Replace, this carries nothing over from the former root, not even its currentLevel.
// References that Data() gave out before must not be used afterwards.
void Root::SetStaticInstance(std::unique_ptr<::Data::Root> root) {
  Assertion::Check(root != nullptr, "the data root is missing");
  Now().instance = std::move(root);
}

// A level may be in play: it stays the chosen one.
void Root::Replace(std::unique_ptr<::Data::Root> root) {
  std::unique_ptr<::Data::Root>& instance = Now().instance;
  // Has to happen before the assignment below destroys the old root. A failed load arrives as
  // null: it empties the instance, and the next Data() call loads again.
  if (root && instance) root->currentLevel = std::move(instance->currentLevel);
  instance = std::move(root);
}

void Root::SetPostfix(const std::string& name) {
  TSNLogger::Log("DataContainer.SetPostfix : " + name);
  Now().postfix = name;
}

std::string Root::FileName() {
  const std::string& postfix = GetPostfix();
  // Gives "Data.Root.bin" without a postfix, and "Data.Root.x.bin" for a postfix that PathPart
  // turns into "x".
  return postfix.empty() ? fmt::format("{}.bin", typeName)
                         : fmt::format("{}.{}.bin", typeName, engine::Files::PathPart(postfix));
}

std::unique_ptr<::Data::Root> Root::LoadBinary() try {
  const std::string name = FileName();
  const auto file = engine::Resources::Load<engine::TextAsset>(name);
  if (!file) throw std::runtime_error("there is no data root " + name);
  auto root = FromBytes(file->text);
  TSNLogger::Log(name + " Binary Loading done");
  return root;
}
FAILS_WITH({})

bool Root::LoadBinaryFromFile(const std::string& path) try {
  TSNLogger::Log("start loading down loaded file : " + path);
  const auto content = engine::Files::Read(path);
  if (!content) throw std::runtime_error("there is no file " + path);
  // The bytes are turned into a root before Replace is called, so if that throws, the present root
  // stays in use.
  Replace(FromBytes(*content));
  return true;
}
FAILS_WITH(false)

void Root::SaveBinary(const ::Data::Root& root) try {
  // Without a postfix the file is "Data.Root.bin.bytes"; LoadBinary asks for the same name without
  // ".bytes".
  const std::string path = engine::Resources::Folder() + "/" + FileName() + ".bytes";
  engine::Files::Write(path, DataBuilder::Serialize(root.Index()));
  TSNLogger::Log(path + " Saving Done");
}
FAILS_WITH()

std::unique_ptr<::Data::Root> Root::Load() try {
  engine::Json json = engine::Json::Parse(JsonFileSystem::Read(typeName));
  // In the root's own text a linked member holds just the name of another text. It is replaced by
  // the content of that text here, so that FromJson sees one whole tree.
  for (const char* name : linked) json[name] = engine::Json::Parse(JsonFileSystem::Read(json.At(name).AsText()));
  ::Data::LevelIndex index;
  engine::FromJson(json, index);
  return std::make_unique<::Data::Root>(index);
}
FAILS_WITH({})

void Root::Save(const ::Data::Root& root) try {
  ::Data::LevelIndex index = root.Index();
  // The keys must be set before ToJson, which takes the index as it is at that moment.
  index.SetKeys();
  engine::Json json = engine::ToJson(index);
  // Takes the member's content out for a text of its own and leaves the member's name in its
  // place, the link that Load follows. The root's text is therefore written after this loop.
  for (const char* name : linked) JsonFileSystem::Write(name, std::exchange(json[name], engine::Json(name)).Text());
  JsonFileSystem::Write(typeName, json.Text());
}
FAILS_WITH()
