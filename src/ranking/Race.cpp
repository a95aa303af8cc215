#include "ranking/Race.h"

#include <algorithm>
#include <utility>

#include "account/InputNameQuestion.h"
#include "account/VantorHelper.h"
#include "foundation/Flag.h"
#include "outgame/OpenAndCollect.h"
#include "ranking/RaceBoardQuestion.h"
#include "rewards/LatePrize.h"
#include "session/LevelWon.h"
#include "time/ServerTime.h"

Race::Race(Names names, std::unique_ptr<RaceService> service, std::string key, Claims prizes)
    : LiveEvent(names),
      service_(std::move(service)),
      prizes_(std::move(prizes)),
      key_(std::move(key)),
      seasons_(engine::TimeSpan::OfSeconds(30), [this] { return Look(); }) {
  OnLevelWon().Add([this](LevelWon& won) { Count(won); });
  seasons_.changed.Add([this] { Hear(); });
  VantorHelper::OnCompleteSocialLogin().Add([this](LoginResult result, vantor::LoginBridge::TYPE) {
    if (IsSuccess(result)) Refresh(true);  // another account may have a race of its own
  });
}

// ---- how it stands ----

// The one that was joined, here or on another device, stays until its end was seen. Then comes the next.
const RaceSeason* Race::CurrentSeason() const {
  if (!seasons_.Value()) return nullptr;
  const Seasons& seasons = *seasons_.Value();
  auto found = std::ranges::find(seasons, Kept().season, &RaceSeason::id);
  if (found == seasons.end()) found = std::ranges::find_if(seasons, &RaceSeason::IsJoined);
  if (found == seasons.end()) found = std::ranges::find_if(seasons, &RaceSeason::isJoinable);
  const auto runs = [](const RaceSeason& season) { return !season.isOver && ServerTime::Now() < season.end; };
  if (found == seasons.end()) found = std::ranges::find_if(seasons, runs);
  return found == seasons.end() ? nullptr : &*found;
}

Race::State Race::CurrentState() const {
  const RaceSeason* season = CurrentSeason();
  if (!season || (IsKept(*season) && Kept().isDone)) return State::None;
  const engine::Date now = ServerTime::Now();
  if (!season->IsJoined() && now >= season->end) return State::None;
  if (!season->IsJoined()) return season->isJoinable && now <= season->lastTimeToJoin ? State::Open : State::Missed;
  if (season->isOver) return State::Over;
  return now < season->end ? State::Running : State::Counting;
}

std::string Race::Season() const { return CurrentSeason() ? CurrentSeason()->id : ""; }

// The server may end it early.
std::optional<engine::Date> Race::End() const {
  const RaceSeason* season = CurrentSeason();
  if (!season) return std::nullopt;
  return season->isOver ? std::min(season->end, ServerTime::Now()) : season->end;
}

const Racer* Race::Me() const {
  const RaceSeason* season = CurrentSeason();
  const std::string me = VantorHelper::UserId().value_or("");
  if (!season || me.empty()) return nullptr;
  const auto found = std::ranges::find(season->table, me, &Racer::userId);
  return found == season->table.end() ? nullptr : &*found;
}

std::optional<int> Race::Place() const {
  const Racer* me = Me();
  return me ? std::optional(static_cast<int>(me - CurrentSeason()->table.data()) + 1) : std::nullopt;
}

int Race::ScoreAtServer() const { return Me() ? Me()->score : 0; }

int Race::Score() const {
  const RaceSeason* season = CurrentSeason();
  const Entry mine = !season || IsKept(*season) ? Kept() : Entry();
  return std::max(mine.score, ScoreAtServer() + mine.untold);
}

Goods Race::Prize() const {
  const RaceSeason* season = CurrentSeason();
  const auto place = static_cast<std::size_t>(Place().value_or(0));
  return season && place >= 1 && place <= season->prizes.size() ? season->prizes[place - 1] : Goods();
}

bool Race::Entry::IsRunning() const { return !season.empty() && !isDone && ServerTime::Now() < end; }

// Each account has its own. Older versions had one for the device.
Race::Entry Race::Kept() const {
  const std::string mine = key_ + "/" + VantorHelper::UserId().value_or("");
  const Entry entry = JsonPlayerPrefs<Entry>(engine::Preferences::Has(mine) ? mine : key_).Get();
  return VantorHelper::IsMine(entry.account) ? entry : Entry();
}

void Race::Keep(const Entry& entry) const {
  JsonPlayerPrefs<Entry>(key_ + "/" + VantorHelper::UserId().value_or("")).Set(entry);
}

void Race::Keep(const RaceSeason& season, int score, bool isDone) {
  const int untold = IsKept(season) ? Kept().untold : 0;
  Keep({VantorHelper::UserId().value_or(""), season.id, season.number, season.end, score, untold, isDone});
}

// ---- what the server says ----

// Its last answer is old once the season has ended, or while a prize waits for the next one.
void Race::OnVisit() {
  const RaceSeason* season = CurrentSeason();
  Refresh(!prizes_.Standing().empty() || (season && season->end <= ServerTime::Now()));
}

void Race::Refresh(bool atOnce) {
  if (atOnce) seasons_.Reserve();
  seasons_.Refresh().Forget();
}

