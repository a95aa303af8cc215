#include "puzzle/level/ObstacleRules.h"

#include <algorithm>
#include <array>

namespace {

// When a pop beside it counts.
enum Hit {
  Never,
  Always,
  OwnColor,       // from a group of its colour
  OwnColorOrJar,  // and, while it has life left or no colour, from any
  WithLife        // while it has life left; blasts obey this one too
};

enum Trait {
  Fixed = 1,       // holds its place
  FixedEmpty = 2,  // only without life
  NoBubble = 4,    // too tall for a bubble
  Blastproof = 8,  // blasts leave it alone
  Wide = 16,       // a part of a piece that covers several cells
  Once = 32,       // a blast hits it once, however many of its cells it reaches
  Lasting = 64,    // stays when its last hit is taken
  Flies = 128,     // comes to its goal; others tick down in place
  Tough = 256,     // as a goal it is as much work as the hits that it takes
  ForRows = 512,   // a booster that helps against it: one that clears a row or a column
  ForDice = 1024,  // or the one that shuffles
};

struct Rule {
  BlockBlocker kind;
  Hit hit = Never;
  int traits = 0;
};

using enum BlockBlocker;
constexpr Rule rules[] = {
    {HYARANGEA, Always},
    {BRICK, Always, Fixed | Tough},
    {BEE, Never, Flies},
    {CLOUD, Always, Fixed},
    {BROOCH, Always, Fixed | Blastproof},
    {CHAMELEON, Never},
    {RAFFLESIA, Always, Tough},
    {ACORN, Always, Fixed | NoBubble | Flies | Wide | ForDice},
    {ACORNNEIGHBOR, Always, Fixed | NoBubble | Wide},
    {COLORBRICK, OwnColor, Fixed | ForDice},
    {BALLOON, Always, Fixed | NoBubble | Flies | Lasting},
    {JAM, OwnColorOrJar, ForDice},
    {APPLE, Always, Tough},
    {STRAWBERRYCLOSE, Never, Blastproof | Flies},
    {STRAWBERRYOPEN, Always, Flies},
    {COLORHYARANGEA, OwnColor, ForDice},
    {FLYTRAP, Always},
    {COLORPOTION, OwnColor, Fixed | NoBubble | Flies | Wide | Once},
    {COLORPOTIONNEIGHBOR, OwnColor, Fixed | NoBubble | Wide},
    {CARROT, Always, Fixed | Flies},
    {CARROTEMPTY, Always, Fixed},
    {HIVE, Never, Fixed | NoBubble | Wide | Once | Tough | ForRows},
    {HIVENEIGHBOR, Never, Fixed | NoBubble | Wide},
    {MUSHROOM, Always, Fixed | NoBubble | Wide | Once | ForDice},
    {MUSHROOMNEIGHBOR, Always, Fixed | NoBubble | Wide},
    {METALBRICK, Never, Fixed | ForRows},
    {HONEYJAR, Always, FixedEmpty},
    {HARP, Always},
    {COLORPOT, OwnColor},
    {CRYSTAL, Always, Fixed},
    {LAMP, Always},
    {BUTTERFLY, Always, Fixed | Flies | Lasting},
    {BUBBLEMAKER, Always, Fixed | NoBubble | Lasting},
    {BATH, Always},
    {MARVANE, WithLife, Fixed | Flies | Wide},
    {TEDDYBEAR, Always},
};

// A kind that the table does not name falls, and only blasts reach it.
const Rule& RuleOf(int kind) {
  static constexpr auto byKind = [] {
    std::array<Rule, 1 + static_cast<std::size_t>(std::ranges::max(rules, {}, &Rule::kind).kind)> table{};
    for (const Rule& rule : rules) table.at(static_cast<std::size_t>(rule.kind)) = rule;
    return table;
  }();
  static constexpr Rule other{};
  return kind >= 0 && kind < static_cast<int>(byKind.size()) ? byKind[static_cast<std::size_t>(kind)] : other;
}

}  // namespace

bool IsHitBeside(const BlockInfo& info, int color) {
  const bool isOwnColor = info.blockColor == color;
  const bool isColorless = info.blockColor == BlockColor::RANDOM;
  if (info.Is(BlockType::WATER)) return isOwnColor || isColorless;
  if (info.Is(BlockType::EMPTYWATER)) return true;
  if (!info.Is(BlockType::BLOCKER)) return false;
  switch (RuleOf(info.detailType).hit) {
    case Never: return false;
    case Always: return true;
    case OwnColor: return isOwnColor;
    case OwnColorOrJar: return isOwnColor || isColorless || info.blockLife > 0;
    case WithLife: return info.blockLife > 0;
  }
  return false;
}

bool IsCrushable(const BlockInfo& info) {
  if (info.Is(BlockType::SINKER)) return false;
  if (!info.Is(BlockType::BLOCKER)) return true;
  const Rule& rule = RuleOf(info.detailType);
  return !(rule.traits & Blastproof) && (rule.hit != WithLife || info.blockLife > 0);
}

static bool Has(const BlockInfo& info, Trait trait) {
  return info.Is(BlockType::BLOCKER) && (RuleOf(info.detailType).traits & trait);
}

bool IsWide(const BlockInfo& info) {
  return info.Is(BlockSinker::BIGSINKER) || info.Is(BlockSinker::BIGSINKERNEIGHBOR) || Has(info, Wide);
}
bool IsHitOnce(const BlockInfo& info) { return Has(info, Once); }
bool Lasts(const BlockInfo& info) { return Has(info, Lasting); }
bool FliesToGoal(BlockBlocker kind) { return RuleOf(+kind).traits & Flies; }
bool IsTough(int kind) { return RuleOf(kind).traits & Tough; }
bool YieldsToRows(int kind) { return RuleOf(kind).traits & ForRows; }
bool YieldsToShuffling(int kind) { return RuleOf(kind).traits & ForDice; }

bool IsFixed(const BlockInfo& info) {
  if (info.Is(BlockSinker::BIGSINKERNEIGHBOR)) return true;
  if (!info.Is(BlockType::BLOCKER)) return false;
  const int traits = RuleOf(info.detailType).traits;
  return (traits & Fixed) || ((traits & FixedEmpty) && info.blockLife <= 0);
}

bool IsLarge(const BlockInfo& info) {
  using enum BlockBlocker;
  return info.Is(BlockSinker::BIGSINKER) || info.Is(ACORN) || info.Is(COLORPOTION) || info.Is(HIVE) ||
         info.Is(MUSHROOM);
}

BlockInfo Awake(BlockInfo info) {
  if (info.Is(BlockBlocker::STRAWBERRYCLOSE)) info.detailType = +BlockBlocker::STRAWBERRYOPEN;
  return info;
}

bool TakesBubble(const BlockInfo& info) {
  if (info.Is(BlockSinker::BIGSINKER) || info.Is(BlockSinker::BIGSINKERNEIGHBOR)) return false;
  return !Has(info, NoBubble);
}
