#pragma once

#include <boost/describe.hpp>
#include <string>
#include <vector>

#include "puzzle/level/BoardEnums.h"

// What a level is made of. The members' order is that of the records' JSON texts.
namespace Data {

// The block of a cell, or one to be made.
struct BlockInfo {
  int blockType = 0;   // BlockType
  int blockColor = 0;  // BlockColor
  int detailType = 0;  // BlockItem, BlockSinker or BlockBlocker, as blockType says
  int blockLife = 0;   // the hits it still takes

  BlockInfo() = default;
  BlockInfo(int blockType, int detailType, int blockLife, int blockColor)
      : blockType(blockType), blockColor(blockColor), detailType(detailType), blockLife(blockLife) {}

  bool Is(BlockType type) const { return blockType == type; }
  bool Is(BlockItem kind) const { return blockType == BlockType::ITEM && detailType == kind; }
  bool Is(BlockSinker kind) const { return blockType == BlockType::SINKER && detailType == kind; }
  bool Is(BlockBlocker kind) const { return blockType == BlockType::BLOCKER && detailType == kind; }

  friend bool operator==(const BlockInfo&, const BlockInfo&) = default;
};
BOOST_DESCRIBE_STRUCT(BlockInfo, (), (blockType, blockColor, detailType, blockLife))

// What lies over and under a cell's block.
struct LayerInfo {
  int layerType = 0;   // LayerType
  int layerLife = 0;   // the hits it still takes
  int layerType2 = 0;  // LayerType2

  LayerInfo() = default;
  LayerInfo(int layerType, int layerLife, int layerType2)
      : layerType(layerType), layerLife(layerLife), layerType2(layerType2) {}

  friend bool operator==(const LayerInfo&, const LayerInfo&) = default;
};
BOOST_DESCRIBE_STRUCT(LayerInfo, (), (layerType, layerLife, layerType2))

// How blocks flow through a cell.
struct DirectionInfo {
  int directionType = 0;       // DirectionType
  int startDirectionType = 0;  // InDirectionType

  DirectionInfo() = default;
  DirectionInfo(int directionType, int startDirectionType)
      : directionType(directionType), startDirectionType(startDirectionType) {}

  friend bool operator==(const DirectionInfo&, const DirectionInfo&) = default;
};
BOOST_DESCRIBE_STRUCT(DirectionInfo, (), (directionType, startDirectionType))

// One goal of a level.
struct MissionInfo {
  int missionType = 0;   // MissionType
  int type = 0;          // BlockType or LayerType, as missionType says
  int blockColor = 0;    // RANDOM: any colour counts
  int detailType = 0;    // as in BlockInfo
  int missionCount = 0;  // how many are to be collected or cleared
  int blockLife = 0;

  friend bool operator==(const MissionInfo&, const MissionInfo&) = default;
};
BOOST_DESCRIBE_STRUCT(MissionInfo, (), (missionType, type, blockColor, detailType, missionCount, blockLife))

// A rule that turns some of the entering blocks into another kind.
struct SpawnInfo {
  int blockType = 0, detailType = 0, blockColor = 0, blockLife = 0;  // the kind, as in BlockInfo
  int max = 0;                                                       // the most of the kind that may be on the board
  int min = 0;            // while fewer are there, the interval does not count
  int spawnCount = 0;     // how many come at a time
  int interval = 0;       // refills between two times
  std::vector<int> cols;  // the columns where they may come; none named: all
  int spawnColor = 0;     // SpawnColor

  friend bool operator==(const SpawnInfo&, const SpawnInfo&) = default;
};
BOOST_DESCRIBE_STRUCT(SpawnInfo, (),
                      (blockType, detailType, blockColor, blockLife, max, min, spawnCount, interval, cols, spawnColor))

// One step of a level's tutorial.
struct TutorialModel {
  enum class TutorialTouchType : int { INTERACTION, BUTTON };
  enum class TutorialDetailType : int { POINT, ITEM, BLOCKTYPE, MISSION, LAYERTYPE, LAYERTYPE2 };
  BOOST_DESCRIBE_NESTED_ENUM(TutorialTouchType, INTERACTION, BUTTON)
  BOOST_DESCRIBE_NESTED_ENUM(TutorialDetailType, POINT, ITEM, BLOCKTYPE, MISSION, LAYERTYPE, LAYERTYPE2)

  struct TutorialPoint {
    int x = 0, y = 0;
    friend bool operator==(const TutorialPoint&, const TutorialPoint&) = default;
    BOOST_DESCRIBE_CLASS(TutorialPoint, (), (x, y), (), ())
  };

  int turn = 0;  // the moves made when it is shown
  std::string message;
  bool isFinger = false;
  TutorialTouchType touchType = TutorialTouchType::INTERACTION;
  TutorialDetailType tutorialType = TutorialDetailType::POINT;
  float position = 0;  // where its overlay stands on the play screen
  std::vector<TutorialPoint> pointArray;
  std::vector<BlockInfo> blockInfoArray;
  std::vector<LayerInfo> layerInfoArray;
  std::vector<int> itemIndexArray;  // the first names the item of an ITEM step: 0 drill, 1 row, 2 column, 3 shuffle
  bool isShow = false;              // it has been shown; never stored in a level file

  friend bool operator==(const TutorialModel&, const TutorialModel&) = default;
};
BOOST_DESCRIBE_STRUCT(TutorialModel, (),
                      (turn, message, isFinger, touchType, tutorialType, position, pointArray, blockInfoArray,
                       layerInfoArray, itemIndexArray, isShow))

// The levels from which the items of the play screen can be used.
struct ItemUnlockLevel {
  int drill = 7, row = 13, col = 15, shuffle = 18;

  friend bool operator==(const ItemUnlockLevel&, const ItemUnlockLevel&) = default;
};
BOOST_DESCRIBE_STRUCT(ItemUnlockLevel, (), (drill, row, col, shuffle))

// One level as its file holds it. The record of the cell in column x and row y, counted from the lower left, stands at
// x * height + y.
struct LevelGameData {
  std::string key;
  int stage = 0;  // counted from 0
  int touchLimit = 0;
  std::vector<LayerInfo> layerInfo;
  std::vector<BlockInfo> blockInfo;
  std::vector<DirectionInfo> directionInfo;
  std::vector<MissionInfo> missionInfo;
  std::vector<SpawnInfo> spawnInfo;
  std::vector<int> rate;      // the colours' weights, BLUE first
  std::vector<int> easyRate;  // the same after `dynamicRate` failures
  int width = 9, height = 9;
  int dynamicRate = 1;
  int mapMove = 0;                 // MapMove
  std::vector<int> starCondition;  // the score for each star
  std::vector<TutorialModel> tutorial;
  int hueristicType = 0;  // how the automatic player weighs its moves here
  bool isHardLevel = false;
  std::string author;

  friend bool operator==(const LevelGameData&, const LevelGameData&) = default;
};
BOOST_DESCRIBE_STRUCT(LevelGameData, (),
                      (key, stage, touchLimit, layerInfo, blockInfo, directionInfo, missionInfo, spawnInfo, rate,
                       easyRate, width, height, dynamicRate, mapMove, starCondition, tutorial, hueristicType,
                       isHardLevel, author))

}  // namespace Data

using Data::BlockInfo;
using Data::DirectionInfo;
using Data::LayerInfo;
using Data::MissionInfo;
using Data::SpawnInfo;
