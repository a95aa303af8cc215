/*
 * Shows the streak as a bar, an arrow and lit tiles, and plays the step to a new tile. After a won
 * level OnOpen sets all of them one step back and shrinks the buttons to nothing. Once the popup
 * has entered, CoAnimation walks to the real length and brings the buttons back. Until then
 * isAnimating_ holds off the back button.
 */
#include "events/streak/WinningStreakPopup.h"

#include <fmt/format.h>

#include <array>

#include "engine/draw/Image.h"
#include "engine/draw/Particles.h"
#include "foundation/ZDSoundHelper.h"
#include "ui/screens/PressSound.h"

// By the length of the streak: how much of the bar is filled, and where the arrow stands.
static constexpr std::array progressValue{0.03f, 0.165f, 0.515f, 1.0f};
// Both tables are read by length, 0 to 3. A longer streak needs an entry in each, or at() throws.
static constexpr std::array arrowValue{-260.0f, -189.0f, 8.0f, 192.0f};

void WinningStreakPopup::OnOpen(const WinningStreakQuestion& question) {
  isAnimating_ = question.isCarrotClear;
  carrotLevel_ = question.carrotLevel;
  // With isCarrotClear and a length of 2, bar and arrow start at step 1. The length must then be
  // at least 1, since step -1 makes at() throw.
  const int shown = isAnimating_ ? carrotLevel_ - 1 : carrotLevel_;
  const auto step = static_cast<std::size_t>(shown);
  progress->amount = progressValue.at(step);
  progressArrow->SetPosition({arrowValue.at(step), progressArrow->Position().y, 0});
  progressArrow->SetActive(carrotLevel_ > 0);
  progress->Object().SetActive(carrotLevel_ > 0);
  LightTile(shown);
  for (const Ref<SceneObject>& button : {confirmButton, closeButton}) button->SetScale(isAnimating_ ? 0 : 1);
}

void WinningStreakPopup::LightTile(int carrotLevel) {
  for (std::size_t i = 0; i < enableBgs.size(); ++i) {
    // Tiles count from 1, so a length of 0 lights none.
    const int number = static_cast<int>(i) + 1;
    enableBgs[i]->SetSprite(fmt::format("bg_streak{:02}{}", number, number == carrotLevel ? "On" : "Off"));
    glows.at(i)->SetActive(number == carrotLevel);
  }
}

void WinningStreakPopup::StartEnterAnimation(std::function<void()> endCallback) {
  UIBase::StartEnterAnimation([this, endCallback] {
    endCallback();
    if (isAnimating_) CoAnimation();
  });
}

Routine WinningStreakPopup::CoAnimation() {
  ZDSoundHelper::Play("rolly_jump");
  const auto step = static_cast<std::size_t>(carrotLevel_);
  // The bar has the longest way to go on the last step, from 0.515 to 1, and gets more time.
  const float seconds = carrotLevel_ == 3 ? 0.7125f : 0.5f;
  MoveTo(progressArrow, {arrowValue.at(step), progressArrow->Position().y, 0}, 0.5f).Eased(Ease::Linear);
  FillTo(progress, progressValue.at(step), seconds).Eased(Ease::Linear);
  co_await Seconds(seconds);
  LightTile(carrotLevel_);
  // Particles count from 0: a length of 1 plays the first.
  shines.at(step - 1)->Play();
  ZDSoundHelper::Play("goldtile_match");
  co_await Seconds(1 - seconds);
  for (const Ref<SceneObject>& button : {confirmButton, closeButton}) ScaleTo(button, 1, 0.5f).Eased(Ease::OutBack);
  isAnimating_ = false;
}

void WinningStreakPopup::OnBackButton(bool&) {
  if (isAnimating_) return;
  const PressSound sound;
  Close();
}
