#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <typeindex>
#include <vector>

#include "engine/core/Coroutine.h"
#include "engine/core/Life.h"
#include "engine/data/Json.h"

namespace engine {

// Holds an asset and keeps it in memory: a sprite, a sound, a text, a settings record. Copies share it. Using an empty
// one throws MissingObject.
template <class T>
class Asset {
 public:
  Asset() = default;
  Asset(std::nullptr_t) {}
  // One that is made by code and bears this name.
  Asset(std::string name, std::shared_ptr<T> asset)
      : asset_(std::move(asset)), path_(std::make_shared<const std::string>(std::move(name))) {}

  explicit operator bool() const { return asset_ != nullptr; }
  T* operator->() const { return &**this; }
  T& operator*() const {
    if (!asset_) throw MissingObject();
    return *asset_;
  }
  // The last part of the name under which it was loaded, and the whole of that.
  std::string Name() const { return Path().substr(Path().rfind('/') + 1); }
  const std::string& Path() const {
    if (!asset_) throw MissingObject();
    return *path_;
  }
  friend bool operator==(const Asset& a, const Asset& b) { return a.asset_ == b.asset_; }

  // A record's JSON text names the assets that it refers to.
  Json ToJson() const { return *this ? Json(Path()) : Json(); }
  void FromJson(const Json& json);

 private:
  friend class Resources;
  std::shared_ptr<T> asset_;
  std::shared_ptr<const std::string> path_;
};

// A file's content as it is.
struct TextAsset {
  std::string text;
};

// What the program loads from its folder of assets. An asset's name is its path below that folder without the last
// extension: "levels/0.bin" is the file levels/0.bin.bytes. Files of different kinds may share a name. Each is loaded
// once and stays until FreeUnused finds that nobody holds it. Main thread.
class Resources {
 public:
  struct File {
    std::string name;
    std::string path;
    std::string Read() const;
  };

  // Another folder than "assets" in the working directory. Forgets what was loaded; whoever holds an asset keeps it.
  // Files in a second folder stand in for those of the same name.
  static void Open(const std::string& folder, const std::string& standIns = {});
  static const std::string& Folder();  // from the root of the file system

  // Nothing when there is no such asset, or one of another type. A damaged one is logged with its file's name and gives
  // nothing too. Types that are found `byLastPart` need no more than the end of the path, which is theirs alone.
  template <class T>
  static Asset<T> Load(std::string_view name);
  // The same in a later frame, or at once if it is in memory.
  template <class T>
  static Task<Asset<T>> LoadAsync(std::string name);
  // All assets of that type below a folder, by name.
  template <class T>
  static std::vector<Asset<T>> LoadAll(std::string_view folder);

  // Frees what nobody holds any more.
  static void FreeUnused();

  // How assets of a type are made from files with one of these extensions (".png"). `load` may throw. TextAsset is
  // known from the start, and so is every described record: from a file NAME.asset that holds
  // { "is": "RecordClass", ... } with the record's members.
  template <class T>
  static void AddLoader(std::vector<std::string> extensions, std::function<std::shared_ptr<T>(const File&)> load,
                        bool byLastPart = false) {
    AddLoader(typeid(T), {std::move(extensions), std::move(load), byLastPart});
  }

 private:
  struct Loader {
    std::vector<std::string> extensions;
    std::function<std::shared_ptr<void>(const File&)> load;
    bool byLastPart = false;
  };
  struct Loaded {
    std::shared_ptr<void> asset;
    std::shared_ptr<const std::string> name;
  };
  struct State;

  static State& Shared();
  static void AddLoader(std::type_index type, Loader loader);
  static bool HasLoader(std::type_index type);
  static Loaded Load(std::type_index type, std::string_view name);
  static Loaded Load(std::type_index type, const Loader& loader, const File& file);
  static bool IsLoaded(std::type_index type, std::string_view name);
  static std::vector<Loaded> LoadAll(std::type_index type, std::string_view folder);
  // The record's JSON, or nothing when the file holds a record of another class.
  static std::optional<Json> ReadRecord(const File& file, std::string_view typeName);

  template <class T>
  static void KnowRecord();
  template <class T>
  static Asset<T> Typed(Loaded loaded) {
    Asset<T> asset;
    asset.asset_ = std::static_pointer_cast<T>(std::move(loaded.asset));
    asset.path_ = std::move(loaded.name);
    return asset;
  }
};

// The name of a class without its namespaces.
template <class T>
constexpr std::string_view TypeName() {
  std::string_view name = __PRETTY_FUNCTION__;
  name = name.substr(name.find("[T = ") + 5);
  name.remove_suffix(1);
  const auto colon = name.rfind(':');
  return colon == std::string_view::npos ? name : name.substr(colon + 1);
}

template <class T>
void Resources::KnowRecord() {
  if constexpr (Described<T>) {
    if (HasLoader(typeid(T))) return;
    AddLoader<T>({".asset"}, [](const File& file) -> std::shared_ptr<T> {
      const auto json = ReadRecord(file, TypeName<T>());
      if (!json) return nullptr;
      auto record = std::make_shared<T>();
      engine::FromJson(*json, *record);
      return record;
    });
  }
}

template <class T>
Asset<T> Resources::Load(std::string_view name) {
  KnowRecord<T>();
  return Typed<T>(Load(typeid(T), name));
}

template <class T>
Task<Asset<T>> Resources::LoadAsync(std::string name) {
  if (!IsLoaded(typeid(T), name)) co_await NextFrame();
  co_return Load<T>(name);
}

template <class T>
std::vector<Asset<T>> Resources::LoadAll(std::string_view folder) {
  KnowRecord<T>();
  std::vector<Asset<T>> assets;
  for (Loaded& loaded : LoadAll(typeid(T), folder)) assets.push_back(Typed<T>(std::move(loaded)));
  return assets;
}

template <class T>
void Asset<T>::FromJson(const Json& json) {
  *this = {};
  if (json.IsNull()) return;
  *this = Resources::Load<T>(json.AsText());
  if (!*this) throw std::runtime_error("there is no " + std::string(TypeName<T>()) + " '" + json.AsText() + "'");
}

}  // namespace engine
