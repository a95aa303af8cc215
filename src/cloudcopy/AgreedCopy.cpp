/*
 * Stores, enciphered in the preferences, what this device and the server last had in common, and
 * decides whether a copy from the server continues it. Current() loads the notes once for each
 * World and hands out a reference; changes outlast the program only after Keep(). AgreedWith
 * compares accounts, upload numbers and game names to find the common state.
 */
#include "cloudcopy/AgreedCopy.h"

#include "engine/data/Codecs.h"
#include "engine/data/Json.h"
#include "engine/data/Preferences.h"
#include "engine/data/Secrets.h"
#include "foundation/Host.h"
#include "foundation/RecordAside.h"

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

static CopyNotes Load() {
  const std::string stored = Preferences::GetText(notesKey);
  if (stored.empty()) return {};
  if (auto notes = ReadNotes(stored)) return std::move(*notes);
  // Unreadable notes are set aside before Forget, which writes new ones under the same key. They
  // come back with isLost set, whereas a device that never had notes starts with it unset.
  SetRecordAside(notesKey);
  CopyNotes lost;
  lost.Forget();
  return lost;
}

CopyNotes& CopyNotes::Current() {
  struct Loaded {
    CopyNotes notes = Load();
  };
  return World::Current().Own<Loaded>().notes;
}

void CopyNotes::Keep() const { Preferences::SetText(notesKey, engine::Secrets::Encipher(engine::ToJsonText(*this))); }

// The count of uploads stays, so that numbering does not begin again at 1, where an old number
// could pass for a new one.
void CopyNotes::Forget() {
  agreed = {};
  sent.reset();
  isLost = true;
  Keep();
}

std::string CopyNotes::DeviceId() {
  constexpr const char* key = "QSV_DEVICE_ID";
  if (!Preferences::Has(key)) Preferences::SetText(key, engine::NewGuid() + "_DEVICEID");
  return Preferences::GetText(key);
}

// It stands among the uploads, where older versions leave it.
static constexpr std::string_view gameName = "game ";

void AgreedCopy::BeginAnew() { uploads = {{std::string(gameName) + engine::NewGuid(), 1}}; }

std::string AgreedCopy::Name() const {
  // Keys are sorted, so those that begin with "game " follow directly from this bound. If the
  // first one there lacks the prefix, none has it.
  const auto found = uploads.lower_bound(std::string(gameName));
  return found != uploads.end() && found->first.starts_with(gameName) ? found->first : "";
}

std::optional<AgreedCopy> CopyNotes::AgreedWith(const AgreedCopy& theirs) const {
  const std::string device = DeviceId();
  // Checked before `agreed`, as it is the newer state. If the last upload was number 7 and the
  // server's copy has 7 for this device, it arrived and `sent` holds; with 6 the choice falls to
  // `agreed`. What was sent must itself hold this device's number, or at() throws.
  if (sent && sent->account == theirs.account)
    if (const auto arrived = theirs.uploads.find(device);
        arrived != theirs.uploads.end() && arrived->second == sent->uploads.at(device))
      return sent;
  // Fresh notes have an empty account, which must not count as a meeting. Differing names mean
  // that another game was put in place, so there is nothing in common.
  const bool haveMet = agreed.account == theirs.account && !agreed.account.empty() && agreed.Name() == theirs.Name();
  return haveMet ? std::optional(agreed) : std::nullopt;
}

}  // namespace vantor
