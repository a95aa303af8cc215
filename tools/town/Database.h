#pragma once

#include <memory>
#include <string>
#include <vector>

struct sqlite3;

namespace town {

// What the town remembers, in tables of texts.
class Database {
 public:
  using Row = std::vector<std::string>;

  // ":memory:" for one that goes with the program.
  explicit Database(const std::string& file);

  // Runs one statement; each "?" in it stands for the next argument. Gives the rows that it finds. Throws what SQLite
  // has against it.
  //   database.Run("insert into accounts values (?, ?)", {id, password});
  std::vector<Row> Run(const std::string& statement, const std::vector<std::string>& arguments = {});

  // All that is run while it lives, or nothing: what was not kept is undone. Other towns on the same file wait.
  class Transaction {
   public:
    explicit Transaction(Database& database);
    ~Transaction();
    Transaction(const Transaction&) = delete;
    void Keep();

   private:
    Database* database_;  // none once it is kept
  };

 private:
  std::unique_ptr<sqlite3, int (*)(sqlite3*)> handle_;
};

}  // namespace town
