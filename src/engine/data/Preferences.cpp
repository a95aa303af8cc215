/*
 * Keeps all values in memory and writes what has changed to a store on disk. Reads touch only
 * state.values; setting and deleting also note the key in state.changed and arm a saver that runs
 * at the end of the world's frame. That saver, Save and Scope all end in WriteAll, which leaves
 * the notes in place until a write succeeds. Open begins with a blank state. A damaged store is
 * replaced from memory, while a second copy beside the file can give back what the damage took.
 */
#include "engine/data/Preferences.h"

#include <fmt/format.h>

#include <filesystem>
#include <utility>

#include "engine/core/Log.h"
#include "engine/core/World.h"
#include "engine/data/KeptPreferences.h"
#include "engine/data/PreferenceStore.h"

namespace engine {

namespace {

struct State {
  std::string file;  // without one the values live in memory only
  std::unique_ptr<PreferenceStore> store;
  bool isRefused = false;  // the file is another program's, or cannot be written
  bool wasDamaged = false;
  bool isKept = false;  // beside the file, as it is now
  PreferenceValues lost;

  PreferenceValues values;
  // What the store does not know yet.
  std::set<std::string, std::less<>> changed;
  bool isEmptied = false;
  bool isTried = true;  // since the last change
  bool hasFailed = false;
};
State state;
std::function<void()> onFailure, onLateDamage;
int openScopes = 0;

std::string KeptFile() { return state.file + ".last"; }

// What the last sound start had and is not there any more.
void FindLost() {
  state.wasDamaged = true;
  if (!std::filesystem::exists(KeptFile())) return;
  state.lost = PreferenceStore::Salvage(KeptFile());
  // What could still be read is not lost: with a and b in the copy and only a in the values, b
  // alone remains here.
  std::erase_if(state.lost, [](const auto& value) { return state.values.contains(value.first); });
}

// A damaged store makes room for a new one, since all that it held is in memory.
void Renew() {
  // The old store lets go of the file before Replace puts another in its place. If Replace throws,
  // there is no store, and the next Write comes straight back here.
  state.store.reset();
  const std::string aside = PreferenceStore::Replace(state.file, state.values);
  Log::Error(fmt::format("{} was damaged: it is now {}, and a new one holds what could be read", state.file, aside));
  // A store reads its content into the map it is given. This one is thrown away, so the values in
  // memory stay as they are.
  PreferenceValues written;
  state.store = std::make_unique<PreferenceStore>(state.file, written);
}

void Write() {
  // There is no store after damage found by Open, or after a Renew that threw halfway.
  if (!state.store) return Renew();
  try {
    state.store->Write(state.values, state.changed, state.isEmptied);
  } catch (const StoreError& error) {
    // Other kinds go on to WriteAll, which logs them and keeps the changes for another try.
    if (error.kind != StoreError::Damage) throw;
    Renew();
    if (onLateDamage) onLateDamage();
  }
}

// Whether all that is set lasts now.
bool WriteAll() {
  // Set even if the write then fails, so that a store that refuses is not asked again at the end
  // of each frame. NoteChange resets it.
  state.isTried = true;
  if (state.file.empty()) return true;
  if (state.isRefused) return false;
  // With no store it goes on even when nothing has changed, since Write then has to make one.
  if (state.store && state.changed.empty() && !state.isEmptied) return true;
  try {
    Write();
  } catch (const std::exception& error) {
    Log::Error(fmt::format("the preferences could not be saved: {}", error.what()));
    // The flag belongs to the state, so the listener hears of one failure for each Open at most.
    // The listener itself stays through an Open.
    if (!std::exchange(state.hasFailed, true) && onFailure) onFailure();
    return false;
  }
  // Reached only when the write succeeded; until then both notes stay and the next try covers them
  // again.
  state.changed.clear();
  state.isEmptied = false;
  return true;
}

// Whether it lasts through a power cut too.
bool Flush() try {
  // End asks WriteAll first, so there is no store here only when the values live in memory alone.
  if (state.store) state.store->Flush();
  return true;
}
FAILS_WITH(false)

// Makes each frame of its world end with a save, and the world itself.
struct FrameSaver {
  std::string scene = World::Current().SceneName();

