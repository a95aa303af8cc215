#include "lobby/LobbyFlows.h"

#include <span>
#include <utility>

#include "account/SaveYourProgressQuestion.h"
#include "calendar/CalendarQuestion.h"
#include "calendar/DailyCalendar.h"
#include "cloudcopy/DuplaneHelper.h"
#include "engine/data/Preferences.h"
#include "engine/data/Text.h"
#include "events/LiveEvent.h"
#include "events/league/ChampionsLeague.h"
#include "events/stars/StarChestBanner.h"
#include "events/streak/WinningStreakPopup.h"
#include "events/streak/service/WinningStreak.h"
#include "foundation/Flag.h"
#include "lobby/LateDeliveries.h"
#include "lobby/LobbyMain.h"
#include "lobby/LobbyTutorials.h"
#include "lobby/NoticeQuestions.h"
#include "lobby/PackageBanner.h"
#include "outgame/LobbyEnterFlow.h"
#include "outgame/OpenAndCollect.h"
#include "piggybank/PiggyBankEventSystem.h"
#include "platform/Profile.h"
#include "play/PlayScene.h"
#include "player/PathProgress.h"
#include "player/Root.h"
#include "presents/LetterPopup.h"
#include "presents/Letters.h"
#include "presents/Present.h"
#include "presents/StudioGifts.h"
#include "reminders/SameAlarm.h"
#include "time/ServerTime.h"
#include "time/Weekend.h"

using engine::Preferences;

namespace {

// What the won level brought comes home first.
class ClearInfoFlow : public LobbyEnterFlowChainBase {
 public:
  explicit ClearInfoFlow(LobbyMain& lobby) : lobby_(&lobby), level_(lobby.Param()) {}

  // Shows how things stood before the level: the way home counts them up.
  void Prepare() override {
    if (hasBegun_) return;
    const int gained = level_.isClear ? level_.currStar - level_.prevStar : 0;
    const bool hasNewStep = level_.isPlayedLastLevel && gained > 0 && WinningStreak::HasGrown();
    lobby_->ShowStreak(WinningStreak::Length() - hasNewStep);
    const Ref<StarChestBanner> chest = lobby_->GetBanner<StarChestBanner>();
    if (chest && gained > 0) chest->ManualStarCountUpdate(lobby_->StarsBefore(gained));
  }

  bool IsRunnable() override { return level_.isClear; }

  // Once: whoever leaves meanwhile comes back to a lobby in which all has arrived.
  Task<FlowEnd> Run() override {
    hasBegun_ = true;
    lobby_->ForgetParam();
    co_await lobby_->CoClearAnimation(level_.isPlayedLastLevel, level_.prevStar, level_.currStar);
    co_return FlowEnd::RunNext;
  }

