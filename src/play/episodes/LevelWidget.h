#pragma once

#include <boost/describe.hpp>

#include "foundation/TSNBehaviour.h"

namespace Data {
struct LevelRecordData;
}
namespace engine {
class Animator;
class Image;
class Text;
}  // namespace engine

// A level on the garden path: its number and stars. The one that the player has reached sways; those ahead are closed.
class LevelWidget : public TSNBehaviour {
 public:
  // With the stage of a level that may be played.
  static Event<int>& OnClickWidget();

  void Init(Data::LevelRecordData& levelData);
  void OnClickLevelWidget();

 private:
  int stage_ = 0;
  bool isLocked_ = true;

  Ref<engine::Image> bg;
  Ref<SceneObject> lockObj, starRoot, hardLevelBadge;
  std::vector<Ref<SceneObject>> stars;
  Ref<engine::Text> textLevel;
  Ref<engine::Animator> motion;  // "rest" or "sway"

  BOOST_DESCRIBE_CLASS(LevelWidget, (), (OnClickLevelWidget), (),
                       (bg, lockObj, starRoot, hardLevelBadge, stars, textLevel, motion))
};
