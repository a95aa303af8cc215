#pragma once

#include <string>

// What the level editor asks and tells, in the language of its user. The code speaks English; Localization/Editor.json
// has other words for its lines.
std::string Translated(const std::string& english);
