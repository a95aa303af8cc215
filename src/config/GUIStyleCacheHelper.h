/*
 * Describes the look of a control as data and gives such styles a cache of their own through
 * AssetCacheHelper.
 */
#pragma once

#include "config/AssetCacheHelper.h"
#include "engine/core/Math.h"

namespace utility {

// How the plain controls of the developers' tools look.
struct GUIStyle {
  std::string background;  // a drawing
  engine::Color textColor{0, 0, 0, 1};
  float fontSize = 26;
};
BOOST_DESCRIBE_STRUCT(GUIStyle, (), (background, textColor, fontSize))

struct GUIStyleCacheScriptable {
  static constexpr std::string_view kind = "GUISTYLE";
  // The alias below hands this list to AssetCacheHelper as a pointer to member.
  std::vector<engine::Asset<GUIStyle>> guiStyles;
};
BOOST_DESCRIBE_STRUCT(GUIStyleCacheScriptable, (), (guiStyles))

using GUIStyleCacheHelper = AssetCacheHelper<GUIStyleCacheScriptable, &GUIStyleCacheScriptable::guiStyles>;

}  // namespace utility
using utility::GUIStyle;
using utility::GUIStyleCacheHelper;
using utility::GUIStyleCacheScriptable;
