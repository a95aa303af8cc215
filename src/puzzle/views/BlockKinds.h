#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "foundation/Host.h"
#include "puzzle/level/LevelRecords.h"
#include "utilities/Point.h"

// The board's vocabulary: how each kind of block and layer looks, sounds and scores, one row a kind. Whoever wants to
// know all about a brick reads its row; whoever adds a kind adds one.

// What shows such a block: its own sprite, a view of a template, or both. Of a 2 x 2 piece the lower left cell shows
// the whole; only the level editor sees the other three.
struct KindView {
  enum class Sprite { Always, Never, InEditor };

  std::string_view name;  // the template, if there is one
  Sprite sprite = Sprite::Always;
};

// The effect of a hit on such a block, in front of it.
using CrashEffect = void (*)(Vec3 position, const BlockInfo& info, Point cell);

// In picture names {L} stands for the life, {C} for the colour's letter, {M} for the same with m for no colour, and
// {BLOCK} for the whole name of a plain block of that colour.
struct BlockKind {
  BlockType type = BlockType::NONE;
  int detail = 0;
  std::string_view picture, goalPicture;
  std::vector<std::string_view> sounds;
  int points = 0;  // for destroying it
  KindView view;
  CrashEffect crash = nullptr;
};

struct LayerKind {
  LayerType type = LayerType::NONE;
  std::string_view picture, goalPicture;
  std::vector<std::string_view> sounds;
  int points = 0;  // for destroying it
  void (*crash)(Vec3 position) = nullptr;
};

// What templates call their part for one colour: "blue", and "any" for none.
const std::string& ColorName(int color);

// A kind without a row looks like nothing, is silent and gives no points.
const BlockKind& KindOf(int blockType, int detailType);
inline const BlockKind& KindOf(const BlockInfo& info) { return KindOf(info.blockType, info.detailType); }
const LayerKind& KindOf(const LayerInfo& info);

const std::vector<BlockKind>& AllBlockKinds();
const std::vector<LayerKind>& AllLayerKinds();
