/*
 * Fits the star rush into the lobby on top of Race, which is given its names, its RushService and
 * its claims. What stands here is its own: which points a won level brings, from which level and
 * in which states it shows, and the steps that opening it leads through.
 */
#include "events/rush/StarRush.h"

#include "engine/draw/Text.h"
#include "engine/ui/Classes.h"
#include "events/rush/RushService.h"
#include "events/rush/StarRushNotiPopup.h"
#include "events/rush/StarRushQuestions.h"
#include "foundation/Room.h"
#include "net/ConfigManager.h"
#include "outgame/CountdownText.h"
#include "outgame/OpenAndCollect.h"
#include "player/PathProgress.h"
#include "ranking/RaceBoardQuestion.h"
#include "session/LevelWon.h"

StarRush::StarRush()
    : Race({"StarRush", "Btn_StarRushBanner", RaceBoardQuestion{}.screen}, std::make_unique<RushService>(), "StarRush",
           Claims("starRush", Where::StarRush)) {}

void StarRush::RegisterClasses() { engine::Register<StarRushNotiPopup>("StarRushNotiPopup"); }

namespace {

struct RankelConfig {
  bool usePreInit = false;  // its server is asked before the lobby does
};
BOOST_DESCRIBE_STRUCT(RankelConfig, (), (usePreInit))

void AskEarly() {
  // Without a configuration the defaults hold, so nothing is asked early.
  if (ConfigManager::GetConfig<RankelConfig>("rankel").value_or(RankelConfig()).usePreInit)
    LiveEvent::Get<StarRush>().Refresh();
}

}  // namespace

namespace rooms {
// A const at namespace scope is visible only in its own source file unless it is declared extern.
extern const Room eventsRush{.afterLogin = {AskEarly}};
}

int StarRush::PointsFor(const LevelWon& won) const { return won.NewStars(); }

Task<> StarRush::Open(From) {
  if (!co_await HasName()) co_return;
  // The invitation comes only while the state is Open; in other states the board opens at once.
  // Whoever declines does not reach the board.
  if (CurrentState() == State::Open && !co_await Asked(StarRushNoticeQuestion{})) co_return;
  co_await OpenBoard();
}

// Its row comes much later than its sign.
bool StarRush::HasRow() const {
  constexpr int openLevel = 9999;
  return PathProgress::LastLevel() >= openLevel && HasSign();
}
LiveEvent::Row StarRush::GetRow() const {
  return {.title = "Star Rush", .description = "Race for stars against other players!"};
}

bool StarRush::HasSign() const {
  constexpr int openLevel = 30;
  return PathProgress::LastLevel() >= openLevel && CurrentState() != State::None && CurrentState() != State::Counting;
}
LiveEvent::Sign StarRush::GetSign() const {
  // Without a place the sign's text for it stays empty.
  const std::optional<int> place = Place();
  return {.text = CurrentState() == State::Open ? "Open" : "",
          .place = place ? std::to_string(*place) : "",
          .isFull = CurrentState() == State::Over};
}
