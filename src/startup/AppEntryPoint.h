#pragma once

#include <boost/describe.hpp>
#include <string>

#include "foundation/TSNBehaviour.h"

namespace engine {
class Image;
class Text;
}  // namespace engine

// The first scene's one screen, the gate of the garden. It brings the program up, one step after the other, while a bar
// tells how far it has come, and then offers Play.
class AppEntryPoint : public TSNBehaviour {
 public:
  void Started() override;
  void UpdateTick() override;

  // Play can be pressed, and nothing is open.
  bool IsIdle() const;

  void OnClickPlay();
  void OnClickSetting();
  void OnClickDataSync();

 protected:
  void CreateImpl() override;

 private:
  Task<> StartGameAsync();
  Task<> Loading();
  Task<> MoveScene();
  Routine CoWaitLogin();
  void ShowButtons();
  void ProcessEnd();
  Task<> GoToNextScene();

  void SetProgress(float progressValue);
  Routine CoCreep();
  void ShowTip();

  Ref<SceneObject> progressNode, buttonNode, dataSyncBtn;
  Ref<engine::Image> progress;
  Ref<engine::Text> description;

  BOOST_DESCRIBE_CLASS(AppEntryPoint, (), (OnClickPlay, OnClickSetting, OnClickDataSync), (),
                       (progressNode, buttonNode, dataSyncBtn, progress, description))
};
