/*
 * Runs SQL on one SQLite connection and hands every cell back as text. Run prepares a statement,
 * binds its arguments, steps through the rows and throws if SQLite reports an error. A Transaction
 * puts several such runs on the same connection between a begin and either a commit or a rollback,
 * so the Database has to outlive it.
 */
#include "tools/town/Database.h"

#include <sqlite3.h>

#include <chrono>
#include <stdexcept>
#include <thread>

namespace town {

static sqlite3* Open(const std::string& file) {
  sqlite3* handle = nullptr;
  if (sqlite3_open(file.c_str(), &handle) != SQLITE_OK) throw std::runtime_error(file + " cannot be opened");
  return handle;
}

// Another town never has it for long, but on a busy machine longer than any time that one would set.
static int WaitForOthers(void*, int) {
  // Any answer but 0 makes SQLite try again, so the wait has no limit, in steps of about a
  // millisecond.
  std::this_thread::sleep_for(std::chrono::milliseconds(1));
  return true;
}

Database::Database(const std::string& file) : handle_(Open(file), sqlite3_close) {
  sqlite3_busy_handler(handle_.get(), WaitForOthers, nullptr);
  Run("pragma synchronous = off");  // no power cut is worth a slow town
}

std::vector<Database::Row> Database::Run(const std::string& statement, const std::vector<std::string>& arguments) {
  sqlite3_stmt* prepared = nullptr;
  if (sqlite3_prepare_v2(handle_.get(), statement.c_str(), -1, &prepared, nullptr) != SQLITE_OK)
    throw std::runtime_error(sqlite3_errmsg(handle_.get()));
  // Finalizes on every way out, also when a step throws; sqlite3_close refuses while a statement
  // is still open.
  const std::unique_ptr<sqlite3_stmt, int (*)(sqlite3_stmt*)> end(prepared, sqlite3_finalize);
  // SQLite counts parameters from 1. SQLITE_STATIC makes no copy, which holds because the
  // arguments outlive the statement.
  for (std::size_t i = 0; i < arguments.size(); ++i)
    sqlite3_bind_text(prepared, static_cast<int>(i) + 1, arguments[i].data(), static_cast<int>(arguments[i].size()),
                      SQLITE_STATIC);
  std::vector<Row> rows;
  int state = SQLITE_ROW;
  while ((state = sqlite3_step(prepared)) == SQLITE_ROW) {
    Row& row = rows.emplace_back();
    for (int column = 0; column < sqlite3_column_count(prepared); ++column) {
      // A null cell comes back as an empty text.
      const auto* text = reinterpret_cast<const char*>(sqlite3_column_text(prepared, column));
      row.emplace_back(text ? text : "", static_cast<std::size_t>(sqlite3_column_bytes(prepared, column)));
    }
  }
  if (state != SQLITE_DONE) throw std::runtime_error(sqlite3_errmsg(handle_.get()));
  return rows;
}

// Immediate takes the write lock at once, so nobody else can write between a read in here and the
// write that rests on it.
Database::Transaction::Transaction(Database& database) : database_(&database) { database.Run("begin immediate"); }

Database::Transaction::~Transaction() {
  if (database_) sqlite3_exec(database_->handle_.get(), "rollback", nullptr, nullptr, nullptr);
}

void Database::Transaction::Keep() {
  // If the commit throws, database_ is still set and the destructor rolls back.
  database_->Run("commit");
  database_ = nullptr;
}

}  // namespace town
