/*
 * Keeps one short text in two files and mends them: Read looks at both, chooses the text and, if a
 * file it could read failed its check, writes both anew.
 */
#include "engine/data/KeptFile.h"

#include <exception>

#include "engine/core/Guard.h"
#include "engine/data/Codecs.h"

namespace engine {

KeptFile::KeptFile(std::string_view path, std::size_t size, FileReaders readers)
    : paths_{std::string(path), std::string(path) + ".copy"}, size_(size), readers_(readers) {}

bool KeptFile::Exists() const { return Files::Exists(paths_[0]) || Files::Exists(paths_[1]); }

std::optional<std::string> KeptFile::Read() const {
  std::optional<std::string> text, unchecked;
  std::exception_ptr failure;
  bool isWhole = true;
  for (const std::string& path : paths_) try {
      const std::string stored = Files::Read(path).value_or("");
      const auto checked = Checked(stored);
      isWhole = isWhole && checked;
      if (checked)
        text = checked;
      else if (stored.size() == size_)
        unchecked = stored;  // from before there was a check
    } catch (...) {
      failure = std::current_exception();
    }
  // A text without a check counts only when neither file passed; the Write below then gives it
  // one.
  if (!text) text = unchecked;
  // One unreadable file is enough to throw if the other gave no text, so that callers do not take
  // the text for missing.
  if (!text && failure) std::rethrow_exception(failure);
  if (text && !isWhole) try {
      Write(*text);
    } catch (...) {  // the disk may be full, and there is another start
      LogCaught(std::source_location::current());
    }
  return text;
}

void KeptFile::Write(std::string_view text) const {
  for (const std::string& path : paths_) Files::Write(path, WithCheck(text), readers_);
}

}  // namespace engine
