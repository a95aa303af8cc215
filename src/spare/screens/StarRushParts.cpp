/*
 * Shows the star rush in an entry button and in a prize popup, both fed by the one StarRush event.
 * The button redraws when that event changes and leaves it to its host to open something. The
 * popup is filled by Setup, and a tap then asks for the prize and passes the outcome on.
 */
#include "spare/screens/StarRushParts.h"

#include "engine/draw/Text.h"
#include "events/rush/StarRush.h"
#include "outgame/CountdownText.h"
#include "wallet/ItemSpriteName.h"
#include "wallet/Items.h"

static StarRush& Rush() { return LiveEvent::Get<StarRush>(); }

static std::string PlaceOfMe() {
  const std::optional<int> place = Rush().Place();
  return place ? std::to_string(*place) : "?";
}

// ---- the entry ----

void RushButton::Created() {
  Rush().changed.Add(Ref(this), &RushButton::Refresh);
  Refresh();
}

// Running and Counting look alike to the player: a race whose time is up stays InProgress until
// its result is there, and only Over offers the claim.
static RushButton::State StateOf(Race::State state) {
  switch (state) {
    case Race::State::Open: return RushButton::State::Joinable;
    case Race::State::Running:
    case Race::State::Counting: return RushButton::State::InProgress;
    case Race::State::Over: return RushButton::State::Claim;
    default: return RushButton::State::None;
  }
}

void RushButton::Refresh() {
  state_ = StateOf(Rush().CurrentState());
  button->SetActive(state_ != State::None);
  timerRoot->SetActive(state_ == State::InProgress);
  greenLabel->SetActive(state_ != State::InProgress);
  greenLabelText->SetText(state_ == State::Claim ? "Claim!" : "OPEN!");
  place->SetText(PlaceOfMe());
  if (state_ == State::InProgress) timeLeft->CountTo(*Rush().End());
}

// Until the server has counted.
Routine RushButton::CoAwaitEnd() {
  // The state is checked at once and then every two seconds; outside Counting a round costs no
  // request.
  for (;; co_await Seconds(2))
    if (Rush().CurrentState() == Race::State::Counting) Rush().Refresh(true);
}

void RushButton::OnClickButton() { state_ == State::Joinable ? ShowRushJoinPopup() : ShowRushPopup(); }

// ---- the prize ----

std::vector<RewardInfo> RewardInfo::Of(const Goods& goods) {
  std::vector<RewardInfo> lines;
  for (const auto& [id, count] : goods)
    lines.push_back({Item::IsUnlimited(id) ? RewardType::TIME : RewardType::COUNT, id, count});
  return lines;
}

std::string RewardInfo::Words() const {
  return "<sprite=" + ItemSpriteName::GetItemName(itemId) + "> " + std::to_string(count) +
         (type == RewardType::TIME ? "m" : "");
}

void RushGainRewardPopupCore::Setup() {
  place->SetText(PlaceOfMe());
  prize->hasMarkup = true;
  std::string words;
  for (const RewardInfo& line : RewardInfo::Of(Rush().Prize())) words += line.Words() + " ";
  prize->SetText(words);
}

Routine RushGainRewardPopupCore::OnClick() {
  // A second tap during the request ends here, so one prize is not asked for twice. The flag falls
  // before the event, which lets a failed attempt be repeated.
  if (std::exchange(isTaking_, true)) co_return;
  const std::optional<Goods> paid = co_await Rush().TakePrize();
  isTaking_ = false;
  OnClickTap(paid);
}
