#pragma once

#include <string>

// What the programs of those who make the game tell them, in their language. The code speaks English; Editor.json and
// Developers.json in Localization/ have other words for its lines.
std::string Translated(const std::string& english);
