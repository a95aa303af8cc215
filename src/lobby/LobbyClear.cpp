// How what a won level brought comes home.

#include <algorithm>

#include "album/CollectionManager.h"
#include "engine/draw/Particles.h"
#include "events/stars/StarChestBanner.h"
#include "events/streak/service/WinningStreak.h"
#include "foundation/ZDSoundHelper.h"
#include "lobby/LobbyFriends.h"
#include "lobby/LobbyMain.h"
#include "outgame/LobbyEnterFlow.h"
#include "rewards/RewardAnimation.h"
#include "session/Director.h"
#include "ui/screens/Question.h"
#include "ui/widgets/AnimationHelpers.h"
#include "wallet/Items.h"
#include "wallet/Wallet.h"

// Runs in a fixed order: stars, pieces, what the banners collect, then the button. The last step,
// EndClearAnimation, also runs from OnExit, so a show that is cut short ends in the same state.
Routine LobbyMain::CoClearAnimation(bool isPlayedLastLevel, int prevStar, int newStar) {
  // A replay with a worse result gains nothing: from 3 stars to 1 gives 0, not -2.
  const int gained = std::max(0, newStar - prevStar);
  const bool opensNextLevel = isPlayedLastLevel && gained > 0;
  // Set before the text, so that the button still names the won level until CoPlayButtonAnimation
  // turns it to the next.
  isShowPrevLevel_ = opensNextLevel;
  SetPlayButtonText();
  const int before = StarsBefore(gained);
  if (gained > 0 && before >= Director::STARCHEST_COUNT)
    GetBanner<StarChestBanner>()->Hop();  // it takes no more
  else if (gained > 0)
    co_await CoStarAnimation(before, gained);
  if (CollectionManager::Instance().LobbyAnimationInfo) co_await CoCollectionAnimation();

  std::vector<Routine> collecting;
  // Each banner hears how many are collecting before it. One with nothing to do returns a routine
  // that is not running, and takes up no number.
  for (const Ref<BannerBase>& banner : banners)
    if (const Routine one = banner->CoCollect(static_cast<int>(collecting.size())); one.IsRunning())
      collecting.push_back(one);
  // All of them run already, so this lasts only as long as the longest.
  for (Routine& one : collecting) co_await one;
  if (opensNextLevel) co_await CoPlayButtonAnimation();
  EndClearAnimation();
}

// Must work from any point of the show, and also when none has run: it sets final values instead
// of continuing from the present ones.
void LobbyMain::EndClearAnimation() {
  for (const Ref<SceneObject>& star : stars) World::Current().tweens.Kill(star);
  starRoot->SetActive(false);
  CollectionManager::Instance().LobbyAnimationInfo.reset();
  // Before the scale is set, or a tween still under way would overwrite it.
  World::Current().tweens.Kill(playButton);
  playButton->SetScale(1);
  playButtonParticle->Stop();
  if (const Ref<StarChestBanner> chest = GetBanner<StarChestBanner>()) chest->ShowAll();
  isShowPrevLevel_ = false;
  SetPlayButtonText();
  ShowStreak(WinningStreak::Length());
  WinningStreak::Notice();
}

// ---- stars ----

