#include "engine/data/Preferences.h"

#include <fmt/format.h>
#include <sqlite3.h>

#include <filesystem>
#include <map>
#include <memory>
#include <set>
#include <variant>

#include "engine/core/Log.h"
#include "engine/core/World.h"

namespace engine {

namespace {

using Value = std::variant<std::string, int, float>;

struct StoreError : std::runtime_error {
  explicit StoreError(sqlite3* store) : runtime_error(sqlite3_errmsg(store)), code(sqlite3_errcode(store)) {}
  bool IsDamage() const { return code == SQLITE_CORRUPT || code == SQLITE_NOTADB; }
  int code;
};

class Statement {
 public:
  Statement(sqlite3* store, const char* text) : store_(store) {
    if (sqlite3_prepare_v2(store, text, -1, &statement_, nullptr) != SQLITE_OK) throw StoreError(store);
  }
  Statement(const Statement&) = delete;
  ~Statement() { sqlite3_finalize(statement_); }

  void Bind(int place, const std::string& text) {
    sqlite3_bind_text64(statement_, place, text.data(), text.size(), SQLITE_STATIC, SQLITE_UTF8);
  }
  void Bind(int place, int number) { sqlite3_bind_int(statement_, place, number); }
  void Bind(int place, float number) { sqlite3_bind_double(statement_, place, number); }

  // Whether there is another row.
  bool Step() {
    const int result = sqlite3_step(statement_);
    if (result != SQLITE_ROW && result != SQLITE_DONE) throw StoreError(store_);
    return result == SQLITE_ROW;
  }
  void Run() {
    Step();
    sqlite3_reset(statement_);
  }

  std::string Text(int column) const {
    const auto* text = reinterpret_cast<const char*>(sqlite3_column_text(statement_, column));
    return text ? std::string(text, static_cast<std::size_t>(sqlite3_column_bytes(statement_, column))) : std::string();
  }
  Value Any(int column) const {
    switch (sqlite3_column_type(statement_, column)) {
      case SQLITE_INTEGER: return sqlite3_column_int(statement_, column);
      case SQLITE_FLOAT: return static_cast<float>(sqlite3_column_double(statement_, column));
      default: return Text(column);
    }
  }

 private:
  sqlite3* store_;
  sqlite3_stmt* statement_ = nullptr;
};

void Run(sqlite3* store, const char* text) {
  if (sqlite3_exec(store, text, nullptr, nullptr, nullptr) != SQLITE_OK) throw StoreError(store);
}

using Store = std::unique_ptr<sqlite3, int (*)(sqlite3*)>;
using Values = std::map<std::string, Value, std::less<>>;

struct State {
  Store store{nullptr, sqlite3_close};
  Values values;
  // What the store does not know yet.
  std::set<std::string, std::less<>> changed;
  bool isEmptied = false;
  bool isTried = true;  // since the last change
};
State state;
int openScopes = 0;

Store OpenStore(const std::string& file, Values& values) {
  sqlite3* opened = nullptr;
  const int result = sqlite3_open(file.c_str(), &opened);
  Store store(opened, sqlite3_close);
  if (result != SQLITE_OK) throw StoreError(opened);
  // Nobody else may write while this program holds the values in memory. The log beside the file makes a Save cheap:
  // it outlives the program at once, and a power cut costs at most the last moments, never the store.
  Run(opened,
      "PRAGMA locking_mode = EXCLUSIVE; PRAGMA journal_mode = WAL; PRAGMA synchronous = NORMAL;"
      "CREATE TABLE IF NOT EXISTS preferences (key TEXT PRIMARY KEY, value) WITHOUT ROWID;");
  Statement all(opened, "SELECT key, value FROM preferences");
  while (all.Step()) values.emplace(all.Text(0), all.Any(1));
  return store;
}

void SetAside(const std::string& file) {
  std::string aside;
  for (int number = 1; std::filesystem::exists(aside = fmt::format("{}.damaged-{}", file, number));) ++number;
  std::filesystem::rename(file, aside);
  for (const char* companion : {"-wal", "-shm"})
    if (std::filesystem::exists(file + companion)) std::filesystem::rename(file + companion, aside + companion);
  Log::Error(fmt::format("{} cannot be read: it is now {}, and the preferences begin anew", file, aside));
}

template <class T>
T Get(std::string_view key, T fallback) {
  const auto found = state.values.find(key);
  if (found == state.values.end()) return fallback;
  const T* value = std::get_if<T>(&found->second);
  return value ? *value : fallback;
}

bool WriteAll();

// Makes each frame of its world end with a save, and the world itself.
struct FrameSaver {
  FrameSaver() {
    for (Event<>* end : {&World::Current().closes, &World::Current().ends})
      end->Add([] {
        if (!state.isTried) WriteAll();
      });
  }
};

void NoteChange() {
  state.isTried = false;
  if (World::Exists()) World::Current().Own<FrameSaver>();
}

void Set(std::string_view key, Value value) {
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

void WriteChanges(sqlite3* store) {
  Run(store, "BEGIN IMMEDIATE");
  if (state.isEmptied) Run(store, "DELETE FROM preferences");
  Statement set(store, "INSERT OR REPLACE INTO preferences VALUES (?, ?)");
  Statement remove(store, "DELETE FROM preferences WHERE key = ?");
  for (const std::string& key : state.changed) {
    const auto found = state.values.find(key);
    Statement& statement = found == state.values.end() ? remove : set;
    statement.Bind(1, key);
    if (found != state.values.end()) std::visit([&](const auto& value) { statement.Bind(2, value); }, found->second);
    statement.Run();
  }
  Run(store, "COMMIT");
}

// Whether all that is set lasts now.
bool WriteAll() {
  state.isTried = true;
  const bool isChanged = state.isEmptied || !state.changed.empty();
  if (!state.store || !isChanged) return true;
  try {
    WriteChanges(state.store.get());
  } catch (const std::exception& error) {
    Log::Error(fmt::format("the preferences could not be saved: {}", error.what()));
    sqlite3_exec(state.store.get(), "ROLLBACK", nullptr, nullptr, nullptr);
    return false;
  }
  state.changed.clear();
  state.isEmptied = false;
  return true;
}

}  // namespace

void Preferences::Open(const std::string& file) {
  state = State();
  if (file.empty()) return;
  try {
    if (const auto folder = std::filesystem::path(file).parent_path(); !folder.empty())
      std::filesystem::create_directories(folder);
    try {
      state.store = OpenStore(file, state.values);
    } catch (const StoreError& error) {
      if (!error.IsDamage()) throw;
      state.values.clear();
      SetAside(file);
      state.store = OpenStore(file, state.values);
    }
  } catch (const std::exception& error) {
    Log::Error(fmt::format("{}: {}; what is set now will not last", file, error.what()));
  }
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
  state.changed.emplace(key);
  state.values.erase(found);
  NoteChange();
}

void Preferences::DeleteAll() {
  state.values.clear();
  state.changed.clear();
  state.isEmptied = true;
  NoteChange();
}

// ---- what lasts ----

Preferences::Scope::Scope() { ++openScopes; }

Preferences::Scope::~Scope() {
  if (!isOpen_) return;
  --openScopes;
  Save();
}

bool Preferences::Scope::End() {
  if (std::exchange(isOpen_, false)) --openScopes;
  return WriteAll();
}

void Preferences::Save() {
  const bool isFrameRunning = World::Exists() && World::Current().IsInFrame();
  if (openScopes == 0 && !isFrameRunning) WriteAll();
}

}  // namespace engine
