// What follows a level that was won, lost or given up.

#include <algorithm>

#include "analytics/ActionEventManager.h"
#include "analytics/AnalyticsHelper.h"
#include "events/streak/service/WinningStreak.h"
#include "events/weekday/service/DailyMission.h"
#include "gamelog/GameStats.h"
#include "gamelog/LogHelper.h"
#include "outgame/OpenAndCollect.h"
#include "piggybank/screens/PiggyBankRibbonOverlay.h"
#include "play/IngameMain.h"
#include "play/KeepWin.h"
#include "play/OfferAfterWin.h"
#include "play/popups/ClearPopup.h"
#include "play/popups/ContinuePopup.h"
#include "play/popups/FreeBoosterPopup.h"
#include "play/popups/PlayExitPopup.h"
#include "play/popups/ReadyPopup.h"
#include "player/Root.h"
#include "presents/Present.h"
#include "puzzle/control/PuzzleCtrl.h"
#include "session/Course.h"
#include "session/Director.h"
#include "session/Music.h"
#include "ui/screens/SceneUIManager.h"
#include "ui/widgets/MessageSystem.h"

static constexpr int lastLevelOfBeginners = 7;

// It will open while the dark of the screen before still lies there. Otherwise the board lights up in between.
static void PrepareNext(const char* screen) { SceneUIManager::Instance()->Prepare(screen); }

bool IngameMain::LeaveWithoutAttempt(bool isOver) const {
  const Course course = Course::Current();
  if (!course.isAttempt && course.leave) course.leave(isOver);
  return !course.isAttempt;
}

// ---- won ----

void IngameMain::OnGoalsMet() {
  if (!attempt_.Win()) return;
  KeepWin();
  ClearWay();
}

// Whoever leaves the game may not come back to it: before he goes, he has all that his win brings.
void IngameMain::EndIfWon() {
  if (attempt_.IsOpen() || attempt_.IsWon()) puzzleCtrl->EndIfWon();
}

void IngameMain::OnApplicationPause(bool paused) {
  if (paused) EndIfWon();
}

void IngameMain::OnPrevClear(const ScoreInfo& scoreInfo) {
  if (!attempt_.IsWon()) return;
  Music::Play("won");
  AnalyticsHelper::LogEvent("ClearScore", QelvoLogEvent::Log(Root::Data().currentLevel), scoreInfo.score);
}

void IngameMain::OnClear(const ScoreInfo& scoreInfo, int totalTouchCount) {
  if (LeaveWithoutAttempt(true)) return;
  if (attempt_.Finish(scoreInfo, totalTouchCount)) CoWin(scoreInfo);
}

// All that the win brings is the player's before anything of it is shown.
Routine IngameMain::CoWin(ScoreInfo scoreInfo) {
  ClearWay();
  LevelWon won = KeepStars(scoreInfo);
  won.movesLeft = attempt_.movesLeft;
  won.bears = attempt_.bears;
  OnLevelWon()(won);
  ReportWin(won);
  ++Director::Instance().LevelClearCount;
  PrepareNext(ClearQuestion{}.screen);
  if (const int coins = FillPiggyBank(won); coins > 0)
    co_await Asked(PiggyBankRibbonQuestion{.stars = won.NewStars(), .coins = coins}, Turn::Queued);
  co_await Asked(ClearQuestion{.won = won}, Turn::Queued);
  if (GoesOnInPlace() && ChooseLevel(Root::Data().currentLevel.stage + 1)) {
    PlayAgain({});
    co_return;
  }
  Data::Root& root = Root::Data();
  const bool isPlayedLastLevel =
      !Course::Current().keepsRecord || root.currentLevel.stage == root.LastClearLevelIndex();
  if (const auto offer = TakeOfferAfterWin()) co_await OpenAndCollect(*offer, Turn::Queued);
  ChangeLobbyScene(
      {.isClear = true, .isPlayedLastLevel = isPlayedLastLevel, .prevStar = won.prevStar, .currStar = won.star})
      .Forget();
}

