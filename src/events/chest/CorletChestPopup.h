#pragma once

#include "events/chest/CorletChestQuestion.h"
#include "ranking/RankedRow.h"
#include "ui/screens/Question.h"

class Bubble;
class CountdownText;
class RankedList;
namespace engine {
class Animator;
class Image;
class Text;
}  // namespace engine

// The chest of a team: how full it is, and who has brought how much. Once it is open, everybody takes his share here.
class CorletChestPopup : public Screen<CorletChestQuestion> {
 public:
  // Takes one chest after the other, then what the best have earned besides; with nothing left, or when nobody answers,
  // it goes.
  Routine OnClickContinue();
  // Tells what a chest of this level holds.
  void OnClickLevel();

 private:
  void CreateImpl() override;
  void OnOpen(const CorletChestQuestion& question) override;
  void Show();
  void ShowGauge();
  std::optional<RankedEntry> EntryAt(int index) const;
  bool HasShare() const;
  Task<bool> TakeShares();
  Task<> OpenChest(Goods paid);

  CorletChestProgress progress_;
  bool isTaking_ = false, isOver_ = false;

  Ref<RankedList> members;
  Ref<CountdownText> timeLeft;
  Ref<engine::Animator> stump;
  Ref<engine::Image> badge, chestBadge, gauge;
  Ref<engine::Text> teamName, level, points, words, action;
  Ref<SceneObject> btnContinue;
  Ref<Bubble> bubble;
  BOOST_DESCRIBE_CLASS(CorletChestPopup, (UIBase), (OnClickContinue, OnClickLevel), (),
                       (members, timeLeft, stump, badge, chestBadge, gauge, teamName, level, points, words, action,
                        btnContinue, bubble))
};
