#pragma once

#include <compare>
#include <string>

// The base of enumerations that grow: a module declares the kind X as a class derived from EnumAlt<X>, and others add
// values to it. The number alone tells values apart; the name is for reading.
template <class T>
class EnumAlt {
 public:
  EnumAlt(int value, std::string name) : val(value), name(std::move(name)) {}
  // A value that compares as the declared one does, without its name.
  explicit EnumAlt(int value) : val(value) {}

  explicit operator int() const { return val; }
  const std::string& ToString() const { return name; }

  friend bool operator==(const EnumAlt& a, const EnumAlt& b) { return a.val == b.val; }
  friend auto operator<=>(const EnumAlt& a, const EnumAlt& b) { return a.val <=> b.val; }
  friend bool operator==(const EnumAlt& a, int b) { return a.val == b; }
  friend auto operator<=>(const EnumAlt& a, int b) { return a.val <=> b; }

 protected:
  int val;
  std::string name;
};
