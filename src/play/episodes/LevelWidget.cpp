/*
 * Shows one level of an episode as a button and raises an event with its stage when it may be
 * opened. Init copies stage and lock out of the record, and the tap handler works from those
 * copies, so Init must run again after the record changes.
 */
#include "play/episodes/LevelWidget.h"

#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/ui/Animator.h"
#include "platform/CheatWrapper.h"
#include "player/DataRoot.h"
#include "ui/widgets/MessageSystem.h"

namespace {

struct Listeners {
  Event<int> onClickWidget;
};

}  // namespace

Event<int>& LevelWidget::OnClickWidget() { return World::Current().Own<Listeners>().onClickWidget; }

void LevelWidget::Init(Data::LevelRecordData& levelData) {
  const Data::LevelRecord& record = levelData.record();
  stage_ = levelData.stage;
  isLocked_ = record.locked;
  textLevel->SetText(std::to_string(stage_ + 1));
  lockObj->SetActive(isLocked_);
  bg->Object().SetActive(!isLocked_);
  starRoot->SetActive(!isLocked_);
  for (std::size_t i = 0; i < stars.size(); ++i) stars[i]->SetActive(static_cast<int>(i) < record.starCount);
  hardLevelBadge->SetActive(levelData.isHardLevel);

  // Unlocked but not yet won marks the level to play next; locked and won levels both rest.
  const bool isNext = !isLocked_ && !record.isClear;
  bg->SetSprite(isNext ? "btn_level_current" : "btn_level_normal");
  motion->Play(isNext ? "sway" : "rest");
}

void LevelWidget::OnClickLevelWidget() {
  if (CheatWrapper::CanOpenLevel(isLocked_)) return OnClickWidget()(stage_);
  MessageSystem::Instance()->ShowMessage(Message::ClearPreviousLevel);
}
