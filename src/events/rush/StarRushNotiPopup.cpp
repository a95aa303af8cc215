/*
 * Fills the invitation to the star rush from the current season and joins on a click. It closes
 * with true only after joining has worked; otherwise it shows a message and stays open for another
 * try.
 */
#include "events/rush/StarRushNotiPopup.h"

#include "engine/draw/Text.h"
#include "events/rush/StarRush.h"
#include "outgame/CountdownText.h"
#include "ranking/PrizeText.h"
#include "ui/screens/BusyButton.h"
#include "ui/widgets/MessageSystem.h"

static StarRush& Rush() { return LiveEvent::Get<StarRush>(); }

void StarRushNotiPopup::OnOpen(const StarRushNoticeQuestion&) {
  isJoining_ = false;
  const RaceSeason* season = Rush().CurrentSeason();
  if (!season) return Close(false);
  timeLeft->CountTo(season->end);
  // The group size includes the player: 50 gives "49 others", while 0 or 1 gives just "others".
  const std::string others = season->groupSize > 1 ? std::to_string(season->groupSize - 1) + " others" : "others";
  words->SetText("Each new star counts!\nRace against " + others + ".");
  for (std::size_t place = 0; place < prizes.size(); ++place) {
    prizes[place]->hasMarkup = true;
    prizes[place]->SetText(place < season->prizes.size() ? PrizeText(season->prizes[place]) : "");
  }
}

Routine StarRushNotiPopup::OnClickJoin() {
  // Sets the flag and returns its old value in one step, so a second click during the wait ends
  // here.
  if (std::exchange(isJoining_, true)) co_return;
  const BusyButton busy(btnJoin);
  const std::optional<bool> joined = co_await Rush().Join();
  isJoining_ = false;
  if (joined.value_or(false)) co_return Close(true);
  MessageSystem::Instance()->ShowMessage(joined ? "This race is closed.\nThe next one comes soon!"
                                                : "Please check your\ninternet connection.");
}
