#pragma once

#include <flatbuffers/string.h>

#include <string>

// A text of a server's table; empty for one that was left out.
inline std::string TextOf(const flatbuffers::String* text) { return text ? text->str() : ""; }
