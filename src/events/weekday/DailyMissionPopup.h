#pragma once

#include "events/weekday/DailyMissionQuestion.h"
#include "ui/screens/Question.h"

namespace engine {
class Image;
class Text;
}  // namespace engine

// The weekday's mission: how far the player is, and its present at the goal. Whoever closes it there takes that along.
class DailyMissionPopup : public Screen<DailyMissionQuestion> {
 public:
  void OnPreExit() override { StopRoutines(); }
  void OnBackButton(bool& offPrevUI) override;

  void OnClickClaim();
  void OnClickClose();

 private:
  void OnOpen(const DailyMissionQuestion& question) override;
  void ShowProgress(int count);
  void SetMissionUI();
  Routine CoStartProgressAnimation(int gained);
  Routine CoCelebrate();

  Goods pieces_;     // of a friend, in the present
  std::string day_;  // whose mission it shows

  Ref<engine::Text> title, description, countText, gainedCount;
  Ref<engine::Image> missionItem, missionItemShadow, missionProgressItem, progressbar, gainedItem, pieceIcon;
  Ref<SceneObject> timeArea, progressArea, buttonArea, clearPaper, collectionPiece;
  Ref<SceneObject> gained;  // what the last level brought, on its way into the bar
  BOOST_DESCRIBE_CLASS(DailyMissionPopup, (UIBase), (OnClickClaim, OnClickClose), (),
                       (title, description, countText, gainedCount, missionItem, missionItemShadow, missionProgressItem,
                        progressbar, gainedItem, pieceIcon, timeArea, progressArea, buttonArea, clearPaper,
                        collectionPiece, gained))
};
