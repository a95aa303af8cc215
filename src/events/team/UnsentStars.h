#pragma once

#include <string>

// New stars that a server has not heard of yet. They are taken out to be sent, and put back when that failed; so they
// outlive the program, and none is lost. After a lost answer they may count twice.
class UnsentStars {
 public:
  explicit UnsentStars(std::string key) : key_(std::move(key)) {}

  int Count() const;
  void Add(int stars) const;
  int TakeAll() const;

 private:
  std::string key_;  // of the preferences
};
