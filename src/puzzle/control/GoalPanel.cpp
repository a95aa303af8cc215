/*
 * Keeps the level's goals and their views in two lists that share one index, and passes each
 * change of a number on to the view beside it. Begin builds both lists and has to run before
 * anything is counted. The Count functions lower a number, CountBubbles and AddCloud raise one,
 * and the view learns the new value in the same step.
 */
#include "puzzle/control/GoalPanel.h"

#include <algorithm>

#include "puzzle/level/LevelData.h"
#include "puzzle/views/PuzzleMission.h"

void GoalPanel::Begin(const Data::LevelData& level, const std::vector<Ref<PuzzleMission>>& views) {
  const bool containsColorPotion = PuzzleMission::MissionParameter::ContainsColorPotion(level);
  goals_ = LevelGoals(level.missionInfo);
  // Both lists get the shorter length, so one index fits both from here on: with four goals and
  // three views, the fourth goal is dropped.
  goals_.list.resize(std::min(goals_.list.size(), views.size()));
  views_.assign(views.begin(), views.begin() + static_cast<std::ptrdiff_t>(goals_.list.size()));
  for (std::size_t i = 0; i < views.size(); ++i) views[i]->Object().SetActive(i < views_.size());
  Ref<PuzzleMission> bubbles, bath;
  for (std::size_t i = 0; i < views_.size(); ++i) {
    const Goal& goal = goals_.list[i];
    views_[i]->Init(goal.info, {goal.info, containsColorPotion}, views_.size());
    if (goal.IsOf(LayerType::BUBBLE)) bubbles = views_[i];
    if (goal.IsOf(BlockBlocker::BATH)) bath = views_[i];
  }
  if (bubbles && bath) bubbles->SetBathMission(bath);
}

bool GoalPanel::AreAllShown() const {
  return std::ranges::none_of(views_, [](const Ref<PuzzleMission>& view) { return view->IsAwaiting(); });
}

void GoalPanel::Count(const BlockInfo& info, Vec3 start, Vec3 offset, float size, float delay) {
  for (std::size_t i = 0; i < views_.size(); ++i) {
    Goal& goal = goals_.list[i];
    if (!goal.Wants(info)) continue;
    --goal.left;
    views_[i]->Collect(goal.left, BlockColor(info.blockColor), start + offset, delay, size);
  }
}

void GoalPanel::Count(const LayerInfo& info, Vec3 start) {
  for (std::size_t i = 0; i < views_.size(); ++i) {
    Goal& goal = goals_.list[i];
    if (!goal.Wants(info)) continue;
    --goal.left;
    views_[i]->Collect(goal.left, BlockColor(goal.info.blockColor), start, 0, 1);
  }
}

void GoalPanel::CountBubbles(int onBoard) {
  for (std::size_t i = 0; i < views_.size(); ++i) {
    Goal& goal = goals_.list[i];
    // The number only rises here: with 5 left, 8 bubbles on the board make it 8, and 3 leave it at
    // 5.
    if (goal.IsOf(LayerType::BUBBLE) && onBoard > goal.left) views_[i]->ShowLeft(goal.left = onBoard);
  }
}

void GoalPanel::AddCloud() {
  for (std::size_t i = 0; i < views_.size(); ++i) {
    Goal& goal = goals_.list[i];
    // A goal that is already met stays met when another cloud grows.
    if (goal.IsOf(BlockBlocker::CLOUD) && !goal.IsMet()) views_[i]->ShowLeft(++goal.left);
  }
}
