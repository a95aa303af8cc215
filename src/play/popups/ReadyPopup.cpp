/*
 * Prepares the chosen level: OnOpen fills the views from the level, the question and the player's
 * records, and OnPostEnter then cracks the heart and either gives the first boosters or offers
 * help. Taps on boosters change only useBoosters_, which goes out with the answer when the player
 * presses play with a life in hand. What is bought on the way leaves the popup open, and the icons
 * are drawn again from useBoosters_ and the wallet. The help for hard levels shares this class's
 * state.
 */
#include "play/popups/ReadyPopup.h"

#include <fmt/format.h>

#include <algorithm>

#include "album/CollectionManager.h"
#include "engine/draw/Text.h"
#include "events/streak/service/WinningStreak.h"
#include "lives/HeartSystem.h"
#include "outgame/OutgameTutorialManager.h"
#include "outgame/RewardAnimationV2.h"
#include "outgame/StoreQuestions.h"
#include "play/popups/LoseList.h"
#include "player/PathProgress.h"
#include "player/Root.h"
#include "rewards/EarnAndSpend.h"
#include "session/Course.h"
#include "session/Director.h"
#include "store/OfferQuestions.h"
#include "ui/screens/PressSound.h"
#include "ui/widgets/AnimationHelpers.h"
#include "ui/widgets/MessageSystem.h"
#include "wallet/Items.h"
#include "wallet/Wallet.h"

// When the next of the heroine's friends comes: the first is announced from the beginning, the others when they are
// near. Empty when there is nothing to say.
static std::string FriendHint() {
  const auto& friends = CollectionManager::Instance().GetInfo().collections;
  const int reached = PathProgress::LastLevel(), stage = Root::Data().currentLevel.stage;
  // Takes the first match in list order, which is the nearest friend only while the list is sorted
  // by openLevel.
  const auto next = std::ranges::find_if(friends, [&](const auto& one) { return one.openLevel > reached; });
  if (next == friends.end()) return {};
  if (next == friends.begin()) return fmt::format("Lumi's friends come at level {}!", next->openLevel);
  // With a friend at level 40 and stage 36, which is level 37, 3 levels are left and the hint
  // appears, as 3 is within 5. From level 150 on it appears 10 levels ahead. A chosen stage
  // already past the friend's level gives a negative number and no hint.
  const int left = next->openLevel - stage - 1, near = next->openLevel >= 150 ? 10 : 5;
  return left >= 0 && left <= near ? fmt::format("You can open new\nLumi's friends at level {}!", next->openLevel) : "";
}

void ReadyPopup::OnOpen(const ReadyQuestion& question) {
  isTryAgain_ = question.isTryAgain;
  hasLostLife_ = question.hasLostLife;
  // Boosters that are infinite at the moment start out chosen, the others must be tapped. This
  // comes before RefreshAllBoosterIcons, which draws the choice.
  for (std::size_t i = 0; i < boosterIcons.size(); ++i)
    useBoosters_.at(i) = boosterIcons[i]->IsInfinite() ? BoosterType::INFINITE : BoosterType::NONE;

  Data::Root& root = Root::Data();
  const Data::LevelData& level = root.currentLevel;
  const int earned = root.CurrentEntry().record().starCount;
  DressHard(bgOut, titleBG, hardLevelBadge);
  levelNumber->SetText(fmt::format("Level {}", Course::NumberOf(level.stage)));
  playBtnText->SetText(isTryAgain_ ? "Try Again" : "Play");
  lumi->SetActive(isTryAgain_);
  starRoot->SetActive(!isTryAgain_);
  // A retry, or a course that keeps no record, shows no hint.
  const std::string hint = isTryAgain_ || !Course::Current().keepsRecord ? "" : FriendHint();
  friendHint->Object().SetActive(!hint.empty());
  friendHint->SetText(hint);
  heart->Object().SetActive(isTryAgain_);
  // Starts with the number before the loss; OnPostEnter cracks the heart once the popup is in
  // place.
  if (isTryAgain_) heart->Show(hasLostLife_);
  // With 2 stars earned, stars 0 and 1 light up.
  for (std::size_t i = 0; i < stars.size(); ++i) stars[i]->SetActive(static_cast<int>(i) < earned);
  ShowGoals(missions, level, [&](PuzzleMission& view, std::size_t i) {
    // Goals without an entry in the question stay unmarked, as when no attempt came before.
    if (i < question.goals.list.size()) view.SetStatusChange(question.goals.list[i].IsMet());
  });

  const bool showsStreak = WinningStreak::HelpsIn(level.stage);
  winningStreakAnimation->Object().SetActive(showsStreak);
  // StreakClip takes only lengths from 1 to 3, so it is left alone when no streak is shown.
  if (showsStreak) winningStreakAnimation->Play(StreakClip(WinningStreak::Length()));
  choose->SetActive(BoosterIcon::AreOpen());
  RefreshAllBoosterIcons();
  SetHardLevelBanner();
}

