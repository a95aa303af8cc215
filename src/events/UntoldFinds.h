#pragma once

#include <string>

// How much of one kind the present player has found that its event's server has not heard of. Each account has its own;
// what was found before the first login belongs to whoever comes.
class UntoldFinds {
 public:
  explicit UntoldFinds(const std::string& key);

  int Count() const;
  void Add(int count) const;

 private:
  std::string key_;
};
