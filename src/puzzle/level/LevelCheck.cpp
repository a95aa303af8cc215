/*
 * Judges a level by its records alone, without playing it, and proposes goals, star scores and
 * gates for it. JudgeLevel hands one list of faults through the checks, which append to it, so
 * their order is the order in which faults are told. The check of goals compares what is wanted
 * with a Census, the count of what the board holds by kind, and lets a shortage pass when Grows
 * finds that more will come. ProposeGoals reads the same Census. Cells are numbered column by
 * column from the bottom, x * height + y, and the lists of records must be long enough for that.
 */
#include "puzzle/level/LevelCheck.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/core/Log.h"
#include "puzzle/level/Flow.h"
#include "puzzle/level/LevelWords.h"
#include "puzzle/level/MapStatus.h"

namespace {

using enum BlockBlocker;
using Data::LevelGameData;

constexpr std::size_t mostGoals = 4;

// What the board holds of a kind that can be a goal.
struct Holding {
  MissionInfo kind;  // with their number
  std::vector<int> cells = {};
};

MissionInfo LayerGoal(int type) { return {.missionType = +MissionType::LAYER, .type = type}; }

// A big heroine covers 2 x 2 cells but counts by her own cell only; her other three would
// otherwise make a kind of their own. Normal blocks and items are no kinds here either, so the
// Census knows nothing of them.
bool CanBeGoal(const BlockInfo& block) {
  if (block.Is(BlockType::WATER) || block.Is(BlockType::EMPTYWATER)) return true;
  if (block.Is(BlockType::SINKER)) return !block.Is(BlockSinker::BIGSINKERNEIGHBOR);
  const auto isOther = [&block](BlockBlocker kind) { return block.Is(kind); };
  return block.Is(BlockType::BLOCKER) &&
         std::ranges::none_of(std::array{ACORNNEIGHBOR, COLORPOTIONNEIGHBOR, HIVENEIGHBOR, MUSHROOMNEIGHBOR,
                                         CARROTEMPTY, LAMP, TEDDYBEAR},
                              isOther);
}

// These give a piece for every hit.
int PiecesOf(const BlockInfo& block) {
  // A MUSHROOM with blockLife 2 counts as 3 pieces, any other kind as 1 whatever its life.
  return block.Is(MUSHROOM) || block.Is(COLORPOTION) || block.Is(ACORN) ? block.blockLife + 1 : 1;
}

// Brooches of different lives are different goals.
bool IsSameKind(const MissionInfo& one, const MissionInfo& other) {
  // The life must be left out for other kinds, or a goal would miss obstacles of its kind that
  // differ from it only in blockLife.
  const bool isBrooch =
      one.missionType == MissionType::BLOCK && one.type == BlockType::BLOCKER && one.detailType == BROOCH;
  return one.missionType == other.missionType && one.type == other.type && one.detailType == other.detailType &&
         (!isBrooch || one.blockLife == other.blockLife);
}

// Kinds stand in the order in which they are met, layers before blocks. A cell can be listed under
// two kinds, as that of a BATH may be.
class Census {
 public:
  explicit Census(const LevelGameData& level) {
    for (int i = 0; i < static_cast<int>(level.layerInfo.size()); ++i)
      if (const int type = level.layerInfo[static_cast<std::size_t>(i)].layerType;
          type != LayerType::NONE && type != LayerType::EMPTY)
        Add(LayerGoal(type), 1, i);
    for (int i = 0; i < static_cast<int>(level.blockInfo.size()); ++i) {
      // A copy, because detailType may be changed below while the level must stay as it is.
      BlockInfo block = level.blockInfo[static_cast<std::size_t>(i)];
      // Counting 0 makes the kind known and lists the cell without adding to the number. The bath
      // itself is still looked at as a goal of its own below.
      if (block.Is(BATH)) Add(LayerGoal(+LayerType::BUBBLE), 0, i);
      if (block.Is(BUBBLEMAKER)) {
        Add(LayerGoal(+LayerType::BUBBLE), 1, i);
        continue;
      }
      if (!CanBeGoal(block)) continue;
      // Closed and open ones fall into one kind, under the open one's detailType.
      if (block.Is(STRAWBERRYCLOSE)) block.detailType = +STRAWBERRYOPEN;
      Add({.missionType = +MissionType::BLOCK,
           .type = block.blockType,
           .detailType = block.detailType,
           .blockLife = block.Is(BROOCH) ? block.blockLife : 0},
          PiecesOf(block), i);
    }
  }

