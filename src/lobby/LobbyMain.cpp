#include "lobby/LobbyMain.h"

#include <fmt/format.h>

#include <algorithm>

#include "ads/RunAds.h"
#include "engine/draw/Image.h"
#include "engine/draw/Particles.h"
#include "engine/draw/Text.h"
#include "events/league/ChampionsLeague.h"
#include "events/stars/StarChestBanner.h"
#include "events/streak/service/WinningStreak.h"
#include "foundation/TSNLogger.h"
#include "lobby/LateDeliveries.h"
#include "lobby/LobbyFlows.h"
#include "lobby/LobbyFriends.h"
#include "lobby/LobbyTutorials.h"
#include "outgame/LobbyEnterFlow.h"
#include "outgame/OutgameMain.h"
#include "outgame/OutgameTutorialManager.h"
#include "outgame/PlateBanner.h"
#include "play/PlayScene.h"
#include "play/popups/LoseList.h"
#include "play/popups/ReadyPopup.h"
#include "player/PathProgress.h"
#include "player/PlannerBuild.h"
#include "session/Course.h"
#include "team/TeamDBController.h"
#include "time/ServerTime.h"
#include "ui/screens/PressSound.h"
#include "ui/widgets/AnimationHelpers.h"
#include "utilities/UniversalUtility.h"
#include "wallet/Items.h"
#include "wallet/Wallet.h"

namespace {

constexpr int firstLevelWithAds = 3;  // that come by themselves

// Of this run of the program.
struct Visits {
  int chains = 0;          // of greetings that were begun
  int starsAtLeaving = 0;  // in the chest
};
Visits& VisitsSoFar() { return World::Current().Own<Visits>(); }

// One sign that fails keeps no other from its work.
template <class Act>
void ForEach(const std::vector<Ref<BannerBase>>& banners, Act act) {
  for (const Ref<BannerBase>& banner : banners) UniversalUtility::InvokeSafely([&] { act(*banner); });
}

}  // namespace

// ---- as a page ----

void LobbyMain::OnEnter() {
  Visit::Current().greeted.clear();
  SceneUIManager::OnUITransactionEvent().Add(Ref(this), &LobbyMain::OnUITransactionEvent);
  LateDeliveries::Instance().OnEnqueued.Add(Ref(this), &LobbyMain::Rest);
  LiveEvent::Get<ChampionsLeague>().changed.Add(Ref(this), &LobbyMain::SetPlayButtonText);
  ApplicationEventHelper::AddListener(*this);
  ServerTime::Instance().onServerTimeStateChangedHandler.Add(Ref(this), &LobbyMain::OnClockChanged);
  ForEach(banners, [](BannerBase& banner) {
    banner.OnLobbyEnter();
    World::Current().tweens.Complete(Ref(&banner.Object()));  // only a sign that comes later fades in
  });
  CoSwayInTurns();
  CoLookAgain();
  UnlockPassedBoosters();
  isShowPrevLevel_ = param_.isClear && param_.isPlayedLastLevel && param_.prevStar < param_.currStar;
  Refresh(false);
  TeamDBController::Instance().UpdateMyScoreAsync(PathProgress::LastLevel()).Forget();
  if (PathProgress::LastLevel() >= firstLevelWithAds) RunAds().Forget();
}

void LobbyMain::OnExit() {
  SceneUIManager::OnUITransactionEvent().Remove(Ref(this), &LobbyMain::OnUITransactionEvent);
  LateDeliveries::Instance().OnEnqueued.Remove(Ref(this), &LobbyMain::Rest);
  LiveEvent::Get<ChampionsLeague>().changed.Remove(Ref(this), &LobbyMain::SetPlayButtonText);
  ApplicationEventHelper::RemoveListener(*this);
  ServerTime::Instance().onServerTimeStateChangedHandler.Remove(Ref(this), &LobbyMain::OnClockChanged);
  LobbyEnterFlowManager::Instance().Clear();
  StopRoutines();
  EndClearAnimation();
  ForEach(banners, [](BannerBase& banner) { banner.OnLobbyExit(); });
  VisitsSoFar().starsAtLeaving = Wallet::GetItemCount(Item::Stars);
}

void LobbyMain::DestroyImpl() { LobbyEnterFlowManager::Instance().Clear(); }