 private:
  Ref<LobbyMain> lobby_;
  OutgameEnterParams level_;
  bool hasBegun_ = false;
};

// ---- what else greets the player ----

bool HasServerTime() { return ServerTime::Instance().IsValidServerTime(); }

bool IsCalendarDue() {
  constexpr int openLevel = 20;
  return HasServerTime() && PathProgress::LastLevel() >= openLevel && DailyCalendar::IsRewardDay() &&
         DailyCalendar::GetRewardDay() <= DailyCalendar::limit;
}

// The player may have opened today's on another device. If his game brings word of it, the lobby opens anew.
bool IsCalendarUnsure() { return IsCalendarDue() && DuplaneHelper::IsUnderWay(); }

Task<> WaitForCopy() {
  constexpr float patience = 10;  // three answers of a slow server
  const Flag waiting(Visit::Current().isWaitingForCopy);
  co_await UntilOrTimeout([] { return !DuplaneHelper::IsUnderWay(); }, patience);
}

Task<> ShowCalendar() {
  const std::vector<RewardAnimationData> rewards = co_await Asked(CalendarQuestion{});
  if (rewards.empty()) co_return;
  Visit::Current().hasPaid = true;
  co_await Asked(RewardAnimationQuestion{.rewards = rewards});
}

// With something to lose, it is time to think of another device.
bool IsSafetyDue() { return Visit::Current().hasPaid && SaveYourProgressQuestion::IsDue(); }

// One of them may give levels back, of which the lobby must hear.
Task<> ShowLetters() {
  const int level = PathProgress::LastLevel();
  co_await Letters::Instance().ShowAll();
  if (PathProgress::LastLevel() != level) ChangeLobbyScene({.opensAnew = true}).Forget();
}

// Players of the first years lost progress to a fault, and are told that it is mended. Their versions began with the
// year alone, such as 20.0831.00.
bool IsApologyDue() {
  constexpr int mendedOn = 20090700, firstOfToday = 2608;
  std::string version = Profile::InstallVersion();
  const auto first = engine::ParseInt(version.substr(0, version.find('.')));
  std::erase(version, '.');
  return first && *first < firstOfToday && engine::ParseInt(version).value_or(0) < mendedOn &&
         !Root::Data().userdata.record().dataSyncBugFixReward;
}

// ---- the streak, offers ----

// The first medal that the player has time for. Others only show themselves on the button.
constexpr const char* streakWasTold = "winningstreak_needtoshow";
bool IsStreakDue() { return WinningStreak::Length() >= 1 && !Preferences::Has(streakWasTold); }

Task<> ShowStreak() {
  Preferences::SetInt(streakWasTold, 1);
  return OpenAndCollect(WinningStreakQuestion{.isCarrotClear = true});
}

// Once each weekend, in one run of the program.
struct WeekendOffer {
  engine::Date shownUntil;
};

bool IsWeekendOfferDue() {
  return WeekendSystem::IsWeekendDay() && World::Current().Own<WeekendOffer>().shownUntil <= engine::Date::Now();
}

bool IsPiggyBankDue() {
  return PiggyBankEventSystem::IsOpenEvent() &&
         (PiggyBankEventSystem::IsFirstOpen() || PiggyBankEventSystem::IsAutoShowPopup());
}

Task<> OpenOffer(const char* screen) { return OpenAndCollect(OfferQuestion{.screen = screen}); }

Task<> ShowWeekendOffer() {
  World::Current().Own<WeekendOffer>().shownUntil = WeekendSystem::WeekEndTime();
  return OpenOffer(PackageBanner::WeekendScreen());
}

// One row of the chain besides events. `chainsBefore` of this run of the program decide whether it takes part.
struct Greeting {
  enum Kind { Gift, Invitation } kind;  // `Visit` tells the difference
  bool (*takesPart)(int chainsBefore);
  const char* (*screen)();  // without it in the game, nothing happens
  bool (*isDue)();
  Task<> (*show)();
};

bool Always(int) { return true; }
bool OnFirstVisit(int chainsBefore) { return chainsBefore == 0; }
bool FromSecondVisit(int chainsBefore) { return chainsBefore > 0; }

// In the order in which they have their turn.
constexpr Greeting greetings[]{
    {Greeting::Gift, Always, [] { return StoreCompleteQuestion{}.screen; },
     [] { return LateDeliveries::Instance().HasPending(); }, [] { return LateDeliveries::Instance().ShowAll(); }},
    {Greeting::Gift, Always, [] { return LetterQuestion{}.screen; }, [] { return Letters::Instance().HasPending(); },
     ShowLetters},
    {Greeting::Gift, Always, [] { return CalendarQuestion{}.screen; }, IsCalendarUnsure, WaitForCopy},
    {Greeting::Gift, Always, [] { return CalendarQuestion{}.screen; }, IsCalendarDue, ShowCalendar},
    {Greeting::Gift, OnFirstVisit, [] { return UpdateNoticeQuestion{}.screen; }, IsApologyDue,
     [] { return OpenAndCollect(UpdateNoticeQuestion{}); }},
};
constexpr Greeting greetingsAfterNews[]{
    {Greeting::Invitation, FromSecondVisit, [] { return WinningStreakQuestion{}.screen; }, IsStreakDue, ShowStreak},
    {Greeting::Invitation, Always, [] { return SaveYourProgressQuestion{}.screen; }, IsSafetyDue,
     [] { return OpenAndCollect(SaveYourProgressQuestion{}); }},
};
// Only for who comes home, and not while a full chest waits: the present before the offer.
constexpr Greeting offers[]{
    {Greeting::Invitation, FromSecondVisit, [] { return "PiggyBankPopup"; }, IsPiggyBankDue,
     [] { return OpenOffer("PiggyBankPopup"); }},
    {Greeting::Invitation, FromSecondVisit, PackageBanner::WeekendScreen, IsWeekendOfferDue, ShowWeekendOffer},
};

class GreetingFlow : public LobbyEnterFlowChainBase {
 public:
  explicit GreetingFlow(const Greeting& greeting) : greeting_(greeting) {}