Task<std::shared_ptr<const Race::Seasons>> Race::Look() {
  auto seasons = co_await service_->Look(Kept().season);
  co_return seasons ? std::make_shared<const Seasons>(std::move(*seasons)) : nullptr;
}

void Race::Take(Seasons seasons) { seasons_.Take(std::make_shared<const Seasons>(std::move(seasons))); }

void Race::Replace(const RaceSeason& season) {
  Seasons seasons = *seasons_.Value();
  std::ranges::replace_if(seasons, [&](const RaceSeason& old) { return old.id == season.id; }, season);
  Take(std::move(seasons));
}

// What the server knows better counts, and it learns what this device knows better.
void Race::Hear() {
  const auto isListed = [this](const std::string& id) {
    return std::ranges::count(*seasons_.Value(), id, &RaceSeason::id) > 0;
  };
  if (!isListed(Kept().season)) Keep(Entry());
  const RaceSeason* season = CurrentSeason();
  if (season && season->IsJoined() && !(IsKept(*season) && Kept().score == Score()))
    Keep(*season, Score(), IsKept(*season) && Kept().isDone);
  ShowLate(GetRow().title, prizes_.Settle([&](const Claim& claim) {
    return Answer{isListed(claim.id) ? Said::Nothing : Said::TakenBefore};
  }));
  Tell().Forget();
  Confirm().Forget();
  if (season && IsPrizeAskedFor()) TakeLatePrize().Forget();
  changed();
}

// ---- joining, scoring ----

Task<std::optional<bool>> Race::Join() {
  const RaceSeason* season = CurrentSeason();
  if (!season) co_return std::nullopt;
  const std::optional<RaceSeason> joined = co_await service_->Join(*season);
  if (!joined) co_return std::nullopt;
  if (!joined->IsJoined()) co_return false;
  Keep(*joined, IsKept(*joined) ? Kept().score : 0);
  Replace(*joined);
  co_return true;
}

void Race::Count(const LevelWon& won) {
  const int points = PointsFor(won);
  if (points <= 0) return;
  if (IsJoinedByPlaying() && CurrentState() == State::Open && !IsKept(*CurrentSeason())) Keep(*CurrentSeason(), 0);
  if (!Kept().IsRunning()) return;
  Entry entry = Kept();
  entry.score += points;
  entry.untold += points;
  Keep(entry);
  Tell().Forget();
}

// One report at a time, until the server knows all.
Task<> Race::Tell() {
  if (isTelling_) co_return;
  const Flag telling(isTelling_);
  if (!co_await seasons_.Refresh()) co_return;  // the last total counts, and another device may have brought more
  if (IsJoinedByPlaying() && CurrentState() == State::Open && Score() > 0) co_await Join();
  while (CurrentState() == State::Running && Score() > ScoreAtServer()) {
    const int told = Score();
    Entry entry = Kept();
    entry.untold = 0;  // the answer may be lost, and nothing shall count twice
    Keep(entry);
    const std::optional<RaceSeason> heard = co_await service_->Tell(*CurrentSeason(), told);
    if (!heard) break;
    Replace(*heard);
    if (ScoreAtServer() < told) break;  // it has its own mind
  }
}

// ---- what opens ----

Task<bool> Race::HasName() const {
  const bool isKnown = CurrentSeason() && CurrentSeason()->IsJoined();
  if (isKnown || !engine::Preferences::GetText("userName").empty()) co_return true;
  co_return co_await Asked(InputNameQuestion{.mode = "Race"}) == USER_JOIN_STATUS::SUCCESS;
}

Task<> Race::OpenBoard() const { return OpenAndCollect(RaceBoardQuestion{.screen = names.screen, .sign = names.sign}); }

// ---- the end ----

bool Race::IsPrizeAskedFor() const {
  return std::ranges::count(prizes_.Standing(), CurrentSeason()->id, &Claim::id) > 0;
}

// Where nothing waits, nothing is noted either: it may be that another device has asked, and its note has the goods.
// Whoever is not in the table asks all the same: it is still that of the player before him.
Task<std::optional<Goods>> Race::TakePrize() {
  if (CurrentState() != State::Over) co_return std::nullopt;
  const RaceSeason season = *CurrentSeason();
  Answer answer{Said::No};
  if (!Me() || !Prize().empty() || IsPrizeAskedFor())
    answer = co_await prizes_.Collect({{season.id, Prize()}}, [&] { return service_->AskForPrize(season); });
  if (answer.said == Said::Nothing) co_return std::nullopt;
  Keep(season, Score(), true);
  Confirm().Forget();
  changed();
  co_return answer.goods;
}

Task<> Race::TakeLatePrize() { ShowLate(GetRow().title, (co_await TakePrize()).value_or(Goods())); }

// Only once the payment lasts: the server forgets the season then, and so does its last answer here.
Task<> Race::Confirm() {
  const RaceSeason* season = CurrentSeason();
  if (!season || !IsKept(*season) || !Kept().isDone || isConfirming_ || !Claims::IsPaymentKept()) co_return;
  isConfirming_ = true;
  const bool isConfirmed = co_await service_->Confirm(*season);
  isConfirming_ = false;
  if (!isConfirmed) co_return;  // at the next answer once more
  Seasons others = *seasons_.Value();
  std::erase_if(others, [this](const RaceSeason& one) { return IsKept(one); });
  Take(std::move(others));
  Refresh(true);
}
