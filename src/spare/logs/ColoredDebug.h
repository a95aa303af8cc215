#pragma once

#include <array>
#include <string>

#include "engine/core/Log.h"
#include "foundation/PlayerPrefs.h"

enum class DebugColor : int { Cyan, Lime, Yellow, White, Orange, Purple, Red };

// Lines for developers, whatever is written otherwise. With EnablePrefix a line of signs goes before each, so that it
// is found among many. The log has no colours; whoever shows it can ask for their codes.
class ColoredDebug {
 public:
  static inline const utility::IntPlayerPrefs EnablePrefix{"ColoredDebug_EnablePrefix"};  // 1: on
  static inline const utility::StringPlayerPrefs Prefix{"ColoredDebug_Prefix"};

  static void Log(std::string_view message, DebugColor /*color*/) {
    if (EnablePrefix.Get() == 1) engine::Log::Information(Prefix.Get(std::string(21, '#')));
    engine::Log::Information(message);
  }
  static std::string GetHtmlColorCode(DebugColor color) {
    static constexpr std::array codes{"00FFFF", "00FF22", "FFFF00", "FFFFFF", "FAD656", "C99BFF", "D77265"};
    return codes.at(static_cast<std::size_t>(color));
  }
};
