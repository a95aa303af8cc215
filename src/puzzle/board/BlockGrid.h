#pragma once

#include <boost/describe.hpp>
#include <optional>
#include <vector>

#include "foundation/Host.h"
#include "puzzle/board/CellGrid.h"
#include "puzzle/level/LevelGoals.h"

class BlockHandler;
class LayerHandler;
class PlayDirectionHandler;
struct Move;
namespace Data {
struct LevelData;
}

using BlockList = std::vector<Ref<BlockHandler>>;
using LayerList = std::vector<Ref<LayerHandler>>;
using PointList = std::vector<Point>;

// The board of one level. It owns the view of every cell's layer and block and answers what a tap takes, what a blast
// reaches, what falls where and whether a move is left. Turns, damage, scores and goals are the controller's.
//
// Words used here: a block is extant when it is there and not being destroyed; a cell is free when it has a layer and
// that is no cage, lock or dust man; the window is what the player sees of a larger board, 9 columns by 11 rows.
// Neighbours come in the order left, right, down, up; whole boards column by column from the lower left.
class BlockGrid final : public Component {
 public:
  int currentPositionX = 0, currentPositionY = 0;  // the window's centre

  // The views by cell; an empty layer means that the cell is no part of the board.
  CellGrid<Ref<LayerHandler>>& Layers() { return layers_; }
  CellGrid<Ref<BlockHandler>>& Blocks() { return blocks_; }
  CellGrid<DirectionInfo>& Directions() { return directions_; }
  // The arrows of a wind map, one for each entry path.
  const std::vector<Ref<PlayDirectionHandler>>& PlayDirections() const { return playDirections_; }
  // Groups of touching picture blockers. Whoever destroys one removes it here.
  std::vector<BlockList>& Marvanes() { return marvanes_; }

  // ---- building: Init, then for every cell its direction, layer and block, then SetMarvane and the paths ----

  // Clears the board and takes its size from Coordinate.
  void Init();
  void CreateDirection(Point point, const DirectionInfo& info);
  // Makes the cell's layer view, or binds the one it has to a changed record. Nothing for an EMPTY record.
  void CreateLayer(Point point, const LayerInfo& info, bool isEdit);
  // Makes the cell's block view, or binds the one it has to a changed record; in play that one keeps its place, so that
  // it goes on falling. `parent` hears of taps, `rate` are the weights of the colour that a RANDOM block draws. Nothing
  // for a NONE record or a cell that is no part of the board.
  void CreateBlock(Ref<SceneObject> parent, Point point, const BlockInfo& info, const std::vector<int>& rate,
                   bool isEdit, bool isForward);
  void LayerDestroy(Point point);
  void BlockDestroy(Point point);
  // Groups the picture blockers and joins their pictures.
  void SetMarvane();
  // Finds the ways along which blocks enter and travel, and the holes that take sinkers. Reads directions, layers and
  // the map's state.
  void SetOrderMoveAndSinkerHolePoints();

  // ---- cells ----

  bool IsExtantBlock(const Ref<BlockHandler>& block) const;
  // Within the window; the board's own edge is not asked.
  bool IsValidMap(int x, int y) const;
  // Neighbours on the board.
  PointList GetNeighborPoints(Point point) const;
  // Kinds that pop in groups: plain blocks and chameleons.
  static bool IsValidNormalTouchBlock(const BlockInfo& info);
  bool IsValidTouchLayer(Point point, bool useItem) const;
  // Whether a blast may crush what is there.
  bool IsValidItemCrushBlock(Point point) const;
  // A cage takes the hits that its block would get.
  bool IsCaged(Point point) const;
  // The block itself, or the main one of the 2 x 2 obstacle that it belongs to.
  Ref<BlockHandler> MainBlock(const Ref<BlockHandler>& block) const;
  // The cells of the 2 x 2 piece that covers `cell`, or only that one.
  PointList GetPiece(Point cell) const;
  // The main block of the 2 x 2 piece that covers `point` with one of its other cells, or nothing.
  Ref<BlockHandler> GetTwoByTwoRoot(Point point, BlockType type, int detailType) const;

  // ---- what a tap takes ----