void LobbyMain::Refresh(bool needBannerRefresh) {
  if (!IsEntered()) return;
  if (needBannerRefresh) UpdateAllBanners();
  starRoot->SetActive(false);
  SetPlayButtonText();
  SetBg();
}

void LobbyMain::UpdateAllBanners() {
  ForEach(banners, [](BannerBase& banner) { banner.ForceRefresh(); });
}

// Signs with a present, one after the other.
Routine LobbyMain::CoSwayInTurns() {
  for (std::size_t turn = 0;; ++turn) {
    co_await Seconds(4);
    std::vector<Ref<PlateBanner>> waiting;
    for (const Ref<BannerBase>& banner : banners)
      if (const auto sign = banner->Get<PlateBanner>(); sign && sign->IsActive() && sign->HasPresent())
        waiting.push_back(sign);
    if (!waiting.empty()) waiting[turn % waiting.size()]->Sway();
  }
}

void LobbyMain::SetBg() {
  const bool isLeague = Course::Current().isLeague;
  const int level = isLeague ? 0 : PathProgress::LastLevel();
  bg->SetSprite(isLeague ? "bg_lobby_league" : PlannerBuild::InGarden("bg_lobby", level));
  front->SetSprite(PlannerBuild::InGarden("bg_lobby_front", level));
  friends->Dress(PlannerBuild::InGarden("lobby_bush", level));
  championsLeagueNode->SetActive(isLeague);
  trophyGlowing_.Stop();
  if (isLeague) trophyGlowing_ = CoTrophyGlow();
}

// A light runs over the trophy now and then.
Routine LobbyMain::CoTrophyGlow() {
  for (;;) {
    trophyGlow->GetRect().SetAnchoredPosition({0, 200});
    co_await Seconds(World::Current().random.Range(5.0f, 10.0f));
    co_await AnchorYTo(trophyGlow, -200, 1.5f).Ended();
  }
}

// Once every level is won, the last one can be played again until others come. Until then the league has some.
void LobbyMain::SetPlayButtonText() {
  const Course& course = Course::Current();
  if (course.isLeague) {
    comingSoon->SetActive(false);
    return playText->SetText(fmt::format("Level {}", std::max(course.nextNumber() - isShowPrevLevel_, 1)));
  }
  const int levels = PlannerBuild::LastLevelNumber(), won = std::min(PathProgress::LastClearLevelIndex() + 1, levels);
  comingSoon->SetActive(won == levels);
  const bool isLeagueOpen = LiveEvent::Get<ChampionsLeague>().HasSign();
  cup->SetActive(isLeagueOpen);
  comingSoonWords->SetText(isLeagueOpen ? "Play on in the league!" : "More levels are growing!");
  playText->SetText(fmt::format("Level {}", won == levels || isShowPrevLevel_ ? won : won + 1));
}

void LobbyMain::ShowStreak(int length) {
  const bool isShown = length >= 1 && WinningStreak::HelpsIn(Course::Current().nextStage());
  winningStreakAnimation->Object().SetActive(isShown);
  if (isShown) winningStreakAnimation->Play(StreakClip(length));
}

// ---- while the lobby is covered ----

void LobbyMain::HideBannerAndPlayButton() {
  for (const Ref<SceneObject>& part : {playButtonRoot, leftBannerParentNode, rightBannerParentNode})
    part->SetActive(false);
}

// Whoever has just come into the league has enough to look at.
void LobbyMain::ShowBannerAndPlayButton() {
  constexpr float away = 200;
  Visit::Current().hasInvited = true;
  for (const auto& [part, from] :
       {std::pair(playButtonRoot, Vec2{0, -away}), std::pair(leftBannerParentNode, Vec2{-away, 0}),
        std::pair(rightBannerParentNode, Vec2{away, 0})}) {
    part->SetActive(true);
    const Vec2 rest = part->GetRect().AnchoredPosition();
    part->GetRect().SetAnchoredPosition(rest + from);
    AnchorTo(part, rest, 0.5f).Eased(Ease::OutCirc);
  }
}

void LobbyMain::OnClickExitChampionsLeague() {
  if (const Ref<OutgameMain> shell = OutgameMain::Current()) shell->SwitchToNormalMode(false);
}

// ---- what greets the player ----

