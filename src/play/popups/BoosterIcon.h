#pragma once

#include <boost/describe.hpp>

#include "foundation/Host.h"
#include "puzzle/level/BoardEnums.h"

namespace engine {
class Image;
class Text;
}  // namespace engine

// A place for a booster that the player may take into a level: chosen or not, and how many there are.
class BoosterIcon : public Component {
 public:
  std::string boosterName;    // in the wallet
  std::string timerTypeText;  // of the countdown while which it is free

  bool IsInfinite() const;

  // Boosters can be taken along once the first star chest was opened, and from this level on at the latest.
  static constexpr int openLevel = 9;
  static bool AreOpen();

  void Refresh(BoosterType boosterType);

 private:
  void OnTimerEnd() { Refresh(boosterType_); }

  BoosterType boosterType_{};
  Ref<engine::Text> itemCount;
  Ref<SceneObject> itemPlus, itemCheck, itemLock, itemInfinity, itemInfinityRemainTimeText;
  Ref<engine::Image> itemIcon, itemBG;

  BOOST_DESCRIBE_CLASS(BoosterIcon, (), (boosterName, timerTypeText), (),
                       (itemCount, itemPlus, itemCheck, itemLock, itemInfinity, itemInfinityRemainTimeText, itemIcon,
                        itemBG, OnTimerEnd))
};
