#include "play/popups/ReadyPopup.h"

#include <fmt/format.h>

#include "engine/draw/Text.h"
#include "play/popups/LoseList.h"
#include "puzzle/level/Root.h"
#include "ui/screens/PressSound.h"
#include "ui/widgets/AnimationHelpers.h"
#include "ui/widgets/MessageSystem.h"
#include "wallet/Wallet.h"

static constexpr int boosterUnlockLevel = 8;

void ReadyPopup::OnOpen(const ReadyQuestion& question) {
  isTryAgain_ = question.isTryAgain;
  useBoosters_ = {};

  Data::Root& root = Root::Data();
  const Data::LevelData& level = root.currentLevel;
  const int earned = root.CurrentEntry().record().starCount;
  DressHard(level.isHardLevel, bgOut, titleBG, hardLevelBadge);
  levelNumber->SetText(fmt::format("Level {}", level.stage + 1));
  playBtnText->SetText(isTryAgain_ ? "Try Again" : "Play");
  lumi->SetActive(isTryAgain_);
  starRoot->SetActive(!isTryAgain_);
  for (std::size_t i = 0; i < stars.size(); ++i) stars[i]->SetActive(static_cast<int>(i) < earned);
  ShowGoals(missions, level, [&](PuzzleMission& view, std::size_t i) {
    if (i < question.puzzleMission.size()) view.SetStatusChange(question.puzzleMission[i]->IsSuccess());
  });

  const int streak = root.gamedata.record().carrotLevel;
  const bool showsStreak = streak >= 1 && root.LastLevel() == level.stage;
  winningStreakAnimation->Object().SetActive(showsStreak);
  if (showsStreak) winningStreakAnimation->Play(StreakClip(streak));
  RefreshAllBoosterIcons();
}

// Once, the player gets some of each to try.
void ReadyPopup::OnPostEnter() {
  Data::Tutorial& tutorial = Root::Data().tutorialdata;
  if (tutorial.record().isShowedTutorial || Root::Data().LastLevel() + 1 < boosterUnlockLevel) return;
  tutorial.record().isShowedTutorial = true;
  tutorial.SaveContext();
  for (const Ref<BoosterIcon>& icon : boosterIcons) Wallet::Gain(icon->boosterName, 3, "UnlockItem");
  RefreshAllBoosterIcons();
}

void ReadyPopup::OnBackButton(bool&) {
  if (isTryAgain_) return;
  const PressSound sound;
  OnClickClose();
}

void ReadyPopup::RefreshAllBoosterIcons() {
  for (std::size_t i = 0; i < boosterIcons.size(); ++i) boosterIcons[i]->Refresh(useBoosters_.at(i));
}

void ReadyPopup::OnClickItem(int index) {
  const auto slot = static_cast<std::size_t>(index);
  if (!Root::Data().tutorialdata.record().isShowedTutorial)
    return MessageSystem::Instance()->ShowMessage(Message::OpensAtLevel, std::to_string(boosterUnlockLevel));
  if (Wallet::GetItemCount(boosterIcons.at(slot)->boosterName) < 1)
    return MessageSystem::Instance()->ShowMessage("You have none left.");
  useBoosters_.at(slot) = useBoosters_.at(slot) == BoosterType::NONE ? BoosterType::ITEM : BoosterType::NONE;
  RefreshAllBoosterIcons();
}
