#include "engine/data/PreferenceStore.h"

#include <fmt/format.h>
#include <sqlite3.h>
#include <unistd.h>
#include <zlib.h>

#include <array>
#include <filesystem>
#include <fstream>

#include "engine/data/Files.h"
#include "engine/data/ScratchFolder.h"

namespace fs = std::filesystem;

namespace engine {

namespace {

constexpr int patience = 500;  // milliseconds for a program that is just about to end
constexpr std::size_t pageSize = 4096;
constexpr const char* makeTable =
    "CREATE TABLE IF NOT EXISTS preferences (key TEXT PRIMARY KEY, value, sum) WITHOUT ROWID";

bool IsWritable(const char* file) {
  return access(file, W_OK) == 0 && access(fs::absolute(file).parent_path().c_str(), W_OK) == 0;
}

StoreError::Kind KindOf(sqlite3* store, int problem) {
  switch (problem) {
    case SQLITE_BUSY:
    case SQLITE_LOCKED: return StoreError::InUse;
    // One wrong byte, and the store says of itself that it must not be written.
    case SQLITE_READONLY:
      return IsWritable(sqlite3_db_filename(store, "main")) ? StoreError::Damage : StoreError::Refusal;
    case SQLITE_CANTOPEN:
    case SQLITE_PERM:
    case SQLITE_FULL:
    case SQLITE_IOERR:
    case SQLITE_NOMEM: return StoreError::Refusal;
    default: return StoreError::Damage;
  }
}
StoreError ErrorOf(sqlite3* store) { return {sqlite3_errmsg(store), KindOf(store, sqlite3_errcode(store))}; }

using Connection = std::unique_ptr<sqlite3, int (*)(sqlite3*)>;
Connection Connect(const std::string& file) {
  sqlite3* opened = nullptr;
  const int result = sqlite3_open(file.c_str(), &opened);
  Connection store(opened, sqlite3_close);
  if (result != SQLITE_OK) throw ErrorOf(opened);
  sqlite3_busy_timeout(opened, patience);
  return store;
}

void Run(sqlite3* store, const char* text) {
  if (sqlite3_exec(store, text, nullptr, nullptr, nullptr) != SQLITE_OK) throw ErrorOf(store);
}

class Statement {
 public:
  Statement(sqlite3* store, const char* text) : store_(store) {
    if (sqlite3_prepare_v2(store, text, -1, &statement_, nullptr) != SQLITE_OK) throw ErrorOf(store);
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
    if (result != SQLITE_ROW && result != SQLITE_DONE) {
      const StoreError error = ErrorOf(store_);
      sqlite3_reset(statement_);
      throw error;
    }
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
  PreferenceValue Any(int column) const {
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

// The library itself keeps no watch over what stands in a row.
int SumOf(const std::string& key, const PreferenceValue& value) {
  const std::string text = std::visit([](const auto& held) { return fmt::format("{}", held); }, value);
  const std::string row = fmt::format("{}\n{}\n{}", key, value.index(), text);
  return static_cast<int>(crc32(0, reinterpret_cast<const Bytef*>(row.data()), static_cast<uInt>(row.size())));
}

// A row of "key, value, sum". Those of older versions have no sum.
bool IsWhole(const Statement& row) {
  const PreferenceValue sum = row.Any(2);
  return !std::holds_alternative<int>(sum) || std::get<int>(sum) == SumOf(row.Text(0), row.Any(1));
}

// The library finds most damage by itself, but not a wrong byte that hides rows or puts them out of order.
void Check(sqlite3* store) {
  Statement check(store, "PRAGMA quick_check(1)");
  if (check.Step() && check.Text(0) != "ok") throw StoreError(check.Text(0), StoreError::Damage);
}

void ReadAll(sqlite3* store, PreferenceValues& values) {
  Statement all(store, "SELECT key, value, sum FROM preferences ORDER BY key");
  for (std::string last; all.Step();) {
    std::string key = all.Text(0);
    if (!last.empty() && key <= last)
      throw StoreError(fmt::format("'{}' stands behind '{}'", key, last), StoreError::Damage);
    if (!IsWhole(all)) throw StoreError(fmt::format("'{}' has changed", key), StoreError::Damage);
    last = key;
    values.emplace_hint(values.end(), std::move(key), all.Any(1));
  }
}

bool HasSums(sqlite3* store) {
  Statement found(store, "SELECT count(*) FROM pragma_table_info('preferences') WHERE name = 'sum'");
  found.Step();
  return found.Any(0) == PreferenceValue(1);
}

std::set<std::string, std::less<>> KeysOf(const PreferenceValues& values) {
  std::set<std::string, std::less<>> keys;
  for (const auto& [key, value] : values) keys.insert(keys.end(), key);
  return keys;
}

void Insert(Statement& set, const std::string& key, const PreferenceValue& value) {
  set.Bind(1, key);
  std::visit([&](const auto& held) { set.Bind(2, held); }, value);
  set.Bind(3, SumOf(key, value));
  set.Run();
}

constexpr const char* setText = "INSERT OR REPLACE INTO preferences VALUES (?, ?, ?)";

// What the file of a sound store with these values holds.
std::string FileOf(const PreferenceValues& values) {
  const Connection store = Connect(":memory:");
  Run(store.get(), makeTable);
  Run(store.get(), "BEGIN");
  {
    Statement set(store.get(), setText);
    for (const auto& [key, value] : values) Insert(set, key, value);
  }
  Run(store.get(), "COMMIT");
  sqlite3_int64 size = 0;
  const std::unique_ptr<unsigned char, void (*)(void*)> bytes(sqlite3_serialize(store.get(), "main", &size, 0),
                                                              sqlite3_free);
  if (!bytes) throw ErrorOf(store.get());
  return {reinterpret_cast<const char*>(bytes.get()), static_cast<std::size_t>(size)};
}

// The store and the log beside it, which holds the latest changes.
constexpr std::array companions = {"", "-wal"};

// A copy that only this program sees.
class PrivateCopy {
 public:
  explicit PrivateCopy(const std::string& file) {
    for (const std::string companion : companions) {
      if (!fs::exists(file + companion)) continue;
      fs::copy_file(file + companion, Path() + companion);
      fs::permissions(Path() + companion, fs::perms::owner_write, fs::perm_options::add);
    }
  }
  std::string Path() const { return folder_.Path() + "/store"; }

 private:
  ScratchFolder folder_;
};

// The first page says what the file is. It is the same in all stores, but for counters that reading does without.
// Each of the others begins with its kind: one with more pages below, one of rows, or the rest of a long value.
void MendPages(const std::string& file) {
  constexpr char above = 2, rows = 10, rest = 0;
  std::string page = FileOf({}).substr(0, pageSize);
  page[24] ^= 1;  // Two counters that differ: the number of pages is that of the file.
  std::fstream store(file, std::ios::binary | std::ios::in | std::ios::out);
  store << page;
  for (std::size_t place = pageSize; place < fs::file_size(file); place += pageSize) {
    store.seekg(static_cast<std::streamoff>(place));
    if (const int kind = store.get(); kind == above || kind == rows || kind == rest) continue;
    store.seekp(static_cast<std::streamoff>(place));
    store.put(rows);
  }
}

// From both ends, each as far as it goes: one bad place in the middle costs what lies there.
void ReadWhatCanBeRead(sqlite3* store, PreferenceValues& values) {
  for (const char* rows : {"SELECT key, value, sum FROM preferences ORDER BY key",
                           "SELECT key, value, sum FROM preferences ORDER BY key DESC"})
    try {
      Statement all(store, rows);
      while (all.Step())
        if (std::string key = all.Text(0); !key.empty() && IsWhole(all)) values.emplace(std::move(key), all.Any(1));
    } catch (const StoreError&) {
    }
}

}  // namespace

struct PreferenceStore::Statements {
  explicit Statements(sqlite3* store)
      : begin(store, "BEGIN IMMEDIATE"),
        commit(store, "COMMIT"),
        empty(store, "DELETE FROM preferences"),
        set(store, setText),
        remove(store, "DELETE FROM preferences WHERE key = ?") {}
  Statement begin, commit, empty, set, remove;
};

PreferenceStore::PreferenceStore(const std::string& file, PreferenceValues& values) : store_(Connect(file)) {
  // Nobody else may write while this program holds the values in memory. The log beside the file makes writing cheap:
  // it outlives the program at once, and a power cut costs at most the last moments, never the store.
  // Left to itself, the library would tidy it up in the middle of a frame.
  Run(store_.get(),
      "PRAGMA locking_mode = EXCLUSIVE; PRAGMA journal_mode = WAL; PRAGMA synchronous = NORMAL; "
      "PRAGMA wal_autocheckpoint = 0");
  Run(store_.get(), makeTable);
  if (sqlite3_db_readonly(store_.get(), "main"))
    throw StoreError("the store is read-only", KindOf(store_.get(), SQLITE_READONLY));
  Check(store_.get());
  const bool isOld = !HasSums(store_.get());
  if (isOld) Run(store_.get(), "ALTER TABLE preferences ADD COLUMN sum");
  ReadAll(store_.get(), values);
  statements_ = std::make_unique<Statements>(store_.get());
  if (isOld) Write(values, KeysOf(values), false);
}

PreferenceStore::~PreferenceStore() = default;

void PreferenceStore::Flush() {
  sqlite3_file* log = nullptr;
  sqlite3_file_control(store_.get(), "main", SQLITE_FCNTL_JOURNAL_POINTER, &log);
  if (log && log->pMethods && log->pMethods->xSync(log, SQLITE_SYNC_NORMAL) != SQLITE_OK)
    throw StoreError("the disk does not keep what was written", StoreError::Refusal);
}

void PreferenceStore::TidyUp() { Run(store_.get(), "PRAGMA wal_checkpoint"); }

void PreferenceStore::Write(const PreferenceValues& values, const std::set<std::string, std::less<>>& keys,
                            bool emptiedBefore) try {
  statements_->begin.Run();
  if (emptiedBefore) statements_->empty.Run();
  for (const std::string& key : keys) {
    const auto found = values.find(key);
    if (found != values.end()) {
      Insert(statements_->set, key, found->second);
    } else {
      statements_->remove.Bind(1, key);
      statements_->remove.Run();
    }
  }
  statements_->commit.Run();
} catch (...) {
  sqlite3_exec(store_.get(), "ROLLBACK", nullptr, nullptr, nullptr);
  throw;
}

// One wrong byte may hide all that lies below its page. So each page has its turn as the topmost one.
PreferenceValues PreferenceStore::Salvage(const std::string& file) {
  const PrivateCopy copy(file);
  MendPages(copy.Path());
  const Connection store = Connect(copy.Path());
  PreferenceValues values;
  ReadWhatCanBeRead(store.get(), values);
  for (std::size_t page = 2; page <= fs::file_size(copy.Path()) / pageSize; ++page) {
    Run(store.get(), fmt::format("PRAGMA writable_schema = ON; UPDATE sqlite_schema SET rootpage = {}; "
                                 "PRAGMA writable_schema = RESET",
                                 page)
                         .c_str());
    ReadWhatCanBeRead(store.get(), values);
  }
  return values;
}

void PreferenceStore::Copy(const PreferenceValues& values, const std::string& to) {
  Files::Write(fs::absolute(to).string(), FileOf(values));
}

std::string PreferenceStore::Replace(const std::string& file, const PreferenceValues& values) {
  const std::string fresh = FileOf(values);
  std::string aside;
  for (int number = 1; fs::exists(aside = fmt::format("{}.damaged-{}", file, number));) ++number;
  for (const std::string companion : companions)
    if (fs::exists(file + companion)) fs::copy_file(file + companion, aside + companion);
  fs::remove(file + "-wal");  // it would be taken for the new one's
  Files::Write(fs::absolute(file).string(), fresh);
  return aside;
}

}  // namespace engine
