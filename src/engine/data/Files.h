#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Clock.h"

namespace engine {

enum class FileReaders { Anybody, Owner };

// The program's own files, which outlive it. Paths are relative to one folder, with "/" between their parts; one that
// begins with "/" is taken as it is. Every operation may throw, with the file's name in the message.
class Files {
 public:
  // Before anybody has said where, and after an empty text, it is one that goes away with the program.
  static void SetFolder(std::string folder);
  static const std::string& Folder();

  // Nothing when there is no such file.
  static std::optional<std::string> Read(std::string_view path);
  // Whole or not at all; folders on the way are made.
  static void Write(std::string_view path, std::string_view content, FileReaders readers = FileReaders::Anybody);
  static void Append(std::string_view path, std::string_view content);

  static bool Exists(std::string_view path);
  // Fails if there is something at `to`.
  static void Move(std::string_view from, std::string_view to);
  // A file, or a folder with all that is in it. What is missing is no error.
  static void Delete(std::string_view path);

  struct Entry {
    std::string name;
    bool isFolder = false;
    std::uint64_t size = 0;
    DateTicks changed = 0;  // UTC
  };
  // What stands directly in a folder, by name; nothing when there is no such folder.
  static std::vector<Entry> List(std::string_view folder);

  // Checks that a text from outside can name one file or folder and nothing else: no separators, no "..".
  static bool IsPathPart(std::string_view text);
  // The text itself; throws when it is none.
  static std::string PathPart(std::string_view text);
};

}  // namespace engine
