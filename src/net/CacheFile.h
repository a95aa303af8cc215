#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <utility>

#include "engine/data/Json.h"
#include "foundation/Host.h"

// The last of what a server told, in a file that outlives the program. It is enciphered under the setting
// "CacheFilePassword" and gives the whole value or none, whatever happened to it. Reading and writing happen beside the
// main thread.
class CacheFile {
 public:
  using LivesLong = void;
  // They all lie in one folder.
  explicit CacheFile(std::string path) : path_(std::move(path)) {}
  // Whose it was may have left for good.
  static void DeleteAll();

  // Of values that come while one is being written, only the newest follows.
  template <class T>
  void Save(std::shared_ptr<const T> value) {
    next_ = [value = std::move(value)] { return engine::ToJsonText(*value); };
    if (!isSaving_) WriteNext().Forget();
  }
  // Nothing when there is no file, or none that can be read.
  template <class T>
  Task<std::shared_ptr<const T>> Load() const {
    co_return co_await Beside([path = path_, password = Password()]() -> std::shared_ptr<const T> {
      const std::optional<std::string> text = Read(path, password);
      return text ? std::make_shared<const T>(engine::FromJsonText<T>(*text)) : nullptr;
    });
  }

 private:
  static std::string Password();
  static std::optional<std::string> Read(const std::string& path, const std::string& password);
  static void Write(const std::string& path, const std::string& password, const std::string& text);
  Task<> WriteNext();

  const std::string path_;
  std::function<std::string()> next_;
  bool isSaving_ = false;
};