  // The blocks that pop together when `block` is tapped, itself first; a group of one does not pop.
  BlockList GetNormalMatchBlock(Ref<BlockHandler> block) const;
  // The obstacles that a popped group damages, once for each hit.
  BlockList GetMatchSide(const BlockList& matchblocks) const;
  // What a special takes, itself first; without a kind, as what it is. The kinds that turn a colour into specials do
  // so.
  BlockList GetItemMatchBlock(Ref<BlockHandler> block);
  BlockList GetItemMatchBlock(Ref<BlockHandler> block, BlockItem kind);
  BlockList GetUseItemMatchBlock(Ref<BlockHandler> block, UseItem useItem);
  // The specials that touch `block`, itself first. With `isChangeState`, `block` takes the kind they combine into.
  BlockList GetItemCompose(Ref<BlockHandler> block, bool isChangeState) const;
  // That kind alone, as if `block` were an `expectType`; without a partner the kind it is.
  BlockItem GetItemComposeType(Ref<BlockHandler> block, BlockItem expectType) const;

  std::vector<BlockList> GetHintLists() const;
  void StartHintAnimation(const BlockList& hintList);
  void StopHintAnimation();

  // ---- falling ----

  // Lets every block travel as far as its way is free. Cells change at once, views follow.
  void SetMoveBlockPoint();
  // Fills the entries and turns some of the new blocks into what the level's spawn rules ask for. `spawnIntervals` has
  // a countdown for each rule and belongs to the caller.
  void SetRemainMoveBlockPoint(Ref<SceneObject> parent, const std::vector<int>& rate, std::vector<int>& spawnIntervals,
                               const Data::LevelData& currentLevel, const LevelGoals& goals);
  // Sends one block on its way; `bookedMoveList` are steps that it has to make first.
  void SetMovePoint(Ref<BlockHandler> block, const std::vector<Move>& bookedMoveList);
  void SetMoveState(Ref<BlockHandler> block, const std::vector<Move>& moveList);
  static bool IsFixedBlock(const BlockInfo& info);
  bool IsFixedLayer(const Ref<LayerHandler>& layer) const;
  bool IsMovingBlock() const;
  // A sinker is on its way.
  bool IsMoveSinker() const;

  // ---- the state of the board ----

  // Shows on every group which special it would leave. `level` is the stage; nothing changes once the level is won.
  void SetBlockState(int level, bool isClear);
  void InitBlockState();
  // Whether the window holds a move.
  bool CheckValid() const;
  // Whether no shuffle can help any more.
  bool IsGameOverMap() const;
  // Draws new colours for all plain blocks on free cells, with `isShuffleItem` from `easyRate` if it has any.
  void ResetBlock(bool isShuffleItem, const std::vector<int>& easyRate);
  // A plain block of the window and a neighbour that match once they have one colour; nothing when no two can.
  std::optional<std::pair<Point, Point>> FindPossibleMove() const;
  // For a board that chance does not help: gives two such blocks one colour. False when there are none.
  bool MakeMove();
  void SetDownColor(const BlockList& matchBlocks);
  void SetUpColor(const BlockList& matchBlocks);
  // The last column or row that still holds something of a goal, seen in the direction in which the board scrolls.
  // Nothing when none does, or the board scrolls the other way.
  std::optional<int> GetFinalMissionX(const LevelGoals& goals, MapMove mapMove) const;
  std::optional<int> GetFinalMissionY(const LevelGoals& goals, MapMove mapMove) const;
  // Whether the board goes on beyond that edge of a window whose centre row or column is `index`.
  bool IsActiveMask(int x, int y, MapMask mapMask, int index) const;
  bool IsUpSinker(const BlockList& matchBlocks) const;
  BlockList GetNeighborSpecial(int x, int y) const;

  // ---- the obstacles ----

  int GetBlockTypeCount(const BlockInfo& info) const;
  PointList GetBlockTypePoints(const BlockInfo& info) const;
  PointList GetLayerTypePoints(const LayerInfo& info) const;
  PointList GetLayerType2Points(const LayerInfo& info) const;
  // Blocks of the record's colour that a blast may crush, top row first.
  BlockList GetPopTargetBlockLists(const BlockInfo& info) const;
  BlockList GetNormalBlock() const;
  BlockList GetChameleon() const;
  BlockList GetColorPot() const;
  BlockList GetNotChangeFlytrap() const;
  BlockList GetNotChangeCrystal() const;
  BlockList GetButterfly() const;

