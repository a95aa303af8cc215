/*
 * Derives the state of the star rush from what RankelRushHelper holds, and from it the sign, the
 * row and the screen that opens. The state is worked out anew at each question and never stored;
 * just the player's taking part is kept, in the preferences. News from the helper is passed on
 * through `changed`.
 */
#include "ranking/StarRush.h"

#include <tuple>

#include "account/InputNameQuestion.h"
#include "engine/data/Preferences.h"
#include "engine/net/Http.h"
#include "net/ServerTime.h"
#include "outgame/OpenAndCollect.h"
#include "puzzle/level/Root.h"
#include "ranking/RankelRushHelper.h"
#include "ranking/StarRushQuestions.h"

using engine::Preferences;

// Whether the player takes part. Whoever pays the reward writes WasPaid.
static constexpr const char* joinKey = "Join";
// These numbers are stored on the device, so their values must stay as they are.
enum Join : int { StaysAway, TakesPart, WasPaid };

static RankelRushHelper& Rush() { return RankelRushHelper::Instance(); }

StarRush::StarRush() : LiveEvent({"StarRush", "Btn_StarRushBanner", StarRushBoardQuestion{}.screen}) {
  Rush().OnRefreshedInfo.Add([this] { changed(); });
  Rush().OnReceiveSubmitResponse.Add([this] { changed(); });
  Rush().OnReceiveJoinResponse.Add([this](JoinResultType result) {
    // Having joined already counts as joining, which also mends a missing note on this device.
    // Other results change nothing.
    if (result != JoinResultType::Success && result != JoinResultType::AlreadyJoined) return;
    Preferences::SetInt(joinKey, TakesPart);
    changed();
  });
}

// The order matters: a race that is over for the player is a Claim whatever its end time says,
// while one still alive past its end gives None. Without own data, joining is possible up to and
// including the last moment for it.
StarRush::State StarRush::CurrentState() {
  constexpr int openLevel = 30;
  const auto& [race, own] = std::tie(Rush().targetRanking, Rush().myData);
  const engine::Date now = ServerTime::Now();
  if (engine::CurrentReachability() == engine::Reachability::None || Root::Data().LastLevel() < openLevel || !race)
    return State::None;
  if (!own) return race->isJoinable && now <= race->lastTimeToJoin ? State::Joinable : State::None;
  if (!own->isAlive) return State::Claim;
  return now < race->endTime ? State::InProgress : State::None;  // until the server has counted
}

std::optional<engine::Date> StarRush::End() const {
  return Rush().targetRanking ? std::optional(Rush().targetRanking->endTime) : std::nullopt;
}

Task<> StarRush::Open(From) {
  if (Preferences::GetText("userName").empty()) return OpenAndCollect(InputNameQuestion{});
  // A finished race leads to the board even if this device has no note of joining.
  if (CurrentState() != State::Claim && Preferences::GetInt(joinKey) == StaysAway)
    return OpenAndCollect(StarRushNoticeQuestion{});
  return OpenAndCollect(StarRushBoardQuestion{});
}

// Its row comes much later than its sign.
bool StarRush::HasRow() const {
  constexpr int openLevel = 9999;
  return Root::Data().LastLevel() >= openLevel && HasSign();
}
LiveEvent::Row StarRush::GetRow() const {
  return {.title = "Star Rush", .description = "Race for stars against other players!"};
}

// Asking can write: the first call after payment gives false and resets the note, and later calls
// go by the state again. HasRow gets here too once its level is reached.
bool StarRush::HasSign() const {
  if (Preferences::GetInt(joinKey) != WasPaid) return CurrentState() != State::None;
  Preferences::SetInt(joinKey, StaysAway);
  return false;
}
LiveEvent::Sign StarRush::GetSign() const {
  Sign sign{.place = Rush().myData ? std::to_string(Rush().myData->rank) : ""};
  if (CurrentState() == State::Joinable) sign.text = "Open";
  if (CurrentState() == State::Claim) sign.text = "Finished";
  return sign;
}
