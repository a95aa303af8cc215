/*
 * Runs the scrolling list of episodes, from which the player enters a level or opens a chest.
 * Creation connects the table's callbacks and the events of rows and level widgets; each opening
 * then rebuilds the set of unfolded episodes and refreshes the table, which asks back for count,
 * size and content. PatternOf is the common source for a row's size and its pooled object, so the
 * two agree as long as a change to the set is followed by a refresh.
 */
#include "play/episodes/EpisodePopup.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/controls/TextInput.h"
#include "engine/data/Text.h"
#include "engine/ui/LayoutBox.h"
#include "platform/CheatWrapper.h"
#include "play/PlayScene.h"
#include "play/episodes/EpisodeListItem.h"
#include "play/episodes/LevelWidget.h"
#include "player/PathProgress.h"
#include "player/PlannerBuild.h"
#include "presents/ChestQuestions.h"
#include "ui/screens/BadgeManager.h"
#include "ui/widgets/TableView.h"
#include "utilities/ObjectPoolManager.h"

void EpisodePopup::CreateImpl() {
  constexpr int inView = 4;
  // A pool that already exists under the pattern's name is kept, so creating the popup again does
  // not register it twice.
  for (const auto& [pattern, count] : {std::pair(episodeListItem_Open, inView), std::pair(episodeListItem_Close, 0),
                                       std::pair(episodeListItem_ComingSoon, 0)})
    if (!ObjectPoolManager::Instance()->Contains(pattern->name))
      ObjectPoolManager::Instance()->RegisterPool(pattern->name, pattern, count);

  // The extra row is the coming-soon one: with 10 episodes the indices run from 0 to 10, and
  // PatternOf maps 10 to it.
  tableView->OnGetTotalCellItemCount = [this] { return episodeCount_ + 1; };
  tableView->OnGetCellItemSize = [this](int index) { return PatternOf(index)->GetRect().Size(); };
  tableView->OnGetCellItem = [this](int index) { return GetRow(index); };
  tableView->OnReleaseCellItem = [](Ref<SceneObject> row) { ObjectPoolManager::Instance()->ReturnObject(row); };
  tableView->OnScrolling.Add(Ref(this), &EpisodePopup::OnScroll);
  EpisodeListItemBase::OnClickOpen().Add(Ref(this), &EpisodePopup::OnClickOpen);
  EpisodeListItemBase::OnClickReceiveReward().Add(Ref(this), &EpisodePopup::OnClickReceiveReward);
  LevelWidget::OnClickWidget().Add(Ref(this), &EpisodePopup::OnClickLevelWidget);
}

// All episodes that the player has reached show their levels, and the newest stands in view.
void EpisodePopup::OnOpen(const EpisodeQuestion&) {
  // The cap keeps a value past the last stage inside the list: with 100 levels, 20 to an episode,
  // 100 becomes 99 and gives episode 4, not 5.
  const int newest =
      std::min(PathProgress::LastLevel(), PlannerBuild::LastLevelNumber() - 1) / PlannerBuild::levelsPerEpisode;
  episodeCount_ = static_cast<int>(PlannerBuild::PackageNames().size());
  packageOpenList_.clear();
  for (int episode = 0; episode <= newest; ++episode) packageOpenList_.insert(episode);
  testLevel->SetActive(CheatWrapper::CanUseCheatFunctions());
  engine::Layout::Run(Object());  // the list must know how much of it is seen
  tableView->RefreshAll(true, newest);
  OnScroll({});
}

void EpisodePopup::OnPostExit() { tableView->ClearAllCells(); }

// ---- rows ----

const Ref<SceneObject>& EpisodePopup::PatternOf(int index) const {
  if (index >= episodeCount_) return episodeListItem_ComingSoon;
  return packageOpenList_.contains(index) ? episodeListItem_Open : episodeListItem_Close;
}

Ref<SceneObject> EpisodePopup::GetRow(int index) const {
  const SceneObject& pattern = *PatternOf(index);
  const Ref<SceneObject> row = ObjectPoolManager::Instance()->GetObject(pattern.name, tableView->content);
  row->GetRect().SetSize(pattern.GetRect().Size());
  // The coming-soon index lies past the package names, where Init would throw on the title, so
  // only rows with an item are filled.
  if (const Ref<EpisodeListItemBase> item = row->Get<EpisodeListItemBase>()) item->Init(index);
  return row;
}

// A chest that waits above what is seen of the list is announced at its edge.
void EpisodePopup::OnScroll(Vec2) {
  chestAbove_ = -1;
  // Goes down from the top to the first episode that has a row; later hits overwrite earlier ones,
  // so with badges on 1 and 3 and the first row at 5, the nearer 3 is kept.
  for (int episode = 0; episode < episodeCount_ && !tableView->GetListItem(episode); ++episode)
    if (BadgeManager::Instance().HasBadge(BadgeType::RedDot, fmt::format("level/episode/{}", episode)))
      chestAbove_ = episode;
  chestAbove->SetActive(chestAbove_ >= 0);
}

void EpisodePopup::OnClickChestAbove() { tableView->FocusItem(chestAbove_, 0, 0.5f); }

void EpisodePopup::OnClickOpen(int episode) {
  // erase returns 0 for a folded episode, which is then unfolded; the refresh is needed because
  // the row's pattern and size change.
  if (packageOpenList_.erase(episode) == 0) packageOpenList_.insert(episode);
  tableView->RefreshAll();
}

// ---- chests ----

// The list gives way to what flies home.
Routine EpisodePopup::CoOpenChest(int episode) {
  // The list stays open until the chest is answered; an empty answer closes it without an
  // animation.
  auto rewards = co_await Asked(ChestOpenQuestion{.type = ChestType::PACKCLEAR, .index = episode});
  Close();
  if (!rewards.empty()) Ask(RewardAnimationQuestion{.rewards = std::move(rewards)});
}

// ---- into a level ----

void EpisodePopup::OnClickLevelWidget(int stage) {
  EnterLevel(stage, LogHelperDataSource::ChanceZone::PackageScene).Forget();
}

void EpisodePopup::OnClickTestLevel() {
  // Text that is no number becomes 0 and fails the range check; level numbers start at 1, stages
  // at 0.
  const int number = engine::ParseInt(goToTestLevel->GetText()).value_or(0);
  if (number >= 1 && number <= PlannerBuild::LastLevelNumber()) OnClickLevelWidget(number - 1);
}