  bool IsRunnable() override {
    const bool hasRoom = greeting_.kind == Greeting::Gift || !Visit::Current().hasInvited;
    return hasRoom && SceneUIManager::Instance()->HasScreen(greeting_.screen()) && greeting_.isDue();
  }
  Task<FlowEnd> Run() override {
    Visit::Current().hasInvited |= greeting_.kind == Greeting::Invitation;
    co_await greeting_.show();
    co_return FlowEnd::RunNext;
  }

 private:
  const Greeting& greeting_;
};

// An event has its turn. Whoever hears of it for the first time sees its sign next, and this visit brings nothing more.
class EventGreetingFlow : public LobbyEnterFlowChainBase {
 public:
  EventGreetingFlow(LobbyMain& lobby, LiveEvent& event) : lobby_(&lobby), event_(event) {}

  void Prepare() override { event_.OnVisit(); }
  bool IsRunnable() override {
    return SceneUIManager::Instance()->HasScreen(event_.names.screen) && event_.IsGreetingDue() &&
           !Visit::Current().greeted.contains(Turn()) && (HasPresent() || !Visit::Current().hasInvited);
  }
  Task<FlowEnd> Run() override {
    Visit::Current().hasInvited |= !HasPresent();
    Visit::Current().greeted.insert(Turn());
    co_await event_.Open(LiveEvent::From::Greeting);
    co_await UntilLobbyRests();
    co_return (lobby_ && ShowGuide(*lobby_, event_)) ? FlowEnd::KillChain : FlowEnd::RunNext;
  }

 private:
  // In its last days the event shop has no sign any more: only its greeting leads to what the player can still take.
  bool HasPresent() const { return event_.GetRow().isFull; }
  // Whoever stays in the lobby is greeted by each season once a day.
  std::string Turn() const { return event_.names.event + event_.Season() + ServerTime::LocalNow().Text("yyyy-MM-dd"); }

  Ref<LobbyMain> lobby_;
  LiveEvent& event_;
};

// What has come to the lobby and does not greet by itself is shown before anything is offered.
class GuideFlow : public LobbyEnterFlowChainBase {
 public:
  explicit GuideFlow(LobbyMain& lobby) : lobby_(&lobby) {}

  bool IsRunnable() override { return bool(lobby_); }
  Task<FlowEnd> Run() override {
    ShowLobbyTutorial(*lobby_);
    co_return FlowEnd::RunNext;
  }

 private:
  Ref<LobbyMain> lobby_;
};

}  // namespace

Visit& Visit::Current() { return World::Current().Own<Visit>(); }

void AddLobbyFlows(LobbyEnterFlowManager& manager, LobbyMain& lobby, int chainsBefore, bool comesHome) {
  StudioGifts::LookUp();
  DuplaneHelper::CatchUp().Forget();
  if (comesHome) Visit::Current() = {};
  manager.AddChain(std::make_unique<ClearInfoFlow>(lobby));
  const auto add = [&](std::span<const Greeting> greetings) {
    for (const Greeting& greeting : greetings)
      if (greeting.takesPart(chainsBefore)) manager.AddChain(std::make_unique<GreetingFlow>(greeting));
  };
  add(greetings);
  // Whoever has come to the end of the path hears first how it goes on.
  LiveEvent& league = LiveEvent::Get<ChampionsLeague>();
  manager.AddChain(std::make_unique<EventGreetingFlow>(lobby, league));
  for (const std::unique_ptr<LiveEvent>& event : LiveEvent::All())
    if (event.get() != &league) manager.AddChain(std::make_unique<EventGreetingFlow>(lobby, *event));
  manager.AddChain(std::make_unique<GuideFlow>(lobby));
  add(greetingsAfterNews);
  if (comesHome && !Present::IsStarChestFull()) add(offers);
}
