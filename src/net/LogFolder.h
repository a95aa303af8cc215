#pragma once

#include <string>
#include <vector>

// The captured logs that still have to reach the studio: a packed file each, named after the game, the account and the
// time. At most thirty wait; the oldest go first.
class LogFolder {
 public:
  // Paths among the program's own files, newest first.
  static std::vector<std::string> Waiting();
  // Of the account's id only letters, digits and "-" stay: the name's parts are separated by "_".
  static void Write(const std::string& game, const std::string& account, const std::vector<std::string>& lines);
  static void Clear();
};