  FrameSaver() {
    for (Event<>* end : {&World::Current().closes, &World::Current().ends})
      end->Add([] {
        if (!state.isTried) WriteAll();
      });
    // Compares names, so a frame that stays in its scene costs no tidying. The handler holds this
    // object, which must live as long as the event can fire.
    World::Current().closes.Add([this] {
      if (scene == World::Current().SceneName()) return;
      scene = World::Current().SceneName();
      Preferences::TidyUp();
    });
  }
};

// Also damaged ones that were set aside. What cannot be deleted keeps nobody from emptying the store.
void DeleteCopies() {
  std::error_code problem;
  std::filesystem::remove(KeptFile(), problem);
  // A bare file name has an empty parent path, which cannot be listed; the absolute path has a
  // real one.
  const std::filesystem::path store = std::filesystem::absolute(state.file);
  std::vector<std::filesystem::path> damaged;
  // Collected first and deleted afterwards, since it is unspecified whether a running iterator
  // still shows files that are deleted meanwhile.
  for (const auto& entry : std::filesystem::directory_iterator(store.parent_path(), problem))
    if (entry.path().filename().string().starts_with(store.filename().string() + ".damaged-"))
      damaged.push_back(entry.path());
  for (const auto& copy : damaged) std::filesystem::remove(copy, problem);
}

// Without a world no frame will end, so the change waits for a Save or the end of a Scope.
void NoteChange() {
  state.isTried = false;
  if (World::Exists()) World::Current().Own<FrameSaver>();
}

template <class T>
T Get(std::string_view key, T fallback) {
  const auto found = state.values.find(key);
  if (found == state.values.end()) return fallback;
  const T* value = std::get_if<T>(&found->second);
  return value ? *value : fallback;
}

// Setting an equal value notes nothing and causes no write. The kind counts too: the float 3
// differs from the integer 3.
void Set(std::string_view key, PreferenceValue value) {
  const auto found = state.values.find(key);
  if (found == state.values.end())
    state.values.emplace(key, std::move(value));
  else if (found->second != value)
    found->second = std::move(value);
  else
    return;
  state.changed.emplace(key);
  NoteChange();
}

}  // namespace

Preferences::Store Preferences::Open(const std::string& file) {
  state = State();
  state.file = file;
  if (file.empty()) return Store::Ready;
  try {
    if (const auto folder = std::filesystem::path(file).parent_path(); !folder.empty())
      std::filesystem::create_directories(folder);
    try {
      // The constructor fills state.values; if it throws, the catch below decides by the kind of
      // error.
      state.store = std::make_unique<PreferenceStore>(file, state.values);
      // A file that was cut off to nothing looks like a new one.
      if (state.values.empty() && std::filesystem::exists(KeptFile())) FindLost();
      return Store::Ready;
    } catch (const StoreError& error) {
      Log::Error(fmt::format("{}: {}", file, error.what()));
      // Anything but damage leaves the file alone from now on: WriteAll returns false before it
      // reaches Write.
      state.isRefused = error.kind != StoreError::Damage;
      // The constructor may have read some values before it threw.
      state.values.clear();
      if (error.kind == StoreError::InUse) return Store::InUse;
    }
    state.values = PreferenceStore::Salvage(file);
    if (!state.isRefused) FindLost();
  } catch (const std::exception& error) {
    Log::Error(fmt::format("{}: {}", file, error.what()));
  }
  // After damage there is no store yet, so this write makes the new one through Renew. For a
  // refused file it gives false.
  return WriteAll() ? Store::Ready : Store::Unwritable;
}

std::string Preferences::GetText(std::string_view key, std::string_view fallback) {
  return Get(key, std::string(fallback));
}
int Preferences::GetInt(std::string_view key, int fallback) { return Get(key, fallback); }
float Preferences::GetFloat(std::string_view key, float fallback) { return Get(key, fallback); }

void Preferences::SetText(std::string_view key, std::string_view value) { Set(key, std::string(value)); }
void Preferences::SetInt(std::string_view key, int value) { Set(key, value); }
void Preferences::SetFloat(std::string_view key, float value) { Set(key, value); }

bool Preferences::Has(std::string_view key) { return state.values.contains(key); }

void Preferences::Delete(std::string_view key) {
  const auto found = state.values.find(key);
  if (found == state.values.end()) return;
  // Noted before the erase, because the key may be a view of the very text that the erase frees.
  state.changed.emplace(key);
  state.values.erase(found);
  NoteChange();
}

void Preferences::DeleteAll() {
  if (!state.file.empty()) DeleteCopies();
  state.lost.clear();
  state.values.clear();
  // Emptying the store covers all earlier changes; keys set after this are noted anew and go into
  // the emptied store.
  state.changed.clear();
  state.isEmptied = true;
  NoteChange();
}

void Preferences::SetAside(std::string_view key) {
  const auto found = state.values.find(key);
  if (found == state.values.end()) return;
  for (int number = 1;; ++number) {
    // For "deck" it tries "deck.unreadable-1", then 2 and so on, up to the first free name. If one
    // of them already holds the same value, nothing is added.
    const std::string aside = fmt::format("{}.unreadable-{}", key, number);
    const auto earlier = state.values.find(aside);
    if (earlier == state.values.end()) return Set(aside, PreferenceValue(found->second));
    if (earlier->second == found->second) return;
  }
}

// ---- what lasts ----

Preferences::Scope::Scope() { ++openScopes; }

// Of two nested scopes the inner takes openScopes from 2 to 1, and Save does nothing; the outer
// takes it to 0, and Save writes unless a frame is running. After End there is nothing left to do
// here.
Preferences::Scope::~Scope() {
  if (!isOpen_) return;
  --openScopes;
  Save();
}

bool Preferences::Scope::End() {
  // A second call does not count down again, but still writes and flushes. Scopes around this one
  // do not hold the write back.
  if (std::exchange(isOpen_, false)) --openScopes;
  return WriteAll() && Flush();
}

void Preferences::Save() {
  const bool isFrameRunning = World::Exists() && World::Current().IsInFrame();
  // Returning without a write loses nothing: isTried stays false, and the frame's end picks the
  // change up.
  if (openScopes == 0 && !isFrameRunning) WriteAll();
}

void Preferences::OnFailure(std::function<void()> listener) { onFailure = std::move(listener); }

void Preferences::TidyUp() try {
  if (state.store) state.store->TidyUp();
  // The copy is renewed once for each Open. After damage it is left alone, as it may still hold
  // what was lost.
  if (!state.isKept && !state.wasDamaged) KeptPreferences::Renew();
}
FAILS_WITH()

// ---- after damage ----

bool KeptPreferences::AreNeeded() { return state.wasDamaged; }
void KeptPreferences::OnLateDamage(std::function<void()> listener) { onLateDamage = std::move(listener); }

bool KeptPreferences::BringBack(const std::function<bool(std::string_view key)>& may) {
  bool hasCome = false;
  // Taking the list empties it, so each lost value is offered once. A value set since then wins
  // over the lost one, and may is not asked about it.
  for (auto& [key, value] : std::exchange(state.lost, {})) {
    if (state.values.contains(key) || !may(key)) continue;
    Set(key, std::move(value));
    hasCome = true;
  }
  return hasCome;
}

void KeptPreferences::Renew() try {
  // Set before the copy is made, so TidyUp does not try again after a failure.
  state.isKept = true;
  if (state.store) PreferenceStore::Copy(state.values, KeptFile());
}
FAILS_WITH()

}  // namespace engine