  bool IsValidMoveBubble(Point point) const;
  LayerList GetTargetPotionBubbles() const;
  // The cell's own layer first, then those around it that can take a bubble.
  LayerList GetTargetBathBubbles(Point point) const;
  int GetBubbleCount() const;

  // Sinkers that rest on a hole, and the hole layers under one.
  BlockList GetFinalSinker() const;
  LayerList GetSinkerHole(Ref<BlockHandler> sinker) const;
  std::vector<Ref<SceneObject>> SinkerHoles() const;

  // Cells into which clouds may grow, and from which side one comes to `point`.
  PointList GetCloudNeighbor() const;
  DirectionType GetCloudDirection(Point point) const;

  // A move begins: every block takes part again.
  void SetInitAction();
  // Opens and closes traps, moves dust men, opens and closes strawberries; each gives what changed.
  LayerList ChangeTrapLayer();
  LayerList GetDustLayers() const;
  PointList GetValidDustManPoints() const;
  LayerList ChangeDustLayer();
  BlockList ChangeMirror();
  void DisappearBubbleMaker();

 private:
  // ---- cells ----

  bool IsExtant(Point cell) const { return IsExtantBlock(blocks_[cell]); }
  // The block of a cell of the board, unless it is being destroyed.
  Ref<BlockHandler> ExtantBlock(Point cell) const;
  // EMPTY where there is no layer.
  LayerType LayerTypeOf(Point cell) const;
  bool IsFree(Point cell) const;
  bool IsSinkerHole(Point cell) const;
  bool IsSupplied(Point cell) const;
  // An extant block on a free cell that a tap may pop with its like.
  bool IsTouchable(Point cell) const;
  template <class Wanted>
  BlockList FindBlocks(Wanted wanted) const;
  template <class Wanted>
  PointList FindLayers(Wanted wanted) const;
  LayerList LayersAt(const PointList& cells) const;

  // ---- building ----

  template <class T>
  void Place(Ref<T> view, const char* name, Vec3 position);
  void FindRings();
  void SetAddPath(Point start);
  void CreateDirectionAnimation(const PointList& points);

  // ---- taps ----

  Ref<BlockHandler> GetSideHit(Point cell, int color) const;
  void TurnIntoItem(Point cell, BlockItem kind);
  BlockList GetItemGroup(const Ref<BlockHandler>& block) const;

  // ---- falling ----

  bool LeadsOn(int way, Point next) const;
  DirectionType GetDirectionType(Point lowerLeft) const;
  void MoveBigSinker(const Ref<BlockHandler>& anchor);
  BlockList FillEntries(const Ref<SceneObject>& parent, const std::vector<int>& rate);
  Ref<BlockHandler> EnterBlock(const Ref<SceneObject>& parent, Point start, const std::vector<int>& rate, int made);
  void Spawn(const SpawnInfo& rule, int& countdown, BlockList& entered, const Data::LevelData& currentLevel,
             const LevelGoals& goals);

  // ---- state ----

  void InitStates();
  PointList GetMissionCells(const LevelGoals& goals) const;
  bool IsActiveCloud(Point cell) const;
  void ChangeLayer(Point cell, LayerType type);

  int blockStartOffset = 1;  // how many cells before its entry the first new block begins

  CellGrid<Ref<LayerHandler>> layers_;
  CellGrid<Ref<BlockHandler>> blocks_;
  CellGrid<DirectionInfo> directions_;
  CellGrid<char> ringEnds_;                 // cells whose way on would close a ring
  std::vector<PointList> orderMovePoints_;  // the entry paths, each from its start
  PointList sinkerHolePoints_;
  std::vector<Ref<PlayDirectionHandler>> playDirections_;
  std::vector<BlockList> marvanes_;
  BlockList currentHintBlocks_;

  BOOST_DESCRIBE_CLASS(BlockGrid, (), (), (), (blockStartOffset))
};
