#include "play/popups/ClearPopup.h"

#include <fmt/format.h>

#include "engine/draw/Particles.h"
#include "engine/draw/Text.h"
#include "foundation/ZDSoundHelper.h"
#include "puzzle/level/Root.h"

void ClearPopup::OnOpen(const ClearQuestion& question) {
  const Data::LevelData& level = Root::Data().currentLevel;
  levelNumber->SetText(fmt::format("Level {}", level.stage + 1));
  score->SetText(std::to_string(question.scoreInfo.score));
  DressHard(level.isHardLevel, bgOut, titleBG, goalHardLevel);
  ShowGoals(missions, level, [](PuzzleMission& view, std::size_t) { view.SetStatusChange(true); });
  for (std::size_t i = 0; i < stars.size(); ++i) {
    stars[i]->SetActive(static_cast<int>(i) < question.prevStar);
    stars[i]->SetScale(1);
  }
  btnNext->SetScale(0);
  CoStarAnimation(question.prevStar, question.scoreInfo.star);
}

Routine ClearPopup::CoStarAnimation(int prevStar, int star) {
  co_await Seconds(0.4f);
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
