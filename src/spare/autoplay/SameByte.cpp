/*
 * Packs a cell into one number: the layer's part, plus eight times the block's, which is itself
 * the colour plus eight times the kind.
 */
#include "spare/autoplay/SameByte.h"

int SameByte::GetByte(const BlockInfo& info, const LayerInfo& layer) {
  return GetByteLayer(layer) + 8 * GetByteBlock(info);
}

int SameByte::GetByteBlock(const BlockInfo& info) {
  // Kinds lie in ranges one behind the other. An item added behind BIGPOP would run into the
  // sinkers' range.
  constexpr int types = +BlockType::EMPTYWATER + 1, items = +BlockItem::BIGPOP + 1,
                sinkers = +BlockSinker::BIGSINKERNEIGHBOR + 1;
  const auto kind = [&info] {
    switch (BlockType(info.blockType)) {
      case BlockType::ITEM: return types + info.detailType;
      case BlockType::SINKER: return types + items + info.detailType;
      case BlockType::BLOCKER: return types + items + sinkers + info.detailType;
      case BlockType::NORMAL:
      case BlockType::WATER:
      case BlockType::EMPTYWATER: return info.blockType;
      default: return 0;
    }
  };
  // Colour 3 of kind 2 gives 19; with a layer part of 1, the cell is 153.
  return info.blockColor + 8 * kind();
}

int SameByte::GetByteLayer(const LayerInfo& layer) {
  const int over = layer.layerType == +LayerType::BUBBLE ? 4 : layer.layerType == +LayerType::CAGEAROUND ? 8 : 0;
  return layer.layerType2 + over;
}
