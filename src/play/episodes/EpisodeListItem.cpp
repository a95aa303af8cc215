/*
 * Fills one row of the episode list from the player's saved data and turns taps on it into events.
 * Init first settles the lock, the count of cleared levels and the chest state, then draws from
 * them; the tap handlers decide by the same stored state, so Init has to run before them and again
 * when the data change. Folding and rewards happen elsewhere: the row only raises an event with
 * its index. The open variant adds a widget for each stage to the same base work.
 */
#include "play/episodes/EpisodeListItem.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/data/Text.h"
#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/ui/Animator.h"
#include "platform/Profile.h"
#include "play/episodes/LevelWidget.h"
#include "player/PlannerBuild.h"
#include "player/Root.h"
#include "presents/ChestQuestions.h"
#include "ui/screens/Question.h"
#include "ui/widgets/MessageSystem.h"
#include "utilities/Collections.h"

namespace {

struct Listeners {
  Event<int> onClickOpen, onClickReceiveReward;
};
// Both events hang on the current World and not on a row, so a listener can subscribe before there
// is a row.
Listeners& All() { return World::Current().Own<Listeners>(); }

constexpr engine::Color gold = engine::Color::Hex(0xFFCE08);

std::string Title(int episode) { return PlannerBuild::PackageNames().at(static_cast<std::size_t>(episode)); }

// Behind the episode's last level.
int End(int episode) {
  // Exclusive, and capped for a short last episode: if episodes had 20 levels and there were 50 in
  // all, episode 2 would end at 50, not 60.
  return std::min((episode + 1) * PlannerBuild::levelsPerEpisode, PlannerBuild::LastLevelNumber());
}

}  // namespace

Event<int>& EpisodeListItemBase::OnClickOpen() { return All().onClickOpen; }
Event<int>& EpisodeListItemBase::OnClickReceiveReward() { return All().onClickReceiveReward; }

void EpisodeListItemBase::Init(int episode) {
  Data::Root& root = Root::Data();
  const int first = episode * PlannerBuild::levelsPerEpisode, end = End(episode);
  const auto cleared = std::count_if(root.levelData.begin() + first, root.levelData.begin() + end,
                                     [](Data::LevelRecordData& level) { return level.record().isClear; });
  index_ = episode;
  isLocked_ = root.LastLevel() < first;
  // ChestFor reads index_, and ShowProgress below reads chestState_, so this order matters.
  chestState_ = ChestFor(cleared == end - first);

  textTitle->SetText(Title(episode));
  lockGo->SetActive(isLocked_);
  progressBox->SetActive(!isLocked_);
  ShowProgress(static_cast<int>(cleared), end - first);
  starBox->SetActive(!isLocked_ && chestState_ != Chest::None);
  if (starBox->IsActiveItself())
    chest->Play(chestState_ == Chest::Opened ? "open" : chestState_ == Chest::Full ? "ready" : "shut");
}

// A last episode that has not all its levels yet has no entry, and no chest.
EpisodeListItemBase::Chest EpisodeListItemBase::ChestFor(bool isComplete) const {
  // With "1|0", episode 0 is Opened, episode 1 is Full or Filling, and episode 2 has no entry and
  // gets None.
  const auto rewards = utility::Split(Root::Data().userdata.record().episodeRewardInfo.value_or(""), '|');
  const auto place = static_cast<std::size_t>(index_);
  if (place >= rewards.size()) return Chest::None;
  if (engine::ParseInt(rewards[place]).value_or(0) >= 1) return Chest::Opened;
  return isComplete ? Chest::Full : Chest::Filling;
}

// The bar is full only once all levels are won, and empty again after the chest.
void EpisodeListItemBase::ShowProgress(int cleared, int total) {
  const bool isFull = chestState_ == Chest::Full, isDone = chestState_ == Chest::Opened && cleared == total;
  lblClearCount->SetText(isDone ? "Completed" : isFull ? "Open" : fmt::format("{}/{}", cleared, total));
  lblClearCount->color = isDone ? gold : engine::Color{};
  progress->SetSprite(isFull ? "bar_progress_episodeReward_open" : "bar_progress_episodeReward");
  // A part is scaled to 0.9, so the bar stays visibly short until the end: 10 of 20 gives 0.45.
  progress->amount = isDone ? 0 : cleared == total ? 1 : 0.9f * static_cast<float>(cleared) / static_cast<float>(total);
}

void EpisodeListItemBase::OnClick() {
  if (!isLocked_ || Profile::IsEnableCheat()) return OnClickOpen()(index_);
  // A locked row starts above LastLevel(), so while that is at least 0 the index is at least 1 and
  // the previous title exists.
  MessageSystem::Instance()->ShowMessage(Message::CompleteFirst, Title(index_ - 1));
}

// It says "Open" once the chest is full.
void EpisodeListItemBase::OnClickBar() { chestState_ == Chest::Full ? OnClickReward() : OnClick(); }

// A second tap on a full chest does nothing.
void EpisodeListItemBase::OnClickReward() {
  if (chestState_ == Chest::Filling) Ask(ChestNoticeQuestion{.type = ChestType::PACKCLEAR, .index = index_});
  if (chestState_ != Chest::Full) return;
  // Set before the event goes out; the next Init replaces it with what the saved data say.
  chestState_ = Chest::Opened;
  OnClickReceiveReward()(index_);
}

void EpisodeListItem_Open::Init(int episode) {
  EpisodeListItemBase::Init(episode);
  const int first = episode * PlannerBuild::levelsPerEpisode, end = End(episode);
  for (std::size_t i = 0; i < levelWidgetList.size(); ++i) {
    const int stage = first + static_cast<int>(i);
    // Widgets past the episode's end are hidden and not filled, which keeps at() below from being
    // asked for a stage beyond it.
    levelWidgetList[i]->Object().SetActive(stage < end);
    if (stage < end) levelWidgetList[i]->Init(Root::Data().levelData.at(static_cast<std::size_t>(stage)));
  }
}
