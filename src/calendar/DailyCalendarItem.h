#pragma once

#include <boost/describe.hpp>
#include <vector>

#include "foundation/Host.h"

namespace engine {
class Animator;
class Image;
class Text;
}  // namespace engine

// A day of the calendar: its chest, and once that was opened, what was in it.
class DailyCalendarItem : public Component {
 public:
  // From 1. Today's is the one that is due.
  void InitDay(int day, bool isToday);
  // The chest gives way to what was in it.
  Routine CoGainReward();

 private:
  Ref<engine::Animator> chest;
  Ref<SceneObject> chestIcon, rewardItem, chestShine;
  Ref<SceneObject> checkOrFailDim, checkIcon, failIcon;
  Ref<engine::Text> coinText, badge, todayBadge;
  Ref<engine::Image> rewardBG;
  std::vector<Ref<engine::Image>> pictures;
  BOOST_DESCRIBE_CLASS(DailyCalendarItem, (), (), (),
                       (chest, chestIcon, rewardItem, chestShine, checkOrFailDim, checkIcon, failIcon, coinText, badge,
                        todayBadge, rewardBG, pictures))
};
