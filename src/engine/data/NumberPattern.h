#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace engine {

// A number by its decimal digits, 0.d1d2d3… × 10^point, which is how patterns round and show it.
struct Decimal {
  std::string digits;  // without zeros at either end; none for 0
  int point = 0;
  bool isNegative = false;

  static Decimal Of(std::int64_t number);
  static Decimal Of(double number);

  // To this many places behind the point, halves away from 0.
  Decimal Rounded(int places) const;
  // Its digits before and behind the point, filled up with zeros.
  std::string Whole() const;
  std::string Fraction(int places) const;
};

// The text of a number by a pattern such as "#,##0.00" or "D2".
std::string DecimalText(Decimal number, std::string_view pattern);

}  // namespace engine
