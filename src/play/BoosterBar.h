#pragma once

#include <boost/describe.hpp>

#include "foundation/Host.h"
#include "puzzle/level/BoardEnums.h"

class BoosterButton;
class PuzzleCtrlInterface;
struct InventoryItem;
struct PlayBooster;
namespace engine {
class Image;
class Text;
}  // namespace engine

// The play screen's boosters: armed with a press, spent with a tap on the board. The bar follows the wallet by itself.
class BoosterBar : public Component {
 public:
  void Created() override;

  // After the level or what the player has unlocked has changed. No booster is armed then.
  void Refresh();
  bool IsArmed() const;

  void OnClickItem(int place);

  // Tutorials count the boosters in another order: hammer, row, column, shuffle. One that they arm leaves the board in
  // the light.
  Ref<SceneObject> ButtonOf(int itemIndex) const;
  void ArmForTutorial(int itemIndex);
  // A booster that is still armed shows as one that the player has pressed.
  void EndTutorial();

 private:
  void OnChangedItem(const InventoryItem& item, int amount);
  void OnUseItem(UseItem item, bool isUsed);
  void RefreshButtons();
  void ShowArmed(const PlayBooster* armed);
  Routine CoBuyMore(Ref<BoosterButton> button, std::string itemId);

  Ref<PuzzleCtrlInterface> board;
  std::vector<Ref<BoosterButton>> buttons;  // in the order of playBoosters
  Ref<SceneObject> top, bottom;             // the bars above and below the board
  Ref<SceneObject> itemBlackBg, itemTutorial, activeIngameBoosterArea, deactiveIngameBoosterArea;
  Ref<engine::Image> itemIcon;
  Ref<engine::Text> itemTitle, itemTutorialText;

  BOOST_DESCRIBE_CLASS(BoosterBar, (), (OnClickItem), (),
                       (board, buttons, top, bottom, itemBlackBg, itemTutorial, activeIngameBoosterArea,
                        deactiveIngameBoosterArea, itemIcon, itemTitle, itemTutorialText))
};
