/*
 * Presents a won level: OnOpen fills in the texts, goals and earlier stars at once, then
 * CoStarAnimation adds the new stars one by one and brings in the next button last. Either button
 * closes the popup with its own ClearType as the answer.
 */
#include "play/ClearPopup.h"

#include <fmt/format.h>

#include "engine/draw/Image.h"
#include "engine/draw/Particles.h"
#include "engine/draw/Text.h"
#include "foundation/ZDSoundHelper.h"
#include "puzzle/level/Root.h"

void ClearPopup::OnOpen(const ClearQuestion& question) {
  const Data::LevelData& level = Root::Data().currentLevel;
  ZDSoundHelper::Play("clear");
  // Stages count from 0, so stage 9 reads "Level 10".
  levelNumber->SetText(fmt::format("Level {}", level.stage + 1));
  score->SetText(std::to_string(question.scoreInfo.score));
  const bool isHard = level.isHardLevel;
  bgOut->SetSprite(isHard ? "bg_out_popup_hardLevel" : "bg_out_popup");
  titleBG->SetSprite(isHard ? "bg_pop_title_hardLevel" : "bg_pop_title");
  goalHardLevel->SetActive(isHard);
  ShowGoals(missions, level, [](PuzzleMission& view, std::size_t) { view.SetStatusChange(true); });
  for (std::size_t i = 0; i < stars.size(); ++i) {
    stars[i]->SetActive(static_cast<int>(i) < question.prevStar);
    stars[i]->SetScale(1);
  }
  // Stays at no size until CoStarAnimation has shown the last star.
  btnNext->SetScale(0);
  CoStarAnimation(question.prevStar, question.scoreInfo.star);
}

void ClearPopup::OnPreExit() { ZDSoundHelper::Play("popdown"); }

Routine ClearPopup::CoStarAnimation(int prevStar, int star) {
  co_await Seconds(0.4f);
  // From 1 star to 3, places 1 and 2 light up with clear_star2 and clear_star3, and the button
  // follows 1.2 seconds after the start. Without a new star the loop is skipped and it comes after
  // 0.4.
  for (int i = prevStar; i < star; ++i) {
    const auto place = static_cast<std::size_t>(i);
    stars.at(place)->SetActive(true);
    ScaleTo(stars[place], 2, 0.2f);
    co_await Seconds(0.2f);
    ScaleTo(stars[place], 1, 0.2f).Eased(Ease::OutBack);
    particle.at(place)->Play();
    ZDSoundHelper::Play(fmt::format("clear_star{}", i + 1));
    co_await Seconds(0.2f);
  }
  ScaleTo(btnNext, 1, 0.5f).Eased(Ease::OutBack);
}

void ClearPopup::OnClickNext() {
  ZDSoundHelper::Play("button_click");
  Close(ClearType::Next);
}

void ClearPopup::OnClickClose() {
  ZDSoundHelper::Play("button_click");
  Close(ClearType::Close);
}
