#pragma once

#include "config/AssetCacheHelper.h"
#include "engine/draw/Letters.h"

namespace utility {

// A row of fonts: each serves the letters that those before it lack.
struct FontAsset {
  std::vector<std::string> files;

  // The number by which texts wear it.
  int Row() {
    if (row_ < 0) row_ = engine::Letters::Add(files);
    return row_;
  }

 private:
  int row_ = -1;
};
BOOST_DESCRIBE_STRUCT(FontAsset, (), (files))

struct FontAssetCacheScriptable {
  static constexpr std::string_view kind = "FONT ASSET";
  std::vector<engine::Asset<FontAsset>> fontAssets;
};
BOOST_DESCRIBE_STRUCT(FontAssetCacheScriptable, (), (fontAssets))

using FontAssetCacheHelper = AssetCacheHelper<FontAssetCacheScriptable, &FontAssetCacheScriptable::fontAssets>;

}  // namespace utility
using utility::FontAsset;
using utility::FontAssetCacheHelper;
using utility::FontAssetCacheScriptable;
