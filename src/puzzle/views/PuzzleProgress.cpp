/*
 * Places the stars along the bar in proportion to their scores, then moves the fill as points come
 * in. Init stores the scores and clears what was earned, and SetProgress does nothing until it
 * has. SetProgress also writes the star count back into the caller's ScoreInfo.
 */
#include "puzzle/views/PuzzleProgress.h"

#include <algorithm>

#include "engine/draw/Image.h"
#include "engine/draw/Particles.h"
#include "foundation/Guard.h"
#include "puzzle/level/ScoreInfo.h"
#include "puzzle/views/BlockSound.h"

void PuzzleProgress::Init(const std::vector<int>& starScores) try {
  scores_ = starScores;
  isComplete_.assign(scores_.size(), false);
  fill_.Kill();
  progress->amount = 0;
  if (scores_.empty()) return;

  const float start = progressStart->Position().x, length = progressEnd->Position().x - start;
  const auto last = static_cast<float>(std::max(scores_.back(), 1));
  for (std::size_t i = 0; i < stars.size(); ++i) {
    Vec3 place = stars[i]->Position();
    // The last star sits at the bar's end. Scores 100, 300 and 600 on a length of 300 put the
    // stars at 50, 150 and 300.
    place.x = start + length * static_cast<float>(scores_.at(i)) / last;
    stars[i]->SetPosition(place);
    starsSprite.at(i)->SetSprite("bg_star_progress");
  }
}
FAILS_WITH()

void PuzzleProgress::SetProgress(ScoreInfo& score) try {
  if (scores_.empty()) return;
  const float share = static_cast<float>(score.score) / static_cast<float>(std::max(scores_.back(), 1));
  fill_.Kill();
  fill_ = FillTo(progress, std::min(share, 1.0f), 0.3f).Eased(Ease::Linear);

  for (std::size_t i = 0; i < scores_.size(); ++i) {
    if (score.score < scores_[i]) continue;
    score.star = static_cast<int>(i) + 1;
    // isComplete_ keeps sound and particles to the first time; later calls still rewrite
    // score.star.
    if (!isComplete_[i]) AnimationStar(i);
    isComplete_[i] = true;
  }
}
FAILS_WITH()

void PuzzleProgress::AnimationStar(std::size_t star) {
  BlockSound::Play("star_arrive");
  starsSprite.at(star)->SetSprite("icon_star_progress");
  particles.at(star)->Play();
}
