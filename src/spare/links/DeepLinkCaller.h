#pragma once

#include <string>

#include "engine/services/CloudService.h"

// Opens another game of the studio, by the last part of its package, and hands it these values.
void OpenApp(const std::string& appName, const engine::TextPairs& values);
