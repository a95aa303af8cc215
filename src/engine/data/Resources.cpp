/*
 * Finds assets by name in one or two folders, loads them through a loader chosen by type, and
 * shares each loaded one until it is freed. The folders are listed at the first search after Open,
 * and files added later are not seen before the next Open. A loader may load further assets, so
 * Load calls itself through it and tracks the paths in progress to stop circles. Failed loads are
 * logged and not remembered, so the next request tries again.
 */
#include "engine/data/Resources.h"

#include <fmt/format.h>

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <map>

#include "engine/core/Log.h"

namespace fs = std::filesystem;

namespace engine {

// Without a slash rfind gives npos, and adding 1 wraps to 0, so the whole name is taken.
static std::string LastPart(std::string_view name) { return std::string(name.substr(name.rfind('/') + 1)); }

struct Resources::State {
  std::string folder = fs::absolute("assets").string();
  std::string standIns;  // a folder as well, or none
  bool isListed = false;
  std::multimap<std::string, File, std::less<>> files;      // by name
  std::multimap<std::string, std::string> namesByLastPart;  // of the same files
  // A map keeps references valid when others are added, and Load relies on it: a running loader
  // may make another type known.
  std::map<std::type_index, Loader> loaders;
  std::map<std::pair<std::type_index, std::string>, Loaded> loaded;
  std::vector<std::string> loading;  // the paths that are being read, each for the sake of the one before

  // Of files with one name and extension the first is taken.
  void List() {
    if (isListed) return;
    isListed = true;
    if (!standIns.empty()) List(standIns);
    List(folder);
  }
  void List(const std::string& folder) {
    if (!fs::is_directory(folder)) {
      Log::Error(folder + ": there is no such folder of assets");
      return;
    }
    for (const auto& entry : fs::recursive_directory_iterator(folder)) {
      if (!entry.is_regular_file()) continue;
      const std::string name = entry.path().lexically_relative(folder).replace_extension().generic_string();
      files.emplace(name, File{name, entry.path().string()});
      namesByLastPart.emplace(LastPart(name), name);
    }
  }

