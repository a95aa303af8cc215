/*
 * Shows the table of one Race and lets the player claim what it brought. OnOpen binds the popup to
 * the race with the question's sign. From then on the race's news, the outcome of CoJoin and the
 * changes of state that CoFollow sees all end in Show, which draws from the race as it stands.
 * EntryAt makes the list's rows out of the current season. While isTaking_ is set Show does
 * nothing, because taking a prize itself raises `changed`.
 */
#include "ranking/RaceBoardPopup.h"

#include <fmt/format.h>

#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/ui/LayoutBox.h"
#include "outgame/CountdownText.h"
#include "ranking/MarvaneHelper.h"
#include "ranking/PrizeText.h"
#include "ranking/RankedList.h"
#include "ranking/TeamOffer.h"
#include "rewards/Claims.h"
#include "ui/screens/BusyButton.h"
#include "ui/screens/PressSound.h"
#include "ui/widgets/MessageSystem.h"
#include "wallet/AmountText.h"

using State = Race::State;

void RaceBoardPopup::CreateImpl() {
  racers->entryAt = [this](int index) { return EntryAt(index); };
  racers->chosen = [this](int index, const Ref<SceneObject>& row) {
    const bool isRush = race_ == LiveEvent::OfSign("Btn_StarRushBanner");
    OfferTeam(bubble, row, EntryAt(index),
              isRush ? TeamInfoPopupOpenSite::StarRushBoard : TeamInfoPopupOpenSite::ChampionsLeagueBoard);
  };
}

void RaceBoardPopup::OnOpen(const RaceBoardQuestion& question) {
  isTaking_ = false;
  shown_.clear();
  Race* race = dynamic_cast<Race*>(LiveEvent::OfSign(question.sign));
  // The popup may open again for the same race; adding the handler each time would run Show
  // several times for one piece of news.
  if (race != race_) race->changed.Add(Ref(this), std::function<void()>([this] { Show(); }));
  race_ = race;
  // Read once per opening. If the missed race ends while the popup is open, the state is no longer
  // Missed, but Lumi stays and only the words change.
  isOutside_ = race_->CurrentState() == State::Missed;
  engine::Layout::Run(Object());  // the list must know how much of it is seen
  Show();
  race_->Refresh();
  CoJoin();
  CoFollow();
}

// The first look makes the player a rival, where no button does it.
Routine RaceBoardPopup::CoJoin() {
  hasFailed_ = false;
  // A refusal and a missing answer both count as failed.
  if (race_->CurrentState() == State::Open) hasFailed_ = !(co_await race_->Join()).value_or(false);
  Show();
}

// Over its end, and until the server has counted.
Routine RaceBoardPopup::CoFollow() {
  // Running turns into Counting by the clock alone, without news from the server, so the state has
  // to be looked at. While it is Counting, each round asks the server again.
  for (State before = race_->CurrentState();; co_await Seconds(2)) {
    if (race_->CurrentState() == State::Counting) race_->Refresh(true);
    if (std::exchange(before, race_->CurrentState()) != race_->CurrentState()) Show();
  }
}

std::optional<RankedEntry> RaceBoardPopup::EntryAt(int index) const {
  const RaceSeason* season = race_->CurrentSeason();
  // A negative index becomes a huge number here and fails the same check as one past the end.
  const auto at = static_cast<std::size_t>(index);
  if (!season || at >= season->table.size()) return std::nullopt;
  const Racer& racer = season->table[at];
  const bool isMe = race_->Place() == index + 1;  // whom this device knows better
  // With 40 points at the server and 3 still untold, the own row shows 43, but stays where the
  // server's table has it.
  return RankedEntry{.name = isMe ? MarvaneHelper::MyName() : racer.name,
                     .remark = racer.teamName,
                     .teamId = racer.teamId,
                     .badge = racer.badge,
                     .figures = {CountText(isMe ? race_->Score() : racer.score),
                                 at < season->prizes.size() ? PrizeText(season->prizes[at]) : ""}};
}

void RaceBoardPopup::Show() {
  if (!Object().IsActive() || isTaking_) return;
  const RaceSeason* season = race_->CurrentSeason();
  const bool isOver = race_->CurrentState() == State::Over, isWinner = isOver && !race_->Prize().empty();
  ShowLumi();
  running->SetActive(!isOver);
  cheer->SetActive(isOver);
  consolation->SetActive(isOver && !isWinner);
  words->SetText(isWinner ? "Congratulations!" : "What a race!");
  action->SetText(isWinner ? "Claim!" : "Continue");
  if (season) timeLeft->CountTo(season->end, race_->GetSign().timeWords);
  // Without a joined season there is no table, and ShowLumi has already put the spinner or Lumi
  // there.
  if (!season || !season->IsJoined()) return;
  const std::optional<int> place = race_->Place();
  const RankedList::Places places{.count = static_cast<int>(season->table.size()),
                                  .mine = place ? *place - 1 : RankedList::unranked,
                                  .isNew = isOver || IsFirstLook(race_->names.event, season->id)};
  // OnOpen clears shown_, so each opening begins the list anew, as does a change of season; other
  // news only updates it.
  std::exchange(shown_, season->id) == season->id ? racers->Update(places) : racers->Begin(places);
}

// In place of a table that is not there.
void RaceBoardPopup::ShowLumi() {
  const RaceSeason* season = race_->CurrentSeason();
  const bool runs = race_->CurrentState() == State::Missed;
  spinner->SetActive(!hasFailed_ && !isOutside_ && (!season || !season->IsJoined()));
  lumi->SetActive(hasFailed_ || isOutside_);
  lumiPicture->SetSprite(isOutside_ ? "lumi_wave" : "lumi_offline");
  lumiWords->SetText(!isOutside_ ? "Lumi cannot reach the others."
                     : runs      ? "This race has begun without you.\nThe next one comes soon!"
                                 : "This race is over.\nThe next one comes soon!");
}

Routine RaceBoardPopup::OnClickContinue() {
  if (race_->CurrentState() != State::Over) co_return Close();
  // A second press during the wait below ends here.
  if (std::exchange(isTaking_, true)) co_return;
  const BusyButton busy(btnContinue);
  // Nothing means that no answer came: the popup stays and the button can be pressed again. Goods
  // close it, even when they are empty.
  const std::optional<Goods> prize = co_await race_->TakePrize();
  if (prize) co_return Close(FlyingHome(*prize));
  isTaking_ = false;
  MessageSystem::Instance()->ShowMessage(Claims::WhyNothingCame());
}

// A prize waits. Where there is none, the end has been seen, and the next race can come.
void RaceBoardPopup::OnBackButton(bool&) {
  const PressSound sound;
  // Prize() is also empty for someone without a place. The table may then be that of another
  // account, so the end does not count as seen.
  if (race_->CurrentState() == State::Over && race_->Place() && race_->Prize().empty()) {
    isTaking_ = true;  // what stands here stays until it is out of sight
    race_->TakeLatePrize().Forget();
  }
  Close();
}
