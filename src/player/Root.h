#pragma once

#include <memory>
#include <string>

#include "foundation/Host.h"
#include "player/DataRoot.h"

// The data root that the whole game shares, and the ways to load and store one.
class Root {
 public:
  // Loaded when it is first asked for. Throws when that fails; the next call tries again.
  static ::Data::Root& Data();
  static void SetStaticInstance(std::unique_ptr<::Data::Root> root);

  // The data set whose files are read from now on.
  static void SetPostfix(const std::string& postfix);
  static const std::string& GetPostfix() { return Now().postfix; }
  static void Reload() { Replace(LoadBinary()); }

  // The data set's own file, or any other. Nothing on failure.
  static std::unique_ptr<::Data::Root> LoadBinary();
  static bool LoadBinaryFromFile(const std::string& path);
  static void SaveBinary(const ::Data::Root& root);

  // The same as JSON texts, in which people edit: the root's own and one each for its levels and its unlock levels.
  static std::unique_ptr<::Data::Root> Load();
  static void Save(const ::Data::Root& root);

 private:
  static std::string FileName();
  static void Replace(std::unique_ptr<::Data::Root> root);

  struct State {
    std::unique_ptr<::Data::Root> instance;
    std::string postfix;
  };
  static State& Now() { return World::Current().Own<State>(); }
};
