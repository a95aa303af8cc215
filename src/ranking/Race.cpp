#include "ranking/Race.h"

#include <algorithm>
#include <utility>

#include "account/VantorHelper.h"
#include "net/ServerTime.h"
#include "session/LevelWon.h"

Race::Race(Names names, std::unique_ptr<RaceService> service, std::string key, Claims prizes)
    : LiveEvent(names),
      service_(std::move(service)),
      prizes_(std::move(prizes)),
      entry_(std::move(key)),
      seasons_(engine::TimeSpan::OfSeconds(30), [this] { return Look(); }) {
  OnLevelWon().Add([this](LevelWon& won) { Count(won); });
  seasons_.changed.Add([this] { Hear(); });
}

// ---- how it stands ----

// The one that was joined, here or on another device, stays until its end was seen. Then comes the next.
const RaceSeason* Race::CurrentSeason() const {
  if (!seasons_.Value()) return nullptr;
  const Seasons& seasons = *seasons_.Value();
  auto found = std::ranges::find(seasons, entry_.Get().season, &RaceSeason::id);
  if (found == seasons.end()) found = std::ranges::find_if(seasons, &RaceSeason::IsJoined);
  if (found == seasons.end()) found = std::ranges::find_if(seasons, &RaceSeason::isJoinable);
  return found == seasons.end() ? nullptr : &*found;
}

Race::State Race::CurrentState() const {
  const RaceSeason* season = CurrentSeason();
  if (!season || (season->id == entry_.Get().season && entry_.Get().isDone)) return State::None;
  const engine::Date now = ServerTime::Now();
  if (!season->IsJoined()) return season->isJoinable && now <= season->lastTimeToJoin ? State::Open : State::None;
  if (season->isOver) return State::Over;
  return now < season->end ? State::Running : State::Counting;
}

std::string Race::Season() const { return CurrentSeason() ? CurrentSeason()->id : ""; }

std::optional<engine::Date> Race::End() const {
  const RaceSeason* season = CurrentSeason();
  return season ? std::optional(season->end) : std::nullopt;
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
  const bool isKept = CurrentSeason() && CurrentSeason()->id == entry_.Get().season;
  return std::max(isKept ? entry_.Get().score : 0, ScoreAtServer());
}

// ---- what the server says ----

void Race::Refresh() { seasons_.Refresh().Forget(); }

Task<std::shared_ptr<const Race::Seasons>> Race::Look() {
  auto seasons = co_await service_->Look();
  co_return seasons ? std::make_shared<const Seasons>(std::move(*seasons)) : nullptr;
}

void Race::Take(Seasons seasons) { seasons_.Take(std::make_shared<const Seasons>(std::move(seasons))); }

void Race::Replace(const RaceSeason& season) {
  Seasons seasons = *seasons_.Value();
  std::ranges::replace_if(
      seasons, [&](const RaceSeason& old) { return old.id == season.id; }, season);
  Take(std::move(seasons));
}

// What the server knows better counts, and it learns what this device knows better.
void Race::Hear() {
  if (std::ranges::count(*seasons_.Value(), entry_.Get().season, &RaceSeason::id) == 0) entry_.Set({});
  const RaceSeason* season = CurrentSeason();
  if (season && season->IsJoined() && !(season->id == entry_.Get().season && entry_.Get().score == Score())) {
    const bool isDone = season->id == entry_.Get().season && entry_.Get().isDone;
    entry_.Set({season->id, Score(), isDone});
  }
  prizes_.Settle([&](const Claim& claim) {
    const bool isListed = std::ranges::count(*seasons_.Value(), claim.id, &RaceSeason::id) > 0;
    return Answer{isListed ? Said::Nothing : Said::No};
  });
  Tell().Forget();
  Confirm().Forget();
  if (season && !prizes_.Standing().empty()) TakePrize().Forget();  // whose answer was lost
  changed();
}

// ---- joining, scoring ----

Task<std::optional<bool>> Race::Join() {
  const RaceSeason* season = CurrentSeason();
  if (!season) co_return std::nullopt;
  const std::optional<RaceSeason> joined = co_await service_->Join(*season);
  if (!joined) co_return std::nullopt;
  if (!joined->IsJoined()) co_return false;
  entry_.Set({joined->id, 0, false});
  Replace(*joined);
  co_return true;
}

void Race::Count(const LevelWon& won) {
  Entry entry = entry_.Get();
  const RaceSeason* season = CurrentSeason();
  const bool isRunning = !season || season->id != entry.season || (!season->isOver && ServerTime::Now() < season->end);
  const int points = PointsFor(won);
  if (entry.season.empty() || entry.isDone || !isRunning || points <= 0) return;
  entry.score += points;
  entry_.Set(entry);
  Tell().Forget();
}

// One report at a time, until the server knows all.
Task<> Race::Tell() {
  if (std::exchange(isTelling_, true)) co_return;
  while (CurrentState() == State::Running && Score() > ScoreAtServer()) {
    const int told = Score();
    const std::optional<RaceSeason> heard = co_await service_->Tell(*CurrentSeason(), told);
    if (!heard) break;
    Replace(*heard);
    if (ScoreAtServer() < told) break;  // it has its own mind
  }
  isTelling_ = false;
}

// ---- the end ----

Task<std::optional<Goods>> Race::TakePrize() {
  if (CurrentState() != State::Over) co_return std::nullopt;
  const RaceSeason season = *CurrentSeason();
  const auto place = static_cast<std::size_t>(Place().value_or(0));
  const Goods goods = place >= 1 && place <= season.prizes.size() ? season.prizes[place - 1] : Goods();
  const Answer answer = co_await prizes_.Collect({{season.id, goods}}, [&] { return service_->AskForPrize(season); });
  if (answer.said == Said::Nothing) co_return std::nullopt;
  entry_.Set({season.id, Score(), true});
  Confirm().Forget();
  changed();
  co_return answer.goods;
}

Task<> Race::Confirm() {
  const RaceSeason* season = CurrentSeason();
  if (!season || season->id != entry_.Get().season || !entry_.Get().isDone || isConfirming_) co_return;
  isConfirming_ = true;
  const bool isConfirmed = co_await service_->Confirm(*season);
  isConfirming_ = false;
  if (!isConfirmed) co_return;  // at the next answer once more
  entry_.Set({});
  seasons_.Reserve();
  Refresh();
}
