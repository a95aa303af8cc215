#pragma once

#include <array>

#include "outgame/BannerBase.h"
#include "outgame/OutgameEnterParams.h"
#include "outgame/OutgamePageBase.h"
#include "platform/ApplicationEventHelper.h"
#include "ui/screens/SceneUIManager.h"

class AnimatorContinuousPlayer;
class LobbyFriends;
enum class ServerTimeState : int;
namespace engine {
class Image;
class Particles;
class Text;
}  // namespace engine

// The garden between levels: the button into the next one, the signs of what else goes on, and the way home of what the
// last level brought.
class LobbyMain : public OutgamePageBase, IApplicationEventListener {
 public:
  // ---- as a page ----

  void SetParam(const OutgameEnterParams& param) override { param_ = param, comesHome_ = !param.opensAnew; }
  void OnEnter() override;
  void OnExit() override;
  void OnGoTo() override { RunFlow(); }
  void Refresh(bool needBannerRefresh) override;
  void HideBannerAndPlayButton() override;
  void ShowBannerAndPlayButton() override;
  Ref<SceneObject> GetRewardTarget() const override { return playButton; }

  // ---- for what greets the player ----

  const OutgameEnterParams& Param() const { return param_; }
  void ForgetParam() { param_ = {}; }
  // It is in view, nothing is open above it, and nobody is being greeted.
  bool IsIdle() const;
  // The same, or the greetings themselves wait for the player's game from the cloud.
  bool IsReadyForCopy() const;
  // The first of a class, or nothing.
  template <class T>
  Ref<T> GetBanner() const {
    for (const Ref<BannerBase>& banner : banners)
      if (const Ref<T> found = banner->Get<T>()) return found;
    return {};
  }
  const std::vector<Ref<BannerBase>>& Banners() const { return banners; }
  // Stars the chest showed before the last level, of which `gained` are on their way.
  int StarsBefore(int gained) const;
  void ShowStreak(int length);

  // What the won level brought flies home, and the button goes on to the next one.
  Routine CoClearAnimation(bool isPlayedLastLevel, int prevStar, int newStar);

  void OnClickPlay();
  void OnClickLeague();
  void OnClickExitChampionsLeague();

 private:
  void DestroyImpl() override;
  void RunFlow();
  void LookAgain();
  Routine CoGreetAgain();
  void OnApplicationPause(bool paused) override;
  void OnClockChanged(ServerTimeState state);
  Routine CoLookAgain();
  void CheckTutorial();
  void OnUITransactionEvent(UITransaction transaction, const std::string& key, Ref<UIBase> ui);
  void Rest();
  bool IsInView() const;
  Routine CoRest();
  void ShowWhatFollows();

  void UpdateAllBanners();
  Routine CoSwayInTurns();

  void SetBg();
  void SetPlayButtonText();
  Routine CoTrophyGlow();

  // the way home
  Routine CoStarAnimation(int before, int gained);
  Routine CoAppear(Ref<SceneObject> target, Vec3 place, float scale);
  Routine CoMoveToTarget(Ref<SceneObject> target, Ref<IMoveDestination> dest, int arriveData);
  Routine CoCollectionAnimation();
  Routine CoPlayButtonAnimation();
  // All in its final state, wherever it was interrupted.
  void EndClearAnimation();

  OutgameEnterParams param_;
  bool comesHome_ = true;  // from a level, or from the title
  Routine resting_, greeting_;
  Routine trophyGlowing_;
  bool isShowPrevLevel_ = false;  // the button still names the level just won

  // Parts of the template.
  std::vector<Ref<BannerBase>> banners;
  Ref<SceneObject> leftBannerParentNode, rightBannerParentNode;
  Ref<engine::Image> bg, front;
  Ref<LobbyFriends> friends;
  Ref<SceneObject> comingSoon, cup, playButtonRoot, playButton, championsLeagueNode, trophyGlow;
  Ref<engine::Particles> playButtonParticle;
  Ref<engine::Text> playText, comingSoonWords;
  Ref<AnimatorContinuousPlayer> winningStreakAnimation;
  Ref<SceneObject> starRoot;
  std::array<Ref<SceneObject>, 3> stars;

  BOOST_DESCRIBE_CLASS(LobbyMain, (OutgamePageBase), (OnClickPlay, OnClickLeague, OnClickExitChampionsLeague), (),
                       (banners, leftBannerParentNode, rightBannerParentNode, bg, front, friends, comingSoon, cup,
                        playButtonRoot, playButton, championsLeagueNode, trophyGlow, playButtonParticle, playText,
                        comingSoonWords, winningStreakAnimation, starRoot, stars))
};
