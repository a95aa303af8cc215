#pragma once

#include <string>

#include "engine/data/Files.h"
#include "engine/data/Json.h"
#include "engine/data/Resources.h"
#include "foundation/Guard.h"
#include "foundation/Host.h"

// A record of settings that comes with the game and that everybody shares. The class derives from this with itself as
// T, is described for JSON, and says where its asset lies:
//   static constexpr std::string_view assetPath = "Serialization/ZadiVarerConfig";
template <class T>
class SingletonScriptableBase {
 public:
  // Throws as long as there is no such asset.
  static T& Instance() {
    engine::Asset<T>& asset = World::Current().Own<Shared>().asset;
    if (!asset) {
      asset = engine::Resources::Load<T>(T::assetPath);
      asset->OnInitialize();
    }
    return *asset;
  }
  // Once, when the record has been read.
  void OnInitialize() {}

 private:
  struct Shared {
    engine::Asset<T> asset;
  };
};

// The same for a record that tools change.
template <class T>
class BidirectionalScriptableBase : public SingletonScriptableBase<T> {
 public:
  static std::string ExternalPath() { return engine::Resources::Folder() + "/" + std::string(T::assetPath) + ".asset"; }

  // Writes the asset itself, which the game reads from its next start on. What stands there before the record stays.
  // False when it could not be written.
  bool Save() const try {
    const std::string before = engine::Files::Read(ExternalPath()).value_or("");
    engine::Json record = engine::ToJson(static_cast<const T&>(*this));
    record.AsObject().insert(record.AsObject().begin(), {"is", engine::TypeName<T>()});
    engine::Files::Write(ExternalPath(), before.substr(0, before.find('{')) + record.Text({.indented = true}) + "\n");
    return true;
  }
  FAILS_WITH(false)

  // Takes what the file names and leaves the rest. False when nothing can be read.
  static bool LoadAndOverwrite(const std::string& path, T& instance) try {
    engine::ReadJsonText(engine::Files::Read(path).value(), instance);
    return true;
  }
  FAILS_WITH(false)
};

// A record in a JSON text among the assets, with one to fall back on.
template <class T>
class JsonTextAssetLoader {
 public:
  JsonTextAssetLoader(std::string path, T defaultInstance)
      : path_(std::move(path)), default_(std::move(defaultInstance)) {}

  // False with the default when there is no such text, or none that can be read.
  bool TryLoad(T& instance) const try {
    instance = default_;
    const auto asset = engine::Resources::Load<engine::TextAsset>(path_);
    if (!asset) return false;
    instance = engine::FromJsonText<T>(asset->text);
    return true;
  }
  FAILS_WITH(false)

 private:
  std::string path_;
  T default_;
};