// Beginners who cannot open the star chest yet play the next level at once, if there is one.
bool IngameMain::GoesOnInPlace() const {
  Data::Root& root = Root::Data();
  return Course::Current().keepsRecord && !root.userdata.record().isStarRewardTutorialComplete &&
         !Present::IsStarChestFull() && root.LastLevel() <= lastLevelOfBeginners;
}

// ---- lost ----

AtStake IngameMain::GetAtStake() const {
  return {.costsLife = attempt_.CostsLife(),
          .collectCount = DailyMission::IsTutorialComplete() ? DailyMission::Instance().Collected() : 0,
          .bears = attempt_.bears};
}

void IngameMain::OnFail(GameOver type) {
  if (LeaveWithoutAttempt(true) || !attempt_.IsOpen()) return;
  Music::Stop();
  ClearWay();
  if (type == GameOver::NOTOUCHBLOCK) {
    MessageSystem::Instance()->ShowMessage("Nothing on this board can pop any more.");
    NoContinue(type);
  } else {
    CoContinue();
  }
}

Routine IngameMain::CoContinue() {
  const Ref<SceneUIManager> screens = SceneUIManager::Instance();
  screens->PopAllUI();
  screens->RemoveAllQueueUI();
  PrepareNext(ReadyQuestion{}.screen);
  const ContinueQuestion question{.retryCount = attempt_.retryCount,
                                  .goals = puzzleCtrl->Goals(),
                                  .isFreeContinueOrRewardContinue = attempt_.isFreeContinueOrRewardContinue,
                                  .atStake = GetAtStake()};
  const ContinueType choice = co_await Asked(question, Turn::Queued);
  if (choice == ContinueType::Cancel) NoContinue(GameOver::TOUCHLIMIT);
  if (!attempt_.IsOpen()) co_return;
  ActionEventManager::AddValue("AEO_CONT", 1);
  const bool isPaid = choice == ContinueType::Coin, isVideo = choice == ContinueType::Video;
  const int before = attempt_.retryCount++;
  puzzleCtrl->SetRetryReward(isPaid && !attempt_.isFreeContinueOrRewardContinue ? before : std::max(before - 1, 0));
  attempt_.isFreeContinueOrRewardContinue |= !isPaid;
  attempt_.isRewardContinue |= isVideo;
  Music::Resume();
  puzzleCtrl->AddMove(attempt_.retryCount, isVideo ? 3 : 5);
  puzzleCtrl->CoChangeContinueBlock();
}

// Whoever looks for the way out is asked first. What still falls then may win the level after all.
Routine IngameMain::OnLeave() {
  if (LeaveWithoutAttempt(false)) co_return;
  PrepareNext(ReadyQuestion{}.screen);
  if (co_await Asked(PlayExitQuestion{.atStake = GetAtStake()}, Turn::Queued) != PlayExitAnswer::Leaves) co_return;
  if (!puzzleCtrl->IsStable()) co_await Until([this] { return puzzleCtrl->IsStable(); });
  if (!puzzleCtrl->goals.AreMet()) NoContinue(GameOver::EXITGAME);
}

// The level is lost, and the player may try again. Whoever wants no other try goes back to the lobby.
Routine IngameMain::NoContinue(GameOver type) {
  const bool costsLife = attempt_.CostsLife();
  if (!attempt_.Lose(type)) co_return;
  SceneUIManager::Instance()->RequestPopUI(ContinueQuestion{}.screen);
  Director::Instance().UseFreeBooster = true;
  ++Root::Data().CurrentEntry().Change()->failCount;
  WinningStreak::Lose();
  Music::Resume();
  if (FreeBoosterQuestion::IsDue()) PrepareNext(FreeBoosterQuestion{}.screen);
  const ReadyChoice choice = co_await Asked(
      ReadyQuestion{.isTryAgain = true, .hasLostLife = costsLife, .goals = puzzleCtrl->Goals()}, Turn::Queued);
  if (!choice.plays) {
    ChangeLobbyScene({}).Forget();
    co_return;
  }
  if (Course::Current().keepsRecord) GameStatsGameplayTracker::RecordRetry();
  const bool isFree =
      FreeBoosterQuestion::IsDue() && co_await Asked(FreeBoosterQuestion{}, Turn::Queued) == READY_BOOSTER::ON;
  PlayAgain(choice.boosters, isFree);
}
