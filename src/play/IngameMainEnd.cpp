// What follows a level that was won, lost or given up.

#include <algorithm>

#include "play/ClearPopup.h"
#include "play/ContinuePopup.h"
#include "play/IngameMain.h"
#include "play/ReadyPopup.h"
#include "puzzle/control/PuzzleCtrl.h"
#include "puzzle/level/PlannerBuild.h"
#include "puzzle/level/Root.h"
#include "session/Director.h"
#include "session/Music.h"
#include "ui/screens/SceneUIManager.h"
#include "wallet/Wallet.h"

static constexpr int starChestCount = 20;       // more stars are not paid until the chest is opened
static constexpr int streakUnlockLevel = 40;    // from which level on wins in a row count
static constexpr int lastLevelOfBeginners = 7;  // until then a win leads straight into the next level

// ---- won ----

void IngameMain::OnPrevClear(const ScoreInfo&) {
  Music::Stop();
  isClearTime_ = true;
}

void IngameMain::OnClear(const ScoreInfo& scoreInfo, int, const MissionList&) {
  Data::Root& root = Root::Data();
  Data::LevelRecordData& entry = root.CurrentEntry();
  Data::LevelRecord& record = entry.record();
  const int prevStar = record.starCount;
  record.isClear = true;
  if (prevStar < scoreInfo.star && Wallet::GetItemCount("star") < starChestCount)
    Wallet::Gain("star", scoreInfo.star - prevStar, "LevelClear");
  record.starCount = std::max(prevStar, scoreInfo.star);
  record.bestScore = std::max(record.bestScore, scoreInfo.score);
  entry.SaveContext();

  if (const int next = root.currentLevel.stage + 1; next < PlannerBuild::LastLevelNumber()) {
    Data::LevelRecordData& unlocked = root.levelData[static_cast<std::size_t>(next)];
    unlocked.record().locked = false;
    unlocked.SaveContext();
  }
  RaiseWinningStreak();
  const auto answered = [this, prevStar, star = scoreInfo.star] { OnCloseClear(prevStar, star); };
  Ask(ClearQuestion{.scoreInfo = scoreInfo, .prevStar = prevStar}, Ref(this), answered, Turn::Queued);
}

// Only levels that were not won before count.
void IngameMain::RaiseWinningStreak() {
  Data::Root& root = Root::Data();
  Data::GameDataRecord& record = root.gamedata.record();
  if (!record.isLastLevelPlay || record.carrotLevel > 2 || root.currentLevel.stage + 1 < streakUnlockLevel) return;
  record.isCarrotUnlock = true;
  ++record.carrotLevel;
  ++record.carrotUpdateIndex;
  root.gamedata.SaveContext();
}

void IngameMain::OnCloseClear(int prevStar, int star) {
  Data::Root& root = Root::Data();
  if (root.LastLevel() <= lastLevelOfBeginners) {
    if (ChooseLevel(root.LastLevel())) PlayAgain({});
    return;
  }
  const bool isPlayedLastLevel = root.currentLevel.stage == root.LastClearLevelIndex();
  ChangeLobbyScene({.isClear = true, .isPlayedLastLevel = isPlayedLastLevel, .prevStar = prevStar, .currStar = star})
      .Forget();
}

// ---- lost ----

void IngameMain::OnFail(GameOver type, const MissionList& puzzleMission) {
  Music::Stop();
  if (type == GameOver::NOTOUCHBLOCK) return NoContinue();
  const Ref<SceneUIManager> screens = SceneUIManager::Instance();
  screens->PopAllUI();
  screens->RemoveAllQueueUI();
  const ContinueQuestion question{.retryCount = retryCount_,
                                  .missions = puzzleMission,
                                  .isFreeContinueOrRewardContinue = isFreeContinueOrRewardContinue_};
  Ask(question, Ref(this), &IngameMain::OnCloseContinue, Turn::Queued);
}

void IngameMain::OnCloseContinue(ContinueType choice) {
  if (choice == ContinueType::Cancel) return NoContinue();
  const bool isPaid = choice == ContinueType::Coin;
  const bool anyWasFree = isFreeContinueOrRewardContinue_;
  puzzleCtrl->SetRetryReward(isPaid && !anyWasFree ? retryCount_ : std::max(retryCount_ - 1, 0));
  isFreeContinueOrRewardContinue_ |= !isPaid;
  ++retryCount_;
  Music::Resume();
  puzzleCtrl->AddMove(retryCount_, choice == ContinueType::Video ? 3 : 5);
  puzzleCtrl->CoChangeContinueBlock();
}

void IngameMain::NoContinue() {
  Data::Root& root = Root::Data();
  Data::LevelRecordData& entry = root.CurrentEntry();
  ++entry.record().failCount;
  entry.SaveContext();
  Data::GameData& game = root.gamedata;
  if (Director::Instance().IsChampionsLeague || game.record().isLastLevelPlay) {
    game.record().carrotLevel = 0;
    ++game.record().carrotUpdateIndex;
    game.SaveContext();
  }
  Ask(ReadyQuestion{.isTryAgain = true, .puzzleMission = puzzleCtrl->GetMissions()}, Ref(this),
      &IngameMain::OnCloseReady, Turn::Queued);
}

// Whoever wants no other try goes back to the lobby.
void IngameMain::OnCloseReady(const ReadyChoice& choice) {
  choice.plays ? PlayAgain(choice.boosters) : ChangeLobbyScene({}).Forget();
}