  const File* FindExactly(const Loader& loader, std::string_view name) {
    const auto [begin, end] = files.equal_range(name);
    for (const std::string& extension : loader.extensions)
      for (auto file = begin; file != end; ++file)
        if (file->second.path.ends_with(extension)) return &file->second;
    return nullptr;
  }
  const File* Find(const Loader& loader, std::string_view name) {
    List();
    if (const File* file = FindExactly(loader, name)) return file;
    if (!loader.byLastPart) return nullptr;
    // Only the last part counts here: "old/hero" finds "sprites/hero" if there is no exact match.
    // Of several, the first listed with a fitting extension is taken.
    const auto [begin, end] = namesByLastPart.equal_range(LastPart(name));
    for (auto found = begin; found != end; ++found)
      if (const File* file = FindExactly(loader, found->second)) return file;
    return nullptr;
  }
};

// As it is, save that a text does without a byte-order mark.
static std::shared_ptr<TextAsset> LoadText(const Resources::File& file) {
  std::string text = file.Read();
  if (text.starts_with("\xEF\xBB\xBF") && !file.path.ends_with(".bytes")) text.erase(0, 3);
  return std::make_shared<TextAsset>(std::move(text));
}

Resources::State& Resources::Shared() {
  static State state = [] {
    State made;
    made.loaders[typeid(TextAsset)] = {{".txt", ".json", ".csv", ".bytes"}, LoadText};
    return made;
  }();
  return state;
}

std::string Resources::File::Read() const {
  std::ifstream stream(path, std::ios::binary);
  // The size is taken beforehand, and a read that brings fewer bytes throws. Binary mode keeps the
  // bytes equal to that size.
  std::string content(fs::file_size(path), '\0');
  if (!stream.read(content.data(), static_cast<std::streamsize>(content.size())))
    throw std::runtime_error("cannot be read");
  return content;
}

// Loaders stay known. The new folders are listed only when something is next searched for.
void Resources::Open(const std::string& folder, const std::string& standIns) {
  State& state = Shared();
  state.folder = fs::absolute(folder).string();
  state.standIns = standIns;
  state.isListed = false;
  state.files.clear();
  state.namesByLastPart.clear();
  state.loaded.clear();
}

const std::string& Resources::Folder() { return Shared().folder; }

void Resources::AddLoader(std::type_index type, Loader loader) { Shared().loaders[type] = std::move(loader); }
bool Resources::HasLoader(std::type_index type) { return Shared().loaders.contains(type); }

Resources::Loaded Resources::Load(std::type_index type, std::string_view name) {
  State& state = Shared();
  const auto loader = state.loaders.find(type);
  // An unknown type is a mistake in the program and throws, while a missing file gives an empty
  // result.
  if (loader == state.loaders.end()) throw std::logic_error(fmt::format("nobody knows how to load '{}'", name));
  const File* file = state.Find(loader->second, name);
  if (!file) return {};
  return Load(type, loader->second, *file);
}

Resources::Loaded Resources::Load(std::type_index type, const Loader& loader, const File& file) {
  State& state = Shared();
  // The key is the file's full name, not the one asked for, so a search by last part shares the
  // asset with an exact one.
  if (const auto known = state.loaded.find({type, file.name}); known != state.loaded.end()) return known->second;
  // If A needs B and B needs A, the second request for A throws inside B's loader. Load logs that
  // for B and gives nothing, and a record A that refers to B then fails in turn.
  if (std::ranges::find(state.loading, file.path) != state.loading.end())
    throw std::runtime_error("it refers to itself");
  state.loading.push_back(file.path);
  std::shared_ptr<void> asset;
  // Catching here also makes sure that the path is taken off the list again, or later loads of it
  // would seem circular.
  try {
    asset = loader.load(file);
  } catch (const std::exception& error) {
    Log::Error(fmt::format("{}: {}", file.path, error.what()));
  }
  state.loading.pop_back();
  // A loader may also return null without an error, as for a record of another class; that is not
  // logged.
  if (!asset) return {};
  return state.loaded[{type, file.name}] = {std::move(asset), std::make_shared<const std::string>(file.name)};
}

bool Resources::IsLoaded(std::type_index type, std::string_view name) {
  State& state = Shared();
  const auto loader = state.loaders.find(type);
  const File* file = loader == state.loaders.end() ? nullptr : state.Find(loader->second, name);
  return file && state.loaded.contains({type, file->name});
}

std::vector<Resources::Loaded> Resources::LoadAll(std::type_index type, std::string_view folder) {
  State& state = Shared();
  state.List();
  // Throws for an unknown type, so the public template makes records known first.
  const Loader& loader = state.loaders.at(type);
  // The slash keeps "levels" from matching "levels2/a". An empty folder matches every name.
  const std::string prefix = folder.empty() ? "" : std::string(folder) + "/";
  std::vector<Loaded> all;
  // The names are sorted, so those with the prefix stand together. Going on with upper_bound skips
  // further files of the same name, and each name gives one asset at most.
  for (auto file = state.files.lower_bound(prefix); file != state.files.end() && file->first.starts_with(prefix);
       file = state.files.upper_bound(file->first)) {
    const File* found = state.FindExactly(loader, file->first);
    if (!found) continue;
    if (Loaded loaded = Load(type, loader, *found); loaded.asset) all.push_back(std::move(loaded));
  }
  return all;
}

// A count of 1 is this cache's own hold. If a record alone holds a sprite, freeing the record lets
// the sprite go too, in the same pass or the next; a pass that frees nothing ends the loop.
void Resources::FreeUnused() {
  // An asset that goes may be the last to hold another.
  while (std::erase_if(Shared().loaded, [](const auto& entry) { return entry.second.asset.use_count() == 1; }) > 0) {
  }
}

std::optional<Json> Resources::ReadRecord(const File& file, std::string_view typeName) {
  Json json = Json::Parse(file.Read());
  if (json.At("is").AsText() != typeName) return std::nullopt;
  return json;
}

}  // namespace engine
