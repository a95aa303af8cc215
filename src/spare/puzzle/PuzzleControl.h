#pragma once

#include <memory>

#include "foundation/Guard.h"
#include "puzzle/control/PuzzleCtrlInterface.h"

// Another way to host a level: a control turns taps into changes of a model, which a view shows. It leaves the rules of
// the puzzle open; the play screen runs its levels through PuzzleCtrl.

// What a game does with any control.
class PuzzleControlBehaviour : public Component {
 public:
  virtual void InitBoard(const Data::LevelData*) {}
  virtual void OnClickBlock(Ref<BlockHandler>) {}
  virtual void OnClickUseItem(UseItem) {}
  virtual void SetReadyItems(const BoosterSlots&) {}
};

class AbstractPuzzleModel {
 public:
  virtual ~AbstractPuzzleModel() = default;
};

class AbstractPuzzleView : public Component {
 public:
  virtual void Init() {}
};

template <std::derived_from<AbstractPuzzleModel> Model, std::derived_from<AbstractPuzzleView> View>
class AbstractPuzzleControl : public PuzzleControlBehaviour {
 public:
  void Init(std::shared_ptr<Model> newModel, Ref<View> newView) {
    model = std::move(newModel);
    view = newView;
  }
  bool IsInit() const { return model != nullptr; }

 protected:
  std::shared_ptr<Model> model;
  Ref<View> view;
};
