#include "team/screens/TeamMainNew.h"

#include "account/VantorHelper.h"
#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "player/PathProgress.h"
#include "team/Messages.h"
#include "team/TeamDBController.h"
#include "team/screens/TeamBench.h"
#include "team/screens/TeamCreatePopup.h"

static constexpr int unlockLevel = 23;

void TeamMainNew::OnEnter() {
  TeamDBController::Instance().OnMyDataValueChanged.Add(Ref(this), &TeamMainNew::OnChangeMyData);
  if (!VantorHelper::IsReady()) VantorHelper::ManualInitAsync().Forget();  // it failed without a network
  following_ = CoFollow();
}

void TeamMainNew::OnExit() {
  following_.Stop();
  TeamDBController::Instance().OnMyDataValueChanged.Remove(Ref(this), &TeamMainNew::OnChangeMyData);
  for (const Ref<SceneObject>& view : {notice, beforeJoinUI, afterJoinUI}) view->SetActive(false);
}

// Network and servers come and go while the page is looked at.
Routine TeamMainNew::CoFollow() {
  for (;; co_await Seconds(0.5f)) RefreshUI();
}

TeamMainNew::Obstacle TeamMainNew::FindObstacle() {
  const TeamDBController& teams = TeamDBController::Instance();
  if (PathProgress::LastLevel() < unlockLevel) return {teams.GetCorlet().GetUnlockText(), "lumi_sleep"};
  if (VantorHelper::IsDisconnectedByServiceUnavailable()) return {Messages::GetMaintenanceMessage(), "lumi_offline"};
  if (!teams.IsConnected()) return {"Lumi cannot reach the others.\nIs there a network?", "lumi_offline"};
  return {};
}

void TeamMainNew::RefreshUI() {
  const auto [words, lumi] = FindObstacle();
  const bool isFree = words.empty(), hasTeam = TeamDBController::Instance().HasTeam();
  const bool hasJustJoined = beforeJoinUI->IsActiveItself() && isFree && hasTeam;
  notice->SetActive(!isFree);
  beforeJoinUI->SetActive(isFree && !hasTeam);
  afterJoinUI->SetActive(isFree && hasTeam);
  if (hasJustJoined) bench->CoGather();
  if (isFree) return;
  noticeWords->hasMarkup = true;
  noticeWords->SetText(words);
  noticeLumi->SetSprite(lumi);
}

void TeamMainNew::OnClickCreateTeam() { Ask(TeamCreateQuestion{}); }
