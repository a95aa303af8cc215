#pragma once

#include <boost/describe.hpp>

#include "puzzle/views/BlockHandler.h"
#include "puzzle/views/ClearRibbon.h"

class PuzzleCtrl;

// The show of a won level: the moves that are left turn into specials and go off. A tap anywhere skips the rest of it.
class ClearBonus final : public Component, public SkipListener {
 public:
  void Begin(PuzzleCtrl& ctrl);
  // Ends when no move is left.
  Routine CoClearAnimation();

  bool IsSkippable() const { return isSkippable_; }
  void SetSkippable(bool isSkippable) override;
  void Tick() override;

 private:
  void SetMoves(int left);
  Routine CoDelayClearChangeBlock(Ref<BlockHandler> block);

  Ref<PuzzleCtrl> ctrl_;
  bool isSkippable_ = false;

  // Parts of the scene.
  Ref<ClearRibbon> clearRibbon;
  Ref<SceneObject> remainCountObj;

  BOOST_DESCRIBE_CLASS(ClearBonus, (), (), (), (clearRibbon, remainCountObj))
};
