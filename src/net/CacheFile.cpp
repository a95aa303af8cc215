/*
 * Keeps one text per file, enciphered with AES under the SHA-256 of the password. Read undoes what
 * Write did and gives nothing if a step fails. Save leaves its value in next_ and starts WriteNext
 * unless that is already running; isSaving_ keeps it to one writer per object.
 */
#include "net/CacheFile.h"

#include "config/Configuration.h"
#include "engine/data/Codecs.h"
#include "engine/data/Files.h"
#include "foundation/Guard.h"

static constexpr std::size_t vectorSize = 16, sealSize = 32;

void CacheFile::DeleteAll() { engine::Files::Delete("dovozozadov/caches"); }

std::string CacheFile::Password() { return Configuration::Get<std::string>("CacheFilePassword", "8075"); }

// The start vector, then, enciphered, a seal that tells of any change, and the text.
void CacheFile::Write(const std::string& path, const std::string& password, const std::string& text) {
  // A fresh vector for each write makes equal texts give different files.
  const std::string vector = engine::SecureBytes(vectorSize);
  engine::Files::Write(path,
                       vector + engine::AesEncipher(engine::Sha256(text) + text, engine::Sha256(password), vector));
}

std::optional<std::string> CacheFile::Read(const std::string& path, const std::string& password) {
  const std::optional<std::string> bytes = engine::Files::Read(path);
  // Shorter bytes would make the substr below throw; exactly 16 pass, with nothing left to
  // decipher.
  if (!bytes || bytes->size() < vectorSize) return std::nullopt;
  const std::string_view all = *bytes;
  const auto plain = engine::AesDecipher(all.substr(vectorSize), engine::Sha256(password), all.substr(0, vectorSize));
  if (!plain || plain->size() < sealSize) return std::nullopt;
  std::string text = plain->substr(sealSize);
  // A wrong password that still deciphers to something is caught here, as are damaged bytes.
  if (engine::Sha256(text) != plain->substr(0, sealSize)) return std::nullopt;
  return text;
}

Task<> CacheFile::WriteNext() {
  isSaving_ = true;
  while (next_) {
    // Emptying next_ before the wait lets a value saved meanwhile count as new and be written in
    // the next round. Path and password are copied, so the work beside the main thread does not
    // touch this object; turning the value into JSON happens there too.
    const auto write = [path = path_, password = Password(), text = std::exchange(next_, {})] {
      Write(path, password, text());
    };
    try {
      co_await Beside(write);
    } catch (const std::exception&) {
      // Caught inside the loop, so a failed write is dropped but newer values still follow and
      // isSaving_ is reset. Left set, it would keep later calls of Save from starting a write.
      LogCaught(std::source_location::current());
    }
  }
  isSaving_ = false;
}