void ReadyPopup::OnPostEnter() {
  if (hasLostLife_) heart->Crack();
  Data::Root& root = Root::Data();
  // The gift and the offer of help never come in the same opening; the gift goes first.
  if (root.userdata.record().isStarRewardTutorialComplete && !root.tutorialdata.record().isShowedTutorial)
    GiveFirstBoosters();
  else
    OfferHelpOnce();
}

// Once, the player gets some of each to try.
void ReadyPopup::GiveFirstBoosters() {
  // Recorded before anything is given, so a later opening doesn't give the boosters again.
  Root::Data().tutorialdata.Change()->isShowedTutorial = true;
  Goods boosters;
  for (const Ref<BoosterIcon>& icon : boosterIcons) boosters.emplace_back(icon->boosterName, 3);
  Earn(Where::FirstBoosters, boosters);
  RefreshAllBoosterIcons();
  OutgameTutorial guide{.allowButtonNames = {"TutorialDimLayer"},
                        .text = "Congratulations!\nThe booster is unlocked.\nNow try the booster\nat level start!",
                        .textPosY = -380,
                        .isTapAnywhereOn = true};
  // The icons are handed to the guide as its further objects, after the refresh has drawn their
  // new counts.
  for (const Ref<BoosterIcon>& icon : boosterIcons) guide.otherTutorialObjs.push_back(&icon->Object());
  OutgameTutorialManager::SetTutorials(std::move(guide));
}

void ReadyPopup::OnBackButton(bool&) {
  // On a retry the back button does nothing, so the player has to use the buttons of the popup.
  if (isTryAgain_) return;
  const PressSound sound;
  OnClickClose();
}

Routine ReadyPopup::OnClickPlay() {
  // Comes before the check for a life, so the pause begins even if the player ends up in the
  // store.
  PauseHelp();
  if (HeartSystem::HasLife()) {
    // The only answer with plays set; OnClickClose gives the default one, with plays false and no
    // boosters.
    Close({.plays = true, .boosters = useBoosters_});
    co_return;
  }
  // Waits until the store is closed. Even after a purchase the level doesn't start by itself: the
  // popup stays, and the player presses play again.
  const int bought = co_await Asked(HeartStoreQuestion{.type = LogHelperDataSource::ChanceType::Event_Exposure,
                                                       .openType = HEARTSTORE_OPENTYPE::AUTO});
  if (bought >= 1) Ask(RewardAnimationQuestion{.rewards = {{.itemId = Item::Lives, .itemCount = bought}}});
  // Asks again instead of relying on bought, since a life may also have come back while the store
  // was open.
  if (HeartSystem::HasLife()) co_return;
  MessageSystem::Instance()->ShowMessage(
      fmt::format("No lives left. The next one comes in {}.", HeartSystem::GetHeartTime()));
}

void ReadyPopup::RefreshAllBoosterIcons() {
  for (std::size_t i = 0; i < boosterIcons.size(); ++i) boosterIcons[i]->Refresh(useBoosters_.at(i));
}

void ReadyPopup::OnClickItem(int index) {
  const auto slot = static_cast<std::size_t>(index);
  if (!BoosterIcon::AreOpen())
    return MessageSystem::Instance()->ShowMessage(Message::OpensAtLevel, std::to_string(BoosterIcon::openLevel));
  const bool isInfinite = boosterIcons.at(slot)->IsInfinite();
  // An infinite booster needs none in the wallet, so only the others can lead to the store.
  if (!isInfinite && Wallet::GetItemCount(boosterIcons[slot]->boosterName) < 1) {
    // Not awaited: the tap ends here while the store is still open. The booster bought is not
    // chosen by itself, that takes another tap.
    CoBuyBooster(boosterIcons[slot]);
    return;
  }
  const BoosterType chosen = isInfinite ? BoosterType::INFINITE : BoosterType::ITEM;
  // A tap switches between chosen and not: NONE becomes ITEM or INFINITE, and either of these
  // becomes NONE. Nothing is taken from the wallet here.
  useBoosters_.at(slot) = useBoosters_.at(slot) == BoosterType::NONE ? chosen : BoosterType::NONE;
  RefreshAllBoosterIcons();
}

Routine ReadyPopup::CoBuyBooster(Ref<BoosterIcon> icon) {
  const auto goods = co_await Asked(ItemStoreQuestion{.itemId = icon->boosterName});
  // Nothing bought, so neither the counts nor the choice have changed.
  if (goods.empty()) co_return;
  RefreshAllBoosterIcons();
  RewardAnimationV2::GainEffect(&icon->Object());
}
