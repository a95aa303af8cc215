#pragma once

#include <memory>
#include <string>
#include <string_view>

// Where the data set's texts and the player's records are kept.
class IJsonFileSystem {
 public:
  virtual ~IJsonFileSystem() = default;

  // A text of the data set, empty when there is none.
  virtual std::string Read(std::string_view name) = 0;
  virtual void Write(std::string_view name, std::string_view content) = 0;
  // The player's record under a key, empty when there is none.
  virtual std::string LoadContext(std::string_view key) = 0;
  virtual void SaveContext(std::string_view key, std::string_view content) = 0;
};

// The one that is in use; tools install their own.
class JsonFileSystem {
 public:
  static bool HasValidFileSystem() { return Installed() != nullptr; }
  static void SetFileSystem(std::unique_ptr<IJsonFileSystem> fileSystem) { Installed() = std::move(fileSystem); }

  static std::string Read(std::string_view name) { return Current().Read(name); }
  static void Write(std::string_view name, std::string_view content) { Current().Write(name, content); }
  static std::string LoadContext(std::string_view key) { return Current().LoadContext(key); }
  static void SaveContext(std::string_view key, std::string_view content) { Current().SaveContext(key, content); }

 private:
  static std::unique_ptr<IJsonFileSystem>& Installed();
  static IJsonFileSystem& Current();
};

// The player's: records are preferences, texts come from the program's assets and are never written.
class ResourceFileSystem : public IJsonFileSystem {
 public:
  std::string Read(std::string_view name) override;
  void Write(std::string_view name, std::string_view content) override;
  std::string LoadContext(std::string_view key) override;
  void SaveContext(std::string_view key, std::string_view content) override;
};
