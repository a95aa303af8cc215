/*
 * Turns a type's mangled runtime name into a readable one.
 */
#include "foundation/SingletonBehaviour.h"

#include <boost/core/demangle.hpp>

std::string NameOfType(const std::type_info& type) { return boost::core::demangle(type.name()); }