  const std::vector<Holding>& Holdings() const { return holdings_; }
  // A kind that the board does not hold gives a count of 0 and no cells, so callers need not ask
  // first.
  Holding Of(const MissionInfo& goal) const {
    const auto found =
        std::ranges::find_if(holdings_, [&](const Holding& held) { return IsSameKind(held.kind, goal); });
    return found == holdings_.end() ? Holding() : *found;
  }

 private:
  void Add(const MissionInfo& kind, int count, int cell) {
    auto held = std::ranges::find_if(holdings_, [&](const Holding& one) { return IsSameKind(one.kind, kind); });
    // insert returns the place of the new element, which stays right even when the vector had to
    // move its storage.
    if (held == holdings_.end()) held = holdings_.insert(held, {kind});
    held->kind.missionCount += count;
    held->cells.push_back(cell);
  }

  std::vector<Holding> holdings_;
};

bool Holds(const LevelGameData& level, BlockBlocker kind) {
  return std::ranges::any_of(level.blockInfo, [kind](const BlockInfo& block) { return block.Is(kind); });
}

// New blocks have it, also after a loss, when the level is played with its easier colours.
bool Comes(int color, const LevelGameData& level) {
  // Colours count from 1 and rates from 0: colour 3 looks at rate[2]. A list that is too short for
  // the colour means that it does not come.
  const auto isIn = [i = static_cast<std::size_t>(color - 1)](const std::vector<int>& rate) {
    return i < rate.size() && rate[i] > 0;
  };
  return isIn(level.rate) && isIn(level.easyRate);
}

// A goal for normal blocks with blockColor 0 is not meant here: Grows takes it as always possible.
bool IsOfColor(const MissionInfo& goal) {
  return goal.missionType == MissionType::BLOCK && goal.type == BlockType::NORMAL && goal.blockColor > 0;
}

bool Brings(const SpawnInfo& rule, const MissionInfo& goal) {
  return rule.spawnCount >= 1 && rule.max >= 1 && rule.blockType == goal.type && rule.detailType == goal.detailType;
}

// Rules bring colours only while the last goal for blocks wants more of them than there are on the board: never enough
// for that goal itself.
bool BringsColor(const MissionInfo& goal, const LevelGameData& level) {
  // The goal must be one of this level's own goals for a colour. Then the search from the back
  // finds at least that goal, and last can be read without a check.
  const auto last = std::find_if(level.missionInfo.rbegin(), level.missionInfo.rend(), [](const MissionInfo& other) {
    return other.missionType == MissionType::BLOCK && other.type == BlockType::NORMAL;
  });
  return last->blockColor != goal.blockColor && std::ranges::any_of(level.spawnInfo, [&goal](const SpawnInfo& rule) {
           return Brings(rule, goal) && rule.blockColor == goal.blockColor && rule.spawnColor != SpawnColor::BY_RATE;
         });
}

// More of it comes while the level is played.
bool Grows(const MissionInfo& goal, const LevelGameData& level) {
  // The order of the cases matters: a goal for a colour is settled first, since the next line
  // would let any goal for normal blocks pass. BALLOON and BUTTERFLY count as growing once the
  // board holds one.
  const bool isBlock = goal.missionType == MissionType::BLOCK, isObstacle = isBlock && goal.type == BlockType::BLOCKER;
  if (IsOfColor(goal)) return Comes(goal.blockColor, level) || BringsColor(goal, level);
  if (isBlock && (goal.type == BlockType::NORMAL || goal.type == BlockType::ITEM)) return true;
  if (isObstacle && (goal.detailType == BALLOON || goal.detailType == BUTTERFLY))
    return Holds(level, BlockBlocker(goal.detailType));
  if (!isBlock && goal.type == LayerType::BUBBLE && (Holds(level, BUBBLEMAKER) || Holds(level, BATH))) return true;
  return isBlock && std::ranges::any_of(level.spawnInfo, [&goal](const SpawnInfo& rule) { return Brings(rule, goal); });
}

// Water turns the flow round while the level is played.
bool HoldsWater(const LevelGameData& level) {
  // Works for blocks and for spawn rules alike, as both have a blockType.
  const auto isWater = [](const auto& one) {
    return one.blockType == BlockType::WATER || one.blockType == BlockType::EMPTYWATER;
  };
  return std::ranges::any_of(level.blockInfo, isWater) || std::ranges::any_of(level.spawnInfo, isWater);
}

// Whether the flow takes that heroine through a gate, once nothing is in her way.
bool FindsGate(int heroine, const LevelGameData& level) {
  // The walk follows the flow cell by cell, with the same step rule for small and big heroines. It
  // looks at directions and gates only, not at other blocks.
  const auto flow = level.directionInfo.empty() ? PlainFlow(level.width, level.height) : level.directionInfo;
  const int size = level.blockInfo[static_cast<std::size_t>(heroine)].Is(BlockSinker::BIGSINKER) ? 2 : 1;
  // With a height of 9, cell 20 is x = 2, y = 2.
  Point at{heroine / level.height, heroine % level.height};
  // A walk with more steps than there are cells must have come to some cell twice, so this limit
  // ends a circle without missing a gate.
  for (std::size_t walked = 0; walked < flow.size(); ++walked) {  // a flow may go round
    if (at.x < 0 || at.x + size > level.width || at.y < 0 || at.y + size > level.height) return false;
    Point steps;
    // A big heroine goes where most of her four cells point: three times DOWN and once RIGHT add
    // up to {1, -3}, which MainWay turns into DOWN. The parts 0 to 3 are both cells of her left
    // column, then both of the right one. A gate under any of them is enough. Where no cell has a
    // way, the sum {0, 0} also gives DOWN.
    for (int part = 0; part < size * size; ++part) {
      const auto cell = static_cast<std::size_t>((at.x + part / size) * level.height + at.y + part % size);
      if (level.layerInfo[cell].layerType2 == LayerType2::SINKERHOLE) return true;
      steps = Step(steps, flow[cell].directionType);
    }
    at = Step(at, +MainWay(steps));
  }
  return false;
}

// ---- one rule each ----

void CheckMoves(const LevelGameData& level, std::vector<LevelFault>& faults) {
  if (level.touchLimit < 1) faults.push_back({"Move Error: nobody wins without a move"});
  if (level.touchLimit >= 100) faults.push_back({.text = "Move Error: 99 moves are the most", .isUnfinished = true});
}

// A larger board scrolls along one way, or its edges are never seen.
void CheckSize(const LevelGameData& level, std::vector<LevelFault>& faults) {
  // The limits start the wrong way round, so a board with EMPTY cells only has a negative extent
  // and raises no fault.
  int left = level.width, right = -1, low = level.height, high = -1;
  for (int i = 0; i < static_cast<int>(level.layerInfo.size()); ++i) {
    if (level.layerInfo[static_cast<std::size_t>(i)].layerType == LayerType::EMPTY) continue;
    const int x = i / level.height, y = i % level.height;
    left = std::min(left, x), right = std::max(right, x), low = std::min(low, y), high = std::max(high, y);
  }
  const auto way = MapMove(level.mapMove);
  const bool isSideways = way == MapMove::LEFT || way == MapMove::RIGHT;
  const bool isUpDown = way == MapMove::UP || way == MapMove::DOWN;
  // The differences are one less than the number of columns or rows: if WIDTH were 9, the columns
  // 0 to 8 would give 8 and pass, 0 to 9 would give 9 and need a sideways move.
  if ((right - left >= +MapMAX::WIDTH && !isSideways) || (high - low >= +MapMAX::HEIGHT && !isUpDown))
    faults.push_back({.text = fmt::format("Map Error: a phone shows {} x {} cells, the rest only with a MapMoveType",
                                          +MapMAX::WIDTH, +MapMAX::HEIGHT),
                      .isUnfinished = true});
}

void CheckGoals(const LevelGameData& level, std::vector<LevelFault>& faults) {
  // An empty list of goals counts as nothing to do as well.
  if (std::ranges::none_of(level.missionInfo, [](const MissionInfo& goal) { return goal.missionCount > 0; }))
    faults.push_back({.text = "Mission Error: there is nothing to do", .isUnfinished = true});
  const Census census(level);
  for (const MissionInfo& goal : level.missionInfo) {
    if (goal.missionType == MissionType::NONE) continue;
    // Each continue keeps a goal to one fault: without a gate it would be idle to tell of ways or
    // numbers too.
    if (goal.missionType == MissionType::BLOCK && goal.type == BlockType::SINKER &&
        std::ranges::find(level.layerInfo, +LayerType2::SINKERHOLE, &LayerInfo::layerType2) == level.layerInfo.end()) {
      faults.push_back({"SinkerHole Error: no gate leads home", census.Of(goal).cells});
      continue;
    }
    // The way can only be judged when the heroines on the board are all there will be and when no
    // water turns the flow.
    if (goal.missionType == MissionType::BLOCK && goal.type == BlockType::SINKER && !Grows(goal, level) &&
        !HoldsWater(level)) {
      std::vector<int> lost = census.Of(goal).cells;
      // erase_if returns how many it took out, here those who find a gate; lost keeps the others.
      // With three heroines and a goal of 2, one may be lost without a fault. If there are simply
      // too few of them, the count below tells it.
      const auto found = static_cast<int>(std::erase_if(lost, [&](int heroine) { return FindsGate(heroine, level); }));
      if (!lost.empty() && found < goal.missionCount) {
        faults.push_back({"SinkerHole Error: no gate on the way of these", lost});
        continue;
      }
    }
    // Coloured blocks are counted apart because the Census leaves normal blocks out; such a fault
    // therefore names no cells.
    const Holding held = IsOfColor(goal) ? Holding{{.missionCount = CountOnBoard(goal, level)}} : census.Of(goal);
    if (held.kind.missionCount < goal.missionCount && !Grows(goal, level))
      faults.push_back({fmt::format("Mission Error: {} of {} wanted, {} there", goal.missionCount, WordOf(goal),
                                    held.kind.missionCount),
                        held.cells});
  }
}

// The cell i + 1 lies above and i + height to the right: with a height of 9, a big heroine at 20
// needs her parts at 21, 29 and 30. A place behind the end of the list counts as missing.
void CheckHeroines(const LevelGameData& level, std::vector<LevelFault>& faults) {
  const auto isPart = [&level](int i) {
    return i < static_cast<int>(level.blockInfo.size()) &&
           level.blockInfo[static_cast<std::size_t>(i)].Is(BlockSinker::BIGSINKERNEIGHBOR);
  };
  for (int i = 0; i < static_cast<int>(level.blockInfo.size()); ++i)
    if (level.blockInfo[static_cast<std::size_t>(i)].Is(BlockSinker::BIGSINKER) &&
        !(isPart(i + 1) && isPart(i + level.height) && isPart(i + level.height + 1)))
      faults.push_back({"Big Lumi Error: she needs 2 x 2 cells", {i}});
}

// A level without a flow has the plain one, in which water would not rise.
void CheckFlow(const LevelGameData& level, std::vector<LevelFault>& faults) {
  if (level.directionInfo.empty() || level.directionInfo == PlainFlow(level.width, level.height)) {
    // The fault may have no cells: then only a spawn rule brings the water.
    LevelFault dry{"Direction Error: water needs a flow of its own"};
    for (int i = 0; i < static_cast<int>(level.blockInfo.size()); ++i)
      if (level.blockInfo[static_cast<std::size_t>(i)].Is(BlockType::WATER)) dry.cells.push_back(i);
    if (!dry.cells.empty() ||
        std::ranges::find(level.spawnInfo, +BlockType::WATER, &SpawnInfo::blockType) != level.spawnInfo.end())
      faults.push_back(dry);
    // The plain flow needs none of the checks that follow, and an empty list could not pass the
    // one for entries.
    return;
  }
  LevelFault stuck{"Direction Error: blocks cannot leave these cells"};
  // Cells of an EMPTY layer may be without a way. The shorter list sets the end, so that neither
  // is read beyond its own.
  for (int i = 0; i < static_cast<int>(std::min(level.directionInfo.size(), level.layerInfo.size())); ++i)
    if (const auto cell = static_cast<std::size_t>(i); level.layerInfo[cell].layerType != LayerType::EMPTY &&
                                                       level.directionInfo[cell].directionType == DirectionType::NONE)
      stuck.cells.push_back(i);
  if (!stuck.cells.empty()) faults.push_back(stuck);
  if (std::ranges::none_of(level.directionInfo, [](const DirectionInfo& way) { return way.startDirectionType != 0; }))
    faults.push_back({"StartDirection Error: new blocks enter nowhere"});
}

void CheckColors(const LevelGameData& level, std::vector<LevelFault>& faults) {
  LevelFault strange{"Color Not Vaild: no new block has the colour of these"};
  // Blocks with a colour below 1 have none to compare and are passed over.
  for (int i = 0; i < static_cast<int>(level.blockInfo.size()); ++i)
    if (const int color = level.blockInfo[static_cast<std::size_t>(i)].blockColor; color >= 1 && !Comes(color, level))
      strange.cells.push_back(i);
  if (!strange.cells.empty()) faults.push_back(strange);
}

}  // namespace

