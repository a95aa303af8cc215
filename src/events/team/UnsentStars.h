#pragma once

#include <string>

// New stars that a server has not heard of yet. They stay noted until it has answered; so they outlive the program, and
// none is lost. After a lost answer they may count twice.
class UnsentStars {
 public:
  explicit UnsentStars(std::string key) : key_(std::move(key)) {}

  // Without those that are on their way.
  int Count() const;
  void Add(int stars) const;
  void Drop(int stars) const { Add(-stars); }

  // All of them, for one request, and then what has become of it.
  int Send();
  void EndSending(int stars, bool isTold);

 private:
  std::string key_;  // of the preferences
  int onTheirWay_ = 0;
};
