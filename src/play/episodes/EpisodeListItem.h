#pragma once

#include <boost/describe.hpp>

#include "foundation/TSNBehaviour.h"

class LevelWidget;
namespace engine {
class Animator;
class Image;
class Text;
}  // namespace engine

// An episode in the list: its name, how many of its levels are won, and its chest; a lock until the player gets there.
class EpisodeListItemBase : public TSNBehaviour {
 public:
  // With the episode, from 0: unfold or fold it; open its chest.
  static Event<int>& OnClickOpen();
  static Event<int>& OnClickReceiveReward();

  virtual void Init(int episode);
  void OnClick();
  void OnClickBar();
  void OnClickReward();

 private:
  enum class Chest { None, Filling, Full, Opened };
  Chest ChestFor(bool isComplete) const;
  void ShowProgress(int cleared, int total);

  int index_ = 0;
  bool isLocked_ = true;
  Chest chestState_ = Chest::None;

  Ref<engine::Text> textTitle, lblClearCount;
  Ref<engine::Image> progress;
  Ref<SceneObject> lockGo, progressBox, starBox;
  Ref<engine::Animator> chest;  // "shut", "ready" or "open"

  BOOST_DESCRIBE_CLASS(EpisodeListItemBase, (), (OnClick, OnClickBar, OnClickReward), (),
                       (textTitle, lblClearCount, progress, lockGo, progressBox, starBox, chest))
};

// The same with its levels along the path.
class EpisodeListItem_Open : public EpisodeListItemBase {
 public:
  void Init(int episode) override;

 private:
  std::vector<Ref<LevelWidget>> levelWidgetList;
  BOOST_DESCRIBE_CLASS(EpisodeListItem_Open, (EpisodeListItemBase), (), (), (levelWidgetList))
};