std::vector<LevelFault> JudgeLevel(const LevelGameData& level) {
  std::vector<LevelFault> faults;
  CheckMoves(level, faults);
  CheckSize(level, faults);
  CheckHeroines(level, faults);
  CheckGoals(level, faults);
  CheckFlow(level, faults);
  CheckColors(level, faults);
  if (std::ranges::any_of(level.starCondition, [](int score) { return score < 1; }))
    faults.push_back({"Star Not Vaild: each star needs a score"});
  return faults;
}

// ---- proposals ----

// Cages and locks are in the way of goals rather than goals; of the layers only bubbles are proposed.
std::vector<MissionInfo> ProposeGoals(const LevelGameData& level) {
  // The layers are gone through first, so that bubbles are kept when the list is cut to mostGoals.
  // The blocks follow in the order in which the board shows them.
  const Census census(level);
  std::vector<MissionInfo> goals;
  for (const bool isLayer : {true, false})
    for (const Holding& held : census.Holdings())
      if (isLayer ? held.kind.missionType == MissionType::LAYER && held.kind.type == LayerType::BUBBLE
                  : held.kind.missionType == MissionType::BLOCK)
        goals.push_back(held.kind);
  if (goals.size() > mostGoals) {
    engine::Log::Warning(fmt::format("{} kinds could be goals. The first {} are.", goals.size(), mostGoals));
    goals.resize(mostGoals);
  }
  return goals;
}

