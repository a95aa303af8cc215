#pragma once

#include <boost/describe.hpp>
#include <string>

#include "editor/LevelActs.h"
#include "editor/LogConsole.h"
#include "editor/MobileEmailSender.h"
#include "foundation/Host.h"
#include "ui/widgets/Form.h"

// The page of the open level: which one it is, what is done with it and its neighbours, and all its values but the
// cells, which are painted.
class LevelPage : public Component {
 public:
  void Started() override;
  void Tick() override;

 private:
  // The level among the others, as people count them.
  struct Place {
    std::string dataSet;
    int level = 1, changeLevel = 1;
    BOOST_DESCRIBE_CLASS(Place, (), (dataSet, level, changeLevel), (), ())
  };

  void Follow();
  void GoTo(const Place& place);

  void OnNew() { LevelActs::New().Forget(); }
  void OnAdd() { LevelActs::Add().Forget(); }
  void OnSave() { LevelActs::Save().Forget(); }
  void OnDelete() { LevelActs::Delete().Forget(); }
  void OnChange() { LevelActs::ChangeWith(place_.changeLevel - 1).Forget(); }
  void OnAutoMission();
  void OnAutoStars() { LevelActs::SetStars(); }
  void OnSplit() { LevelActs::Split().Forget(); }
  void OnMerge() { LevelActs::Merge().Forget(); }
  void OnCheck() { LevelActs::Check().Forget(); }
  void OnCheckAll() { LevelActs::CheckAll().Forget(); }
  void OnSavePlay() { LevelActs::SaveAndPlay().Forget(); }
  void OnMainScene() { LevelActs::OpenGame().Forget(); }
  void OnMail() { MobileEmailSender::OnClickSendEmail(place_.dataSet); }
  void OnEditScene();
  void OnOpenPath();
  void OnShowLog() { LogConsole::Current()->Open(); }

  Place place_;
  int count_ = 0;  // of the levels

  Ref<Form> place, level, easy, tutorial, trial, check;
  Ref<SceneObject> proposals;
  Ref<SceneObject> onTable, inPlay;  // buttons that lead from there to another scene
  BOOST_DESCRIBE_CLASS(LevelPage, (), (), (),
                       (place, level, easy, tutorial, trial, check, proposals, onTable, inPlay, OnNew, OnAdd, OnSave,
                        OnDelete, OnChange, OnAutoMission, OnAutoStars, OnSplit, OnMerge, OnCheck, OnCheckAll,
                        OnSavePlay, OnMainScene, OnEditScene, OnOpenPath, OnShowLog, OnMail))
};
