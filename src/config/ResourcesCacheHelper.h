#pragma once

#include <functional>

#include "foundation/Host.h"

namespace utility {

// Loads the main assets of the caches for sprites, materials and the tools' controls.
class ResourcesCacheHelper {
 public:
  // At once, or with a frame between two of them if somebody is told the progress.
  static Task<> InitializeAsync(std::function<void(float)> progress = {});
};

}  // namespace utility
using utility::ResourcesCacheHelper;
