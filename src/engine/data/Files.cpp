#include "engine/data/Files.h"

#include <fcntl.h>
#include <fmt/format.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <cstring>
#include <filesystem>
#include <fstream>
#include <stdexcept>

#include "engine/data/ScratchFolder.h"

namespace fs = std::filesystem;

namespace engine {

namespace {

std::string folder;

fs::path At(std::string_view path) { return fs::path(Files::Folder()) / path; }

[[noreturn]] void Fail(const fs::path& path, std::string_view problem) {
  throw std::runtime_error(fmt::format("{}: {}", path.string(), problem));
}
[[noreturn]] void FailWithReason(const fs::path& path) { Fail(path, std::strerror(errno)); }

// The whole content under another name first, so that neither a failure nor a power cut leaves half a file.
void WriteWhole(const fs::path& path, std::string_view content, mode_t mode) {
  if (path.has_parent_path()) fs::create_directories(path.parent_path());
  const fs::path partial = path.string() + ".partial";
  const int file = ::open(partial.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, mode);
  if (file < 0) FailWithReason(partial);
  bool isWritten = true;
  while (isWritten && !content.empty()) {
    const ssize_t count = ::write(file, content.data(), content.size());
    isWritten = count >= 0 || errno == EINTR;
    if (count > 0) content.remove_prefix(static_cast<std::size_t>(count));
  }
  isWritten = isWritten && ::fsync(file) == 0;
  const int error = errno;
  ::close(file);
  if (isWritten && ::rename(partial.c_str(), path.c_str()) == 0) return;
  if (!isWritten) errno = error;
  const std::string reason = std::strerror(errno);
  ::unlink(partial.c_str());
  Fail(path, reason);
}

}  // namespace

void Files::SetFolder(std::string path) { folder = std::move(path); }
const std::string& Files::Folder() {
  if (!folder.empty()) return folder;
  static const ScratchFolder scratch;
  return scratch.Path();
}

std::optional<std::string> Files::Read(std::string_view path) {
  const fs::path file = At(path);
  if (!fs::is_regular_file(file)) return std::nullopt;
  // The size of this very file: another one may take its place meanwhile.
  std::ifstream stream(file, std::ios::binary | std::ios::ate);
  std::string content(static_cast<std::size_t>(std::max<std::streamoff>(stream.tellg(), 0)), '\0');
  stream.seekg(0);
  if (!stream.read(content.data(), static_cast<std::streamsize>(content.size()))) FailWithReason(file);
  return content;
}

void Files::Write(std::string_view path, std::string_view content, FileReaders readers) {
  WriteWhole(At(path), content, readers == FileReaders::Owner ? 0600 : 0644);
}

void Files::Append(std::string_view path, std::string_view content) {
  const fs::path file = At(path);
  if (file.has_parent_path()) fs::create_directories(file.parent_path());
  std::ofstream stream(file, std::ios::binary | std::ios::app);
  if (!stream.write(content.data(), static_cast<std::streamsize>(content.size())).flush()) FailWithReason(file);
}

bool Files::Exists(std::string_view path) { return fs::exists(At(path)); }

void Files::Move(std::string_view from, std::string_view to) {
  if (Exists(to)) Fail(At(to), "there is something of this name");
  fs::rename(At(from), At(to));
}

void Files::Delete(std::string_view path) { fs::remove_all(At(path)); }

std::vector<Files::Entry> Files::List(std::string_view path) {
  std::vector<Entry> entries;
  if (!fs::is_directory(At(path))) return entries;
  for (const auto& found : fs::directory_iterator(At(path))) {
    struct stat facts{};
    if (::stat(found.path().c_str(), &facts) != 0) continue;  // gone meanwhile
    const bool isFolder = S_ISDIR(facts.st_mode);
    entries.push_back({found.path().filename().string(), isFolder,
                       isFolder ? 0 : static_cast<std::uint64_t>(facts.st_size),
                       yearOneToEpoch + facts.st_mtim.tv_sec * ticksPerSecond + facts.st_mtim.tv_nsec / 100});
  }
  std::ranges::sort(entries, {}, &Entry::name);
  return entries;
}

bool Files::IsPathPart(std::string_view text) {
  const bool isPlain =
      std::ranges::none_of(text, [](unsigned char c) { return c < 32 || c == '/' || c == '\\' || c == 127; });
  return isPlain && !text.empty() && text.size() <= 255 && text != "." && text.find("..") == text.npos;
}

std::string Files::PathPart(std::string_view text) {
  if (!IsPathPart(text)) throw std::invalid_argument(fmt::format("'{}' cannot name a file", text));
  return std::string(text);
}

}  // namespace engine
