/*
 * Shows the battle as two ranked lists, the teams and the members of the own one, and pays the
 * share once it is over. The rows keep no copy of the data: their callbacks read the helper's
 * EventData by index, so entry 0 of lists and tabs has to be the teams. OnOpen lays the lists out
 * and fills them through Show(true), and each change the helper reports leads to Show(false),
 * which only updates them. OnClickContinue raises isTaking_, which holds back those redraws while
 * the share is asked for.
 */
#include "events/battle/TeamBattlePopup.h"

#include <algorithm>

#include "engine/draw/Text.h"
#include "engine/ui/LayoutBox.h"
#include "events/battle/TeamBattleHelper.h"
#include "outgame/CountdownText.h"
#include "ranking/LeaderboardTab.h"
#include "ranking/PrizeText.h"
#include "ranking/RankedList.h"
#include "ranking/TeamOffer.h"
#include "rewards/Claims.h"
#include "team/TeamDBController.h"
#include "ui/screens/BusyButton.h"
#include "ui/widgets/Bubble.h"
#include "ui/widgets/MessageSystem.h"
#include "wallet/AmountText.h"
#include "wallet/Items.h"

static TeamBattleHelper& Helper() { return TeamBattleHelper::Instance(); }
static const TeamBattleEventData& Battle() { return Helper().EventData; }
static bool IsOver() { return Battle().EventState() == TeamBattleEventState::HasUnrewardedEvent; }

static const std::vector<BattlePlace>& PlacesIn(std::size_t list) {
  return list == 0 ? Battle().JoinedTeams : Battle().MyTeamMembers;
}

// The index of the first place with exactly 0 stars, or -1 when there is none. In a table sorted
// by stars, 9, 4, 0, 0 gives 2.
static int FirstWithoutStars(const std::vector<BattlePlace>& places) {
  const auto first = std::ranges::find(places, 0, &BattlePlace::point);
  return first == places.end() ? -1 : static_cast<int>(first - places.begin());
}

// A negative index turns into a huge unsigned number, so the one comparison rejects both ends. The
// team id is filled in for list 0 only; a member's row carries an empty one.
static std::optional<RankedEntry> EntryAt(std::size_t list, int index) {
  const auto at = static_cast<std::size_t>(index);
  if (at >= PlacesIn(list).size()) return std::nullopt;
  const BattlePlace& place = PlacesIn(list)[at];
  return RankedEntry{.name = place.name,
                     .teamId = list == 0 ? place.id : "",
                     .badge = place.badgeIndex,
                     .figures = {CountText(place.point), PrizeText(place.reward)}};
}

void TeamBattlePopup::CreateImpl() {
  notice->hasMarkup = true;
  for (std::size_t list = 0; list < lists.size(); ++list) {
    lists[list]->entryAt = [list](int index) { return EntryAt(list, index); };
    // The entry is looked up at the tap, not when the row was drawn, so it fits the table as it is
    // by then.
    lists[list]->chosen = [this, list](int index, const Ref<SceneObject>& row) {
      OfferTeam(bubble, row, EntryAt(list, index), TeamInfoPopupOpenSite::ByCorletBattle);
    };
  }
  Helper().changed.Add(Ref(this), std::function<void()>([this] { Show(false); }));
}

void TeamBattlePopup::OnOpen(const TeamBattleQuestion&) {
  // A share taken during an earlier opening leaves this true, and Show would then return without
  // drawing anything.
  isTaking_ = false;
  // Both lists are active while they are measured and filled; OnClickTab(0) hides the members
  // again at the end.
  for (const Ref<RankedList>& list : lists) list->Object().SetActive(true);
  engine::Layout::Run(Object());  // the lists must know how much of them is seen
  Show(true);
  OnClickTab(0);
}

void TeamBattlePopup::OnClickTab(int tab) {
  bubble->Close();
  for (std::size_t i = 0; i < lists.size(); ++i) {
    lists[i]->Object().SetActive(static_cast<int>(i) == tab);
    tabs[i]->SetChosen(static_cast<int>(i) == tab);
  }
}

void TeamBattlePopup::Show(bool isNew) {
  // With no teams at hand the old table stays as it is rather than being emptied.
  if (!Object().IsActive() || isTaking_ || Battle().JoinedTeams.empty()) return;
  const std::string& me = TeamDBController::Instance().MyData().UId;
  const BattlePlace* self = Battle().FindMember(me);
  const bool takesPart = self && self->canParticipate, hasShare = Battle().HasShare(me);
  if (Battle().CurrentOngoingEventInfo && !IsOver())
    timeLeft->CountTo(Battle().CurrentOngoingEventInfo->endTime, CountdownText::Days);
  else
    timeLeft->Say("Finished");
  words->SetText(hasShare   ? "Battle is finished. Claim your rewards!"
                 : IsOver() ? "Battle is finished!"
                            : "Collect stars with your team and get awesome rewards!");
  const std::string share = PrizeText({{Item::Coins, Battle().Share()}});
  // Being shut out outranks every other message. It applies when the player is missing among the
  // members as well as when he may not take part.
  notice->SetText(!takesPart ? "Moving team excluded you from current team battle."
                  : hasShare ? "Congratulations! You've earned rewards.\nYour share: " + share
                  : IsOver() ? "Cheer up! You can do better next time!"
                             : "<sprite=5> Stars you've already collected don't count.");
  action->SetText(hasShare ? "Claim" : IsOver() ? "Continue" : "OK");
  // Before the first star no team stands aside, least of all the one that has just joined.
  const bool hasBegun = !Battle().JoinedTeams.empty() && Battle().JoinedTeams[0].point > 0;
  const bool isFirstLook = isNew && IsFirstLook("TeamBattle", Battle().EventId);
  for (std::size_t i = 0; i < lists.size(); ++i) {
    const std::vector<BattlePlace>& places = PlacesIn(i);
    const auto mine = std::ranges::find(places, i == 0 ? Battle().JoinedMyTeamId : me, &BattlePlace::id);
    const bool isThere = mine != places.end();
    // For somebody who is not in the list this equals its size, so it may be used only together
    // with isThere.
    const int index = static_cast<int>(mine - places.begin());
    // Until the leading team has a star the teams get no line (-1). The members do, even at index
    // 0 when none of them has brought any.
    const RankedList::Places shown{.count = static_cast<int>(places.size()),
                                   .mine = isThere ? std::optional(index) : std::nullopt,
                                   .lined = i == 0 && !hasBegun ? -1 : FirstWithoutStars(places),
                                   .isNew = isFirstLook || IsOver()};
    isNew ? lists[i]->Begin(shown) : lists[i]->Update(shown);
    // Places count from 1 here, and 0 stands for not being in the list.
    tabs[i]->SetPlace(isThere ? index + 1 : 0, 0, !isNew);
  }
}

// Without an answer the sign stays golden until the share is settled.
Routine TeamBattlePopup::OnClickContinue() {
  if (!IsOver()) co_return Close();
  // Tests and sets in one step, so a second click during the wait ends here. Nothing in this
  // method lowers the flag again; OnOpen does.
  if (std::exchange(isTaking_, true)) co_return;
  const BusyButton busy(btnContinue);
  const auto answer = co_await Helper().ConfirmTeamRewardAsync();
  Close(FlyingHome(answer.goods));
  // Every answer but Nothing settles the matter, a refusal included, so the event can be closed.
  // After Nothing it stays open and the share can be asked for again.
  if (answer.said != Said::Nothing) co_return Helper().CompleteEventAsync().Forget();
  MessageSystem::Instance()->ShowMessage(Claims::WhyNothingCame());
}