Routine LobbyMain::CoStarAnimation(int before, int gained) {
  struct Place {
    Vec3 at;
    float scale, angle;
  };
  static constexpr Place alone[]{{{0, 0, 0}, 1, 0}};
  static constexpr Place pair[]{{{-80, 0, 0}, 0.95f, 8}, {{80, 0, 0}, 0.95f, -8}};
  static constexpr Place all[]{{{-145, -25, 0}, 0.9f, 15}, {{0, 0, 0}, 1.05f, 0}, {{145, -25, 0}, 0.9f, -15}};
  // More than three gained stars would use the places for three, as the count below stops there
  // too.
  const Place* places = gained == 1 ? alone : gained == 2 ? pair : all;
  const auto count = static_cast<std::size_t>(std::min(gained, 3));
  const Ref<IMoveDestination> chest = GetBanner<StarChestBanner>();

  starRoot->SetActive(true);
  // Also those that are not needed this time, since the root shows them all.
  for (const Ref<SceneObject>& star : stars) star->SetScale(0);
  co_await Seconds(0.5f);
  friends->Cheer();
  for (std::size_t i = 0; i < count; ++i) {
    stars[i]->alpha = 1;
    stars[i]->SetAngle(places[i].angle);
    stars[i]->SetWorldPosition(playButtonRoot->WorldPosition());
    // Comes back after 0.3 seconds, while this star is still moving, so the next sets out before
    // it rests.
    co_await CoAppear(stars[i], places[i].at, places[i].scale);
    ZDSoundHelper::Play("star_appear");
  }
  if (!chest) co_return;
  for (std::size_t i = 0; i < count; ++i) {
    // Never above what the wallet holds. With 18 before, 3 gained and 19 in the wallet, the stars
    // report 19, 19 and 19.
    const int landed = std::min(before + static_cast<int>(i) + 1, Wallet::GetItemCount(Item::Stars));
    // Not awaited: the flights overlap, one starting every 0.2 seconds.
    CoMoveToTarget(stars[i], chest, landed);
    co_await Seconds(0.2f);
  }
  // The last star has been under way for 0.2 of its 0.6 seconds, so even the shortest wait, 0.55,
  // lets it land.
  co_await Seconds(static_cast<float>(count) * 0.05f + 0.5f);
}

// The next one may follow before this one is there.
Routine LobbyMain::CoAppear(Ref<SceneObject> target, Vec3 place, float scale) {
  target->SetScale(0.3f);
  MoveTo(target, place, 0.8f).Eased(Ease::OutQuart);
  co_await Seconds(0.2f);
  ScaleTo(target, scale, 0.6f).Eased(Ease::OutElastic, {1, 0.3f});
  co_await Seconds(0.1f);
}

Routine LobbyMain::CoMoveToTarget(Ref<SceneObject> target, Ref<IMoveDestination> dest, int arriveData) {
  MoveInWorldTo(target, dest->GetPosition(), 0.6f).Eased(Ease::InBack);
  ScaleTo(target, 0.5f, 0.6f).Eased(Ease::Linear);
  // Together with the fade of 0.01 this makes the 0.6 seconds of the flight, so the star vanishes
  // as it arrives.
  co_await Seconds(0.59f);
  FadeTo(target, 0, 0.01f);
  // Asked again, because the banner may have gone during the flight.
  if (dest) dest->CoShowArriveEffect(arriveData);
}

// ---- pieces of friends ----

Routine LobbyMain::CoCollectionAnimation() {
  CollectionManager& album = CollectionManager::Instance();
  // Taken out before anything is awaited, so the same pieces are not shown twice. The caller has
  // checked that there are some.
  const auto [index, pieces] = *std::exchange(album.LobbyAnimationInfo, std::nullopt);
  if (!IsLobbyFree()) co_return;  // the album has them, and the player looks at something else
  co_await Asked(RewardAnimationQuestion{.rewards = {{.itemId = album.At(index).PieceId(), .itemCount = pieces}}});
}

// ---- the button ----

Routine LobbyMain::CoPlayButtonAnimation() {
  playButton->SetScale(1);
  ScaleTo(playButton, {1.2f, 0.8f, 1}, 0.3f).Eased(Ease::Linear);
  co_await Seconds(0.3f);
  // The number changes while the button is squashed, and springs back with it.
  isShowPrevLevel_ = false;
  SetPlayButtonText();
  ScaleTo(playButton, 1, 0.5f).Eased(Ease::OutElastic);
  playButtonParticle->Play();
  ZDSoundHelper::Play("crown_appear");
  co_await Seconds(0.5f);

  if (!WinningStreak::HasGrown())
    co_return co_await Seconds(0.6f);  // the last sparks fall before anything else asks for attention
  static constexpr const char* appears[]{"bronze", "silver", "gold"};
  // At a first medal ShowStreak(0) has hidden it until now.
  winningStreakAnimation->Object().SetActive(true);
  // Length 1 plays bronze, length 3 gold.
  winningStreakAnimation->Play(appears[WinningStreak::Length() - 1]);
  ZDSoundHelper::Play("find_marshmallow");
  // Time for the medal to appear, before EndClearAnimation puts the usual clip in its place.
  co_await Seconds(1.15f);
}
