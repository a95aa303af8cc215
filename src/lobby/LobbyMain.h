#pragma once

#include <boost/describe.hpp>

#include "foundation/TSNBehaviour.h"
#include "play/PlayScene.h"

class AnimatorContinuousPlayer;
struct ReadyChoice;
namespace engine {
class Particles;
class Text;
}  // namespace engine

// The garden between levels, with the button that leads into the next one.
class LobbyMain : public TSNBehaviour {
 public:
  void OnEnter(const OutgameEnterParams& param);
  void OnClickPlay();

 private:
  void Refresh();
  void SetPlayButtonText();
  void OnCloseReady(const ReadyChoice& choice);
  Routine CoPlayButtonAnimation();

  bool isShowPrevLevel_ = false;  // the button still names the level just won

  Ref<SceneObject> comingSoon, playButton;
  Ref<engine::Particles> playButtonParticle;
  Ref<engine::Text> playText;
  Ref<AnimatorContinuousPlayer> winningStreakAnimation;

  BOOST_DESCRIBE_CLASS(LobbyMain, (), (OnClickPlay), (),
                       (comingSoon, playButton, playButtonParticle, playText, winningStreakAnimation))
};
