#pragma once

#include <array>
#include <type_traits>

// The vocabulary of the puzzle. The numbers stand in level files; gaps are kinds that are no more.

enum class BlockType : int { NONE, NORMAL, ITEM, SINKER, BLOCKER, WATER, EMPTYWATER };

// Also the order of the colour weights: the weight of BLUE comes first.
enum class BlockColor : int { RANDOM, BLUE, RED, PINK, YELLOW, GREEN, ORANGE };

// Which colour a spawned block takes: its rule's own or the one it drew from the level's weights.
enum class SpawnColor : int { DEFAULT, BY_RATE };

// Specials. Those from COLROW on come from specials that touch.
enum class BlockItem : int { NONE, COL, ROW, BOMB, POP, COLROW, BIGCOLROW, BIGBOMB, EXTENDCOLROW, EXTENDBOMB, BIGPOP };

enum class BlockSinker : int { SMALLSINKER, BIGSINKER, BIGSINKERNEIGHBOR };

// A kind with a NEIGHBOR covers 2 x 2 cells: itself at the lower left, the neighbour kind on the other three.
enum class BlockBlocker : int {
  HYARANGEA = 0,
  BRICK = 1,
  BEE = 2,
  CLOUD = 3,
  BROOCH = 5,
  CHAMELEON = 7,
  RAFFLESIA = 8,
  ACORN = 9,
  ACORNNEIGHBOR = 10,
  COLORBRICK = 11,
  BALLOON = 12,
  JAM = 13,
  APPLE = 14,
  STRAWBERRYCLOSE = 16,
  STRAWBERRYOPEN = 17,
  COLORHYARANGEA = 19,
  FLYTRAP = 20,
  COLORPOTION = 21,
  COLORPOTIONNEIGHBOR = 22,
  CARROT = 23,
  CARROTEMPTY = 24,
  HIVE = 25,
  HIVENEIGHBOR = 26,
  MUSHROOM = 27,
  MUSHROOMNEIGHBOR = 28,
  METALBRICK = 29,
  HONEYJAR = 31,
  HARP = 32,
  COLORPOT = 33,
  CRYSTAL = 34,
  LAMP = 35,
  BUTTERFLY = 36,
  BUBBLEMAKER = 37,
  BATH = 38,
  MARVANE = 39,
  TEDDYBEAR = 40
};

// What covers a cell. EMPTY: the cell is no part of the board. LOCK and UNLOCK are the two states of a trap.
enum class LayerType : int { NONE, BUBBLE, CAGE, EMPTY, LOCK, UNLOCK, DUSTMAN, CAGEAROUND };
enum class LayerType2 : int { NONE, SINKERHOLE, LOADMAP };

enum class MissionType : int { NONE, BLOCK, LAYER };

// The way in which blocks leave a cell.
enum class DirectionType : int { NONE, DOWN, UP, LEFT, RIGHT };
// The way in which new blocks enter at a cell; NONE where none do.
enum class InDirectionType : int { NONE, DOWN, UP, LEFT, RIGHT };
// The way in which a block travels now.
enum class MoveDirectionType : int { NONE, DOWN, UP, LEFT, RIGHT };
// The way in which a board larger than the screen scrolls.
enum class MapMove : int { NONE, DOWN, UP, LEFT, RIGHT };
// The edge of the window that a cover belongs to.
enum class MapMask : int { NONE, DOWN, UP, LEFT, RIGHT };

// The most cells that the window shows.
enum class MapMAX : int { WIDTH = 9, HEIGHT = 11 };

enum class UseItem : int {
  NONE = 0,
  DRILL = 1,
  COL = 2,
  ROW = 3,
  SHUFFLE = 4,
  BOOSTER_COLROW = 6,
  BOOSTER_BOMB = 7,
  BOOSTER_POP = 8
};

// How a booster chosen before the level was granted. INFINITE: while a timed offer runs.
enum class BoosterType : int { NONE, ITEM, VIDEO, INFINITE, WINNING_STREAK };
// Those chosen before a level: a line special, a bomb, a pinwheel.
using BoosterSlots = std::array<BoosterType, 3>;

// Why a level ended.
enum class GameOver : int { TOUCHLIMIT = 0, NOTOUCHBLOCK = 2, EXITGAME = 3, CLEAR = 4 };

enum class BlockStatus : int { NONE, DESTROY };
// Whether the preview look of a block is already set in this pass.
enum class BlockStatusChange : int { NONE, CHANGE };
enum class FlytrapStatus : int { NONE, CHANGE };
enum class CrystalStatus : int { NONE, CHANGE };
enum class ButterflyStatus : int { NONE, DESTROY };
// Whether a block takes part in this turn's steps of the obstacles.
enum class BlockAction : int { ACTION, NONACTION };
// BUBBLE while a bubble is on its way to the layer.
enum class LayerAction : int { NONE, BUBBLE };

// Edges of the board's outline. Another order than the directions above.
enum class Direction : int { Left, Right, Up, Down };

// Records hold plain numbers, so that a kind this program does not know survives reading and writing. These two lines
// let them meet the names: `info.blockType == BlockType::ITEM` and `info.blockType = +BlockType::ITEM`.
template <class E>
using IfBoardEnum = std::enable_if_t<std::is_enum_v<E> && !std::is_convertible_v<E, int>, int>;
template <class E, IfBoardEnum<E> = 0>
constexpr bool operator==(int number, E name) {
  return number == static_cast<int>(name);
}
template <class E, IfBoardEnum<E> = 0>
constexpr int operator+(E name) {
  return static_cast<int>(name);
}