// With 20 moves and goalPoints 5000, a tenth of the moves is worth 20 * 0.1 * 2000 = 4000 and a
// fifth 8000, which gives 5000, 9000 and 13000.
std::vector<int> ProposeStars(const LevelGameData& level, int goalPoints) {
  constexpr float pointsOfMove = 2000;
  const auto more = [&](float part) {
    return static_cast<int>(static_cast<float>(level.touchLimit) * part * pointsOfMove);
  };
  return {goalPoints, goalPoints + more(0.1f), goalPoints + more(0.2f)};
}

// Gates that are already there stay, and calling it twice changes nothing more. The block list
// must hold width * height records, since whole columns are cut out of it.
void AddGates(LevelGameData& level) {
  const auto isHeroine = [](const auto& one) { return one.blockType == BlockType::SINKER; };
  const bool everywhere = std::ranges::any_of(level.spawnInfo, isHeroine);
  const auto height = static_cast<std::ptrdiff_t>(level.height);
  for (std::ptrdiff_t x = 0; x < level.width; ++x) {
    const auto column = level.blockInfo.begin() + x * height;
    if (!everywhere && std::none_of(column, column + height, isHeroine)) continue;
    // A column lies in one piece from the bottom up, so the first block found is the lowest: with
    // a height of 9, column 2 begins at 18. A column without any block gets no gate.
    const auto foot =
        std::find_if(column, column + height, [](const BlockInfo& block) { return block.blockType != 0; });
    if (foot == column + height) continue;
    level.layerInfo.at(static_cast<std::size_t>(foot - level.blockInfo.begin())).layerType2 = +LayerType2::SINKERHOLE;
  }
}
