/*
 * Describes the outline, stroke and drop of a text as data and caches such materials through
 * AssetCacheHelper.
 */
#pragma once

#include "config/AssetCacheHelper.h"
#include "engine/draw/Text.h"

namespace utility {

// What lies round the letters of a text.
struct TextMaterial {
  Color outline;
  float stroke = 0, drop = 0;

  // Overwrites all three values, also with zeros, so nothing of a former material's stroke or drop
  // remains; the rest of the style stays.
  void Cover(engine::TextStyle& style) const {
    style.outline = outline;
    style.stroke = stroke;
    style.drop = drop;
  }
};
BOOST_DESCRIBE_STRUCT(TextMaterial, (), (outline, stroke, drop))

struct MaterialCacheScriptable {
  static constexpr std::string_view kind = "MATERIAL";
  std::vector<engine::Asset<TextMaterial>> materials;
};
BOOST_DESCRIBE_STRUCT(MaterialCacheScriptable, (), (materials))

using MaterialCacheHelper = AssetCacheHelper<MaterialCacheScriptable, &MaterialCacheScriptable::materials>;

}  // namespace utility
using utility::MaterialCacheHelper;
using utility::MaterialCacheScriptable;
using utility::TextMaterial;
