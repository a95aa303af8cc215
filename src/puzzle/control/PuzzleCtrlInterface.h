#pragma once

#include <functional>

#include "puzzle/board/BlockGrid.h"
#include "puzzle/control/LevelStart.h"

// What the play screen asks of the level that it shows.
class PuzzleCtrlInterface {
 public:
  virtual Ref<SceneObject> Transform() = 0;

  // Begins an attempt and ends the one before.
  virtual void LoadLevel(const LevelStart& start) = 0;
  virtual void SetCloseReadyRibbon() = 0;

  // Cells that hold such a block or layer, column by column. Colours and lives are not compared.
  virtual PointList GetBlockTypePoints(const BlockInfo& info) = 0;
  virtual PointList GetLayerTypePoints(const LayerInfo& info) = 0;
  virtual PointList GetLayerType2Points(const LayerInfo& info) = 0;
  virtual const LevelGoals& Goals() const = 0;

  // A tap that a tutorial asks for.
  virtual void TutorialTouch(Point point) = 0;
  virtual void AddMove(int retryCount, int addMoveCount) = 0;

  // Arms a booster for the next tap, or disarms whichever is armed. Whether one is armed now.
  virtual bool UseItemDrill() = 0;
  virtual bool UseItemCol() = 0;
  virtual bool UseItemRow() = 0;
  virtual bool UseItemShuffle() = 0;
  virtual bool IsArmed() = 0;

  // Taps are refused: a turn is running, or the level is won.
  virtual bool IsTouchBlocker() = 0;

 protected:
  virtual ~PuzzleCtrlInterface() = default;
};
