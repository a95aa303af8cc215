#pragma once

#include <set>

#include "outgame/MenuQuestions.h"
#include "ui/screens/Question.h"

class TableView;
namespace engine {
class TextInput;
}

// The garden path with all levels, an episode a row. It leads into any level that the player has reached, and to the
// chests of finished episodes.
class EpisodePopup : public Screen<EpisodeQuestion> {
 public:
  void OnPostExit() override;
  void OnClickTestLevel();
  void OnClickChestAbove();

 private:
  void CreateImpl() override;
  void OnOpen(const EpisodeQuestion& question) override;

  // Its rows come from the pool of that name.
  const Ref<SceneObject>& PatternOf(int index) const;
  Ref<SceneObject> GetRow(int index) const;

  void OnScroll(Vec2 place);
  void OnClickOpen(int episode);
  void OnClickReceiveReward(int episode) { CoOpenChest(episode); }
  void OnClickLevelWidget(int stage);
  Routine CoOpenChest(int episode);

  int episodeCount_ = 0, chestAbove_ = -1;
  std::set<int> packageOpenList_;  // the episodes that show their levels

  Ref<TableView> tableView;
  Ref<SceneObject> episodeListItem_Open, episodeListItem_Close, episodeListItem_ComingSoon;
  Ref<SceneObject> chestAbove;
  Ref<SceneObject> testLevel;  // for those who may cheat
  Ref<engine::TextInput> goToTestLevel;

  BOOST_DESCRIBE_CLASS(EpisodePopup, (UIBase), (OnClickTestLevel, OnClickChestAbove), (),
                       (tableView, chestAbove, episodeListItem_Open, episodeListItem_Close, episodeListItem_ComingSoon,
                        testLevel, goToTestLevel))
};
