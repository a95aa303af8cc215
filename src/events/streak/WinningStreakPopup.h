#pragma once

#include "events/streak/service/WinningStreak.h"
#include "ui/screens/Question.h"

namespace engine {
class Image;
class Particles;
}  // namespace engine

struct WinningStreakQuestion {
  const char* screen = "WinningStreakPopup";
  bool isCarrotClear = false;  // a won level has just made it longer: the arrow walks to the next tile
  int carrotLevel = WinningStreak::Length();
};

// The winning streak: an arrow on its way along three tiles.
class WinningStreakPopup : public Screen<WinningStreakQuestion> {
 public:
  void StartEnterAnimation(std::function<void()> endCallback) override;
  void OnPreExit() override { StopRoutines(); }
  void OnBackButton(bool& offPrevUI) override;

 private:
  void OnOpen(const WinningStreakQuestion& question) override;
  void LightTile(int carrotLevel);
  Routine CoAnimation();

  int carrotLevel_ = 0;
  bool isAnimating_ = false;

  Ref<engine::Image> progress;
  Ref<SceneObject> progressArrow, confirmButton, closeButton;
  std::vector<Ref<engine::Image>> enableBgs;  // the tiles
  std::vector<Ref<SceneObject>> glows;
  std::vector<Ref<engine::Particles>> shines;  // for a tile that was just reached
  BOOST_DESCRIBE_CLASS(WinningStreakPopup, (UIBase), (), (),
                       (progress, progressArrow, confirmButton, closeButton, enableBgs, glows, shines))
};
