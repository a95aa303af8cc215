#pragma once

#include <boost/describe/enum_to_string.hpp>
#include <string>

namespace engine {

// What a value of a described enumeration is called; empty for a number that stands for none.
template <class Enum>
std::string NameOf(Enum value) {
  return boost::describe::enum_to_string(value, "");
}

}  // namespace engine