int LobbyMain::StarsBefore(int gained) const {
  return std::max(VisitsSoFar().starsAtLeaving, Wallet::GetItemCount(Item::Stars) - gained);
}

void LobbyMain::RunFlow() {
  LobbyEnterFlowManager& manager = LobbyEnterFlowManager::Instance();
  if (manager.IsRunning()) return manager.PrepareAllChain();
  SceneUIManager::Instance()->Prepare(ReadyQuestion{}.screen);
  const bool comesHome = std::exchange(comesHome_, false);
  AddLobbyFlows(manager, *this, VisitsSoFar().chains, comesHome);
  VisitsSoFar().chains += comesHome;
  manager.OnKilled.Add([] { TSNLogger::Log("lobby enter flow killed"); });
  manager.StartRunFlow([self = Ref(this)] {
    if (self) self->ShowWhatFollows();
  });
}

void LobbyMain::LookAgain() {
  UpdateAllBanners();
  greeting_.Stop();
  greeting_ = CoGreetAgain();
}

// The player may have been away, or another day has begun, also in the middle of greetings: these come to their end.
Routine LobbyMain::CoGreetAgain() {
  const bool isGreeting = LobbyEnterFlowManager::Instance().IsRunning();
  RunFlow();
  if (!isGreeting) co_return;
  co_await Until([] { return !LobbyEnterFlowManager::Instance().IsRunning(); });
  RunFlow();
}

void LobbyMain::OnApplicationPause(bool paused) {
  if (!paused) LookAgain();
}

// What goes by the server's day comes with its first answer, if that is late.
void LobbyMain::OnClockChanged(ServerTimeState state) {
  state == ServerTimeState::Valid ? LookAgain() : UpdateAllBanners();
}

// Whoever stays hears of what begins meanwhile, about as often as those who play. Each does at a moment of his own, or
// all would ask the servers at once.
Routine LobbyMain::CoLookAgain() {
  constexpr float lengthOfALevel = 300;
  for (;; LookAgain()) co_await Seconds(lengthOfALevel);
}

void LobbyMain::CheckTutorial() {
  ShowLobbyTutorial(*this);
  if (!OutgameTutorialManager::IsShowing()) friends->LetIn();
}

// Something above the lobby has closed: the signs may have changed by it.
void LobbyMain::OnUITransactionEvent(UITransaction transaction, const std::string& key, Ref<UIBase>) {
  if (transaction != UITransaction::ExitFinished || key == "TouchBlockOverlay") return;
  UpdateAllBanners();
  Rest();
}

void LobbyMain::Rest() {
  resting_.Stop();
  resting_ = CoRest();
}

Routine LobbyMain::CoRest() {
  co_await UntilLobbyRests();
  if (IsIdle()) ShowWhatFollows();
}

// Once nothing is left above the lobby, late deliveries have their turn, and then guides.
void LobbyMain::ShowWhatFollows() {
  if (LateDeliveries::Instance().HasPending())
    LateDeliveries::Instance().ShowAll().Forget();
  else
    CheckTutorial();
}

bool LobbyMain::IsInView() const {
  const Ref<OutgameMain> shell = OutgameMain::Current();
  return shell && shell->ActivatePageIndex() == static_cast<int>(OutgamePageType::Lobby) && IsLobbyFree();
}

bool LobbyMain::IsIdle() const { return IsInView() && !LobbyEnterFlowManager::Instance().IsRunning(); }
bool LobbyMain::IsReadyForCopy() const { return IsIdle() || (IsInView() && Visit::Current().isWaitingForCopy); }

// ---- into the next level ----

// The board above the button, where the path ends.
void LobbyMain::OnClickLeague() {
  ChampionsLeague& league = LiveEvent::Get<ChampionsLeague>();
  league.HasSign() ? league.Open(LiveEvent::From::Sign).Forget() : PressSound::Omit();
}

// In the league a season that is over comes first.
void LobbyMain::OnClickPlay() {
  ChampionsLeague& league = LiveEvent::Get<ChampionsLeague>();
  if (Course::Current().isLeague && league.CurrentState() == Race::State::Over)
    return league.Open(LiveEvent::From::Sign).Forget();
  EnterLevel(Course::Current().nextStage(), LogHelperDataSource::ChanceZone::MainScene).Forget();
}
