#include "cloudcopy/AgreedCopy.h"

#include "engine/data/Codecs.h"
#include "engine/data/Json.h"
#include "engine/data/Preferences.h"
#include "engine/data/Secrets.h"
#include "foundation/Host.h"
#include "foundation/TSNLogger.h"

using engine::Preferences;

namespace vantor {

static constexpr const char* notesKey = "DUPLANE_AGREED_COPY";

static std::optional<CopyNotes> ReadNotes(const std::string& stored) try {
  const auto text = engine::Secrets::Decipher(stored);
  if (!text) return std::nullopt;
  return engine::FromJsonText<CopyNotes>(*text);
} catch (const engine::JsonError&) {
  return std::nullopt;
}

// Without its notes the device meets the account's copy as if for the first time.
static CopyNotes Load() {
  const std::string stored = Preferences::GetText(notesKey);
  if (stored.empty()) return {};
  if (auto notes = ReadNotes(stored)) return std::move(*notes);
  TSNLogger::LogError("Duplane :: the agreed copy cannot be read. It is set aside");
  Preferences::SetAside(notesKey);
  return {};
}

CopyNotes& CopyNotes::Current() {
  struct Loaded {
    CopyNotes notes = Load();
  };
  return World::Current().Own<Loaded>().notes;
}

void CopyNotes::Keep() const { Preferences::SetText(notesKey, engine::Secrets::Encipher(engine::ToJsonText(*this))); }

std::string CopyNotes::DeviceId() {
  constexpr const char* key = "QSV_DEVICE_ID";
  if (!Preferences::Has(key)) Preferences::SetText(key, engine::NewGuid() + "_DEVICEID");
  return Preferences::GetText(key);
}

std::optional<AgreedCopy> CopyNotes::AgreedWith(const AgreedCopy& theirs) const {
  const std::string device = DeviceId();
  if (sent && sent->account == theirs.account)
    if (const auto arrived = theirs.uploads.find(device);
        arrived != theirs.uploads.end() && arrived->second == sent->uploads.at(device))
      return sent;
  return agreed.account == theirs.account && !agreed.account.empty() ? std::optional(agreed) : std::nullopt;
}

}  // namespace vantor
