#pragma once

#include <map>
#include <optional>
#include <vector>

#include "puzzle/level/LevelData.h"
#include "puzzle/level/ScoreInfo.h"
#include "spare/puzzle/PuzzleControl.h"

// The level, and what the player chose for it.
class DefaultPuzzleModel : public AbstractPuzzleModel {
 public:
  Event<const Data::LevelData&> onSetLevel;
  Event<const BoosterSlots&> onSetBoosters;
  Event<UseItem, bool> onActiveUseItem;

  std::optional<Data::LevelData> CurrentLevel;
  BoosterSlots UseReadyItems{};
  bool IsWindGravity = false;
  int TotalTouchCount = 0;
  int CloudCount = 0;
  bool TouchBlocker = false;
  bool IsClearBlocker = false;
  ScoreInfo CurrentScoreInfo;
  std::vector<int> CurrentRate;  // the colours' weights
  std::vector<int> SpawnInfo;    // the interval of each of the level's spawn rules
  std::map<UseItem, bool> UseItemActivationDict;

  CellGrid<Ref<LayerHandler>> Layers;
  CellGrid<Ref<BlockHandler>> Blocks;
  CellGrid<DirectionInfo> Directions;

  bool IsLevelDataAssigned() const { return CurrentLevel.has_value(); }
  void Init();
  // Fails without a level, and then keeps the spawn rules that it had.
  void SetLevelData(const Data::LevelData* levelData);
  void SetBoosters(const BoosterSlots& useBoosters);
  void ActivateUseItem(UseItem item, bool isOn);

 private:
  std::vector<int> SetRate() const;
};

class DefaultPuzzleView : public AbstractPuzzleView {};

class DefaultPuzzleControl : public AbstractPuzzleControl<DefaultPuzzleModel, DefaultPuzzleView> {
 public:
  bool IsOnTouchProcess = false;  // a tap was taken

  bool IsBlockChanging() const { return isBlockChanging_; }
  bool IsTouchBlocker() const { return isTouchBlocker_; }

  void InitBoard(const Data::LevelData* levelData) override;
  void OnClickBlock(Ref<BlockHandler> block) override;
  // Switches the item on or off.
  void OnClickUseItem(UseItem item) override;
  void SetReadyItems(const BoosterSlots& useBoosters) override;

 protected:
  bool isBlockChanging_ = false, isTouchBlocker_ = false;

 private:
  Routine CoClickBlock();
};
