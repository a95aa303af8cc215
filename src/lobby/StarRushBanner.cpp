/*
 * Shows where the player stands in the star rush, worked out anew from the ranking helper's race
 * and own entry, the network, the last level and the server's clock. Refresh does the drawing and
 * is reached from entering the lobby, from the helper's events and from the end of the countdown.
 * The saved "Join" number runs alongside: a successful join sets it, and a paid reward is noticed
 * and reset by Refresh.
 */
#include "lobby/StarRushBanner.h"

#include <tuple>

#include "engine/data/Preferences.h"
#include "engine/draw/Text.h"
#include "engine/net/Http.h"
#include "net/ServerTime.h"
#include "puzzle/level/Root.h"
#include "ranking/StarRushQuestions.h"
#include "rewards/TimerTextUpdater.h"
#include "ui/screens/Question.h"

using engine::Preferences;

static constexpr int openLevel = 30;

// Whether the player takes part. Whoever pays the reward writes WasPaid.
static constexpr const char* joinKey = "Join";
// Saved as the numbers 0, 1 and 2, so a new order would change the meaning of what devices already
// hold.
enum Join : int { StaysAway, TakesPart, WasPaid };

static RankelRushHelper& Rush() { return RankelRushHelper::Instance(); }

// The order of the tests matters. Without network, race or level 30 there is nothing to show.
// Without an own entry only joining is possible, up to and including lastTimeToJoin. An entry no
// longer alive means Claim whatever the clock says, and one still alive counts only before
// endTime.
StarRushBanner::State StarRushBanner::CurrentState() {
  const auto& [race, own] = std::tie(Rush().targetRanking, Rush().myData);
  const engine::Date now = ServerTime::Instance().GetServerTime();
  if (engine::CurrentReachability() == engine::Reachability::None || Root::Data().LastLevel() < openLevel || !race)
    return State::None;
  if (!own) return race->isJoinable && now <= race->lastTimeToJoin ? State::Joinable : State::None;
  if (!own->isAlive) return State::Claim;
  return now < race->endTime ? State::InProgress : State::None;  // until the server has counted
}

// Its answers count wherever the player is.
void StarRushBanner::CreateImpl() {
  Rush().OnReceiveJoinResponse.Add(Ref(this), &StarRushBanner::OnReceiveJoinResponse);
  Rush().OnReceiveSubmitResponse.Add(Ref(this), &StarRushBanner::Refresh);
}

void StarRushBanner::OnLobbyEnter() {
  Rush().OnRefreshedInfo.Add(Ref(this), &StarRushBanner::Refresh);
  Refresh();
}

void StarRushBanner::OnLobbyExit() {
  Rush().OnRefreshedInfo.Remove(Ref(this), &StarRushBanner::Refresh);
  Object().SetActive(false);
}

void StarRushBanner::OnReceiveJoinResponse(JoinResultType result) {
  // AlreadyJoined counts as success, so a repeated request also ends in TakesPart.
  if (result != JoinResultType::Success && result != JoinResultType::AlreadyJoined) return;
  Preferences::SetInt(joinKey, TakesPart);
  Refresh();
}

void StarRushBanner::Refresh() {
  const bool isPaid = Preferences::GetInt(joinKey) == WasPaid;
  // WasPaid is used up here: this pass hides the sign, and the next one goes by CurrentState
  // again.
  if (isPaid) Preferences::SetInt(joinKey, StaysAway);
  const State state = isPaid ? State::None : CurrentState();
  Object().SetActive(state != State::None);
  if (state == State::None) return;
  currRank->SetText(Rush().myData ? std::to_string(Rush().myData->rank) : "");
  timerText->color = state == State::Claim ? Color::Hex(0xFFF000) : Color{};
  timerText->SetText(state == State::Joinable ? "Open" : "Finished");
  // The old countdown must end before another starts, or two would write to the same text. For a
  // running race "Finished" is only a placeholder that the countdown overwrites.
  timer_.Stop();
  if (state == State::InProgress) timer_ = CoUpdateTimer(Rush().targetRanking->endTime);
}

Routine StarRushBanner::CoUpdateTimer(engine::Date endTime) {
  for (; endTime > ServerTime::Instance().GetServerTime(); co_await Seconds(0.33f))
    timerText->SetText(TimerTextUpdater::GetTimerText(endTime));
  // The time is up, so for the same race the state can no longer be InProgress and no new
  // countdown begins.
  Refresh();
}

Routine StarRushBanner::CoCollect(int) {
  std::optional<RankelMyData>& own = Rush().myData;
  if (!IsActive() || !own || own->rank == 1) co_return;
  // Set before the first wait, so a second call finds rank 1 and leaves, and a Refresh during the
  // animation already draws the new rank. The text changes while the star is shrunk to nothing.
  own->rank = 1;
  co_await ScaleTo(starRushStarImage, 0, 0.25f).Eased(Ease::InBack).Ended();
  currRank->SetText("1");
  co_await ScaleTo(starRushStarImage, 1, 0.25f).Eased(Ease::OutBack).Ended();
  co_await Seconds(0.3f);
}

// A name comes first. A waiting reward then leads straight to the board, even if the saved number
// says StaysAway; otherwise someone who has not joined gets the notice.
void StarRushBanner::OpenStarRushPopup() {
  if (Preferences::GetText("userName").empty())
    Ask(InputNameQuestion{});
  else if (CurrentState() != State::Claim && Preferences::GetInt(joinKey) == StaysAway)
    Ask(StarRushNoticeQuestion{});
  else
    Ask(StarRushBoardQuestion{});
}
