#pragma once

#include <boost/describe.hpp>
#include <vector>

#include "foundation/Host.h"

namespace engine {
class Image;
class Particles;
}  // namespace engine

struct ScoreInfo;

// The score bar. It fills toward the last star and lights each star once.
class PuzzleProgress : public Component {
 public:
  // Takes the score of each star, lowest first. A level without any keeps the bar as it is.
  void Init(const std::vector<int>& starScores);
  // Shows the score and writes the stars it has earned.
  void SetProgress(ScoreInfo& score);

 private:
  void AnimationStar(std::size_t star);

  std::vector<int> scores_;
  std::vector<bool> isComplete_;
  Tween fill_;

  // Parts of the template.
  std::vector<Ref<SceneObject>> stars;
  std::vector<Ref<engine::Image>> starsSprite;
  std::vector<Ref<engine::Particles>> particles;
  Ref<SceneObject> progressStart, progressEnd;
  Ref<engine::Image> progress;

  BOOST_DESCRIBE_CLASS(PuzzleProgress, (), (), (),
                       (stars, starsSprite, particles, progressStart, progressEnd, progress))
};
