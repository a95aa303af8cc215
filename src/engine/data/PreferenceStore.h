#pragma once

#include <map>
#include <memory>
#include <set>
#include <stdexcept>
#include <string>
#include <variant>

struct sqlite3;

namespace engine {

using PreferenceValue = std::variant<std::string, int, float>;
using PreferenceValues = std::map<std::string, PreferenceValue, std::less<>>;

// Why a store does not do what it should.
class StoreError : public std::runtime_error {
 public:
  enum Kind {
    InUse,    // another program has it open
    Refusal,  // it cannot be written now: the disk is full, write-protected or fails
    Damage    // the file itself is wrong
  };
  StoreError(const std::string& message, Kind kind) : runtime_error(message), kind(kind) {}
  Kind kind;
};

// The file behind the preferences: one value a row, with a sum that tells of any change. Whoever has it open is alone
// with it. Every operation may throw StoreError.
class PreferenceStore {
 public:
  // Makes the file when there is none. Adds all that it holds to `values`.
  PreferenceStore(const std::string& file, PreferenceValues& values);
  ~PreferenceStore();

  // Takes over these keys, gone ones too, all or nothing.
  void Write(const PreferenceValues& values, const std::set<std::string, std::less<>>& keys, bool emptiedBefore);

  // Waits until the disk has all that was written: not even a power cut can lose it then.
  void Flush();

  // Moves what was written from the log into the store. It may take longer than a frame has.
  void TidyUp();

  // All that can still be read of a store that is damaged or must not be written. The file stays as it is.
  static PreferenceValues Salvage(const std::string& file);
  // A whole second store with these values, in one file.
  static void Copy(const PreferenceValues& values, const std::string& to);
  // Sets a damaged store aside and puts a new one in its place, whole or not at all. Nobody may have it open. Gives the
  // name under which the old one stays.
  static std::string Replace(const std::string& file, const PreferenceValues& values);

 private:
  struct Statements;
  std::unique_ptr<sqlite3, int (*)(sqlite3*)> store_;
  std::unique_ptr<Statements> statements_;
};

}  // namespace engine
