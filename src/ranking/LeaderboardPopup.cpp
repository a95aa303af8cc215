/*
 * Shows four rankings on tabs, with friends, country and world sharing one list widget and teams
 * having their own. The data stays in the caches of MarvaneHelper; ViewOf gathers pointers and
 * flags from them anew for each use. Opening draws what is known and starts the requests without
 * waiting. When a cache reports a change, OnAnswer updates the place on its tab and, if that tab
 * is chosen, the list. A second routine watches the connection and asks again once it returns.
 */
#include "ranking/LeaderboardPopup.h"

#include <fmt/format.h>

#include "account/NetworkRecoveryHelper.h"
#include "account/VantorHelper.h"
#include "engine/data/Preferences.h"
#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/net/Http.h"
#include "engine/ui/LayoutBox.h"
#include "player/Root.h"
#include "ranking/LeaderboardTab.h"
#include "ranking/MarvaneHelper.h"
#include "ranking/PrizeText.h"
#include "ranking/RankedList.h"
#include "ranking/TeamOffer.h"
#include "team/Messages.h"
#include "wallet/AmountText.h"

using engine::Preferences;

static constexpr const char* tabKey = "LeaderboardTab";

static MarvaneHelper& Marvane() { return MarvaneHelper::Instance(); }
// Places behind it are not told: the server lists no more.
static int LastPlaceOf(int tab) { return tab == LeaderboardPopup::Teams ? 100 : 1000; }

// ---- opening ----

void LeaderboardPopup::CreateImpl() {
  // The widget serves three tabs, so tab_ is read at each call and not captured as it was on
  // creation.
  people->entryAt = [this](int index) { return EntryAt(tab_, index); };
  teams->entryAt = [this](int index) { return EntryAt(Teams, index); };
  people->chosen = teams->chosen = [this](int index, const Ref<SceneObject>& row) {
    OfferTeam(bubble, row, EntryAt(tab_, index), TeamInfoPopupOpenSite::LeaderboardScene);
  };
  const auto hear = [this](Event<>& changed, std::vector<int> told) {
    changed.Add(Ref(this), std::function<void()>([this, told] {
                  for (const int tab : told) OnAnswer(tab);
                }));
  };
  hear(Marvane().friends.changed, {Friends});
  // One cache holds both the country's and the world's list, so its change concerns two tabs.
  hear(Marvane().players.changed, {Country, World});
  hear(Marvane().teams.changed, {Teams});
}

void LeaderboardPopup::OnOpen(const LeaderboardQuestion&) {
  Preferences::SetInt("LeaderboardJoin", 1);
  tab_ = Preferences::GetInt(tabKey, Country);
  // No news yet: the places appear at once, without the turn that marks a better one.
  for (int tab = Friends; tab <= Teams; ++tab) ShowPlaceOnTab(tab, false);
  ShowList(true);
  Marvane().players.Restore().Forget();
  Marvane().teams.Restore().Forget();
  CoAsk();
  CoWatchConnection();
}

Routine LeaderboardPopup::CoAsk() {
  // ViewOf counts the login as asking, so an earlier failure gives way to the spinner while it
  // runs.
  isLoggingIn_ = true;
  co_await NetworkRecoveryHelper::EnsureVantorReadyAsync();
  isLoggingIn_ = false;
  Marvane().Refresh();
}

Routine LeaderboardPopup::CoWatchConnection() {
  const auto isThere = [] {
    return engine::CurrentReachability() != engine::Reachability::None && !VantorHelper::IsServiceUnavailable();
  };
  // Starts from the present state because OnOpen has already asked. Only a step from away to there
  // asks again, while ShowState runs on every round so that the words follow the service.
  for (bool wasThere = isThere();; co_await Seconds(0.5f)) {
    if (isThere() && !wasThere) CoAsk();
    wasThere = isThere();
    ShowState();
  }
}

void LeaderboardPopup::OnClickTab(int tab) {
  tab_ = tab;
  Preferences::SetInt(tabKey, tab);
  ShowList(true);
}

// ---- what is known ----

LeaderboardPopup::View LeaderboardPopup::ViewOf(int tab) const {
  const auto viewOf = [this](const auto& cache) {
    return View{.isAsking = cache.IsAsking() || isLoggingIn_, .hasFailed = cache.HasFailed()};
  };
  View view = tab == Friends ? viewOf(Marvane().friends)
              : tab == Teams ? viewOf(Marvane().teams)
                             : viewOf(Marvane().players);
  if (const auto& list = Marvane().friends.Value(); list && tab == Friends) view.players = &list->friends;
  if (const auto& list = Marvane().players.Value(); list && tab == Country) view.players = &list->local;
  if (const auto& list = Marvane().players.Value(); list && tab == World) view.players = &list->global;
  if (const auto& list = Marvane().teams.Value(); list && tab == Teams) view.teams = &list->global;
  return view;
}

std::optional<int> LeaderboardPopup::PlaceIn(int tab) const {
  const View view = ViewOf(tab);
  // This holds for player lists only; a single team still gets its place. Places count from 0.
  if (view.players && view.players->size() <= 1) return std::nullopt;  // alone one is no winner
  if (view.players) return MarvaneHelper::PlaceOfMe(*view.players);
  return view.teams ? MarvaneHelper::PlaceOfMyTeam(*view.teams) : std::nullopt;
}

static RankedEntry EntryOf(const PlayerItemData& player) {
  const RankedTeamInfo& team = player.metaData.teamInfo;
  // The badge index is read only with a team id; without a team it is 0.
  return {.name = player.name.empty() ? "AnonymousPlayer" : player.name,
          .remark = team.teamName,
          .teamId = team.teamId,
          .badge = team.teamId.empty() ? 0 : team.metaData.badgeIndex,
          .medals = MedalText(player.commonInt),
          .figures = {CountText(player.score1), fmt::format("Level {}", player.score2)}};
}

std::optional<RankedEntry> LeaderboardPopup::EntryAt(int tab, int index) const {
  const View view = ViewOf(tab);
  const auto at = static_cast<std::size_t>(index);
  // ShowList sets the unranked row only off the team tab, so the index here is a position in the
  // list.
  if (view.teams) {
    const auto& team = view.teams->at(at);
    if (!team) return std::nullopt;
    return RankedEntry{.name = team->name,
                       .teamId = team->teamId,
                       .badge = team->metaData.badgeIndex,
                       .figures = {CountText(team->score),
                                   fmt::format("{}/{}", team->memberCount, Marvane().teams.Value()->capacity)}};
  }
  // This device keeps the player's own name.
  if (index == RankedList::unranked || PlaceIn(tab) == index) {
    // The unranked row has no record in the list, so Me() supplies it. Testing for it first also
    // spares reading view.players, which may be null then.
    PlayerItemData me = index == RankedList::unranked ? MarvaneHelper::Me() : *view.players->at(at);
    me.name = MarvaneHelper::MyName();
    return EntryOf(me);
  }
  const auto& player = view.players->at(at);
  // A position can be in the list without a record; the row then gets nothing to show.
  return player ? std::optional(EntryOf(*player)) : std::nullopt;
}

// ---- what is seen ----

void LeaderboardPopup::OnAnswer(int tab) {
  // Each tab shows its place even when it is not chosen, so this comes before the check.
  ShowPlaceOnTab(tab, true);
  if (tab == tab_) ShowList(false);
}

void LeaderboardPopup::ShowPlaceOnTab(int tab, bool isNews) {
  const std::optional<int> place = PlaceIn(tab);
  // From counting at 0 to counting at 1: place 4 is shown as 5, and 0 is left to mean no place.
  tabs.at(static_cast<std::size_t>(tab))->SetPlace(place ? *place + 1 : 0, LastPlaceOf(tab), isNews);
}

void LeaderboardPopup::ShowList(bool isAnew) {
  for (int tab = Friends; tab <= Teams; ++tab) tabs.at(static_cast<std::size_t>(tab))->SetChosen(tab == tab_);
  const View view = ViewOf(tab_);
  people->Object().SetActive(tab_ != Teams);
  teams->Object().SetActive(tab_ == Teams);
  ShowState();
  if (isAnew) engine::Layout::Run(Object());  // a list must know how much of it is seen
  RankedList::Places places{.mine = PlaceIn(tab_), .last = LastPlaceOf(tab_)};
  // A list of one counts as empty here, in step with ShowState, which puts Lumi in its place at
  // Count() <= 1.
  places.count = view.Count() > 1 ? view.Count() : 0;
  // A player without a place still gets a row of their own; a team does not.
  if (!places.mine && tab_ != Teams) places.mine = RankedList::unranked;
  const Ref<RankedList>& list = tab_ == Teams ? teams : people;
  // Begin is for opening and changing tabs, Update for an answer that arrives while the list is
  // being looked at.
  isAnew ? list->Begin(places) : list->Update(places);
}

void LeaderboardPopup::ShowLumi(const char* sprite, const std::string& sentence) {
  lumi->SetActive(sprite != nullptr);
  if (!sprite) return;
  lumiPicture->SetSprite(sprite);
  lumiWords->SetText(sentence);
}

void LeaderboardPopup::ShowState() {
  const View view = ViewOf(tab_);
  const bool isMaintained = VantorHelper::IsDisconnectedByServiceUnavailable();
  // A request under way hides the last failure. Unknown and asking gives the spinner, known and
  // failed the old list with the notice, unknown and failed Lumi alone.
  const bool hasFailed = view.hasFailed && !view.isAsking;
  spinner->SetActive(!view.IsKnown() && !hasFailed);
  notice->SetActive(view.IsKnown() && hasFailed);
  noticePicture->SetSprite(isMaintained ? "lumi_sleep" : "lumi_offline");
  noticeWords->SetText(isMaintained ? VantorHelper::GetServiceUnavailableCachedDataMessage()
                                    : "Lumi cannot reach the others.\nThis is how they stood last.");
  if (!view.IsKnown() && hasFailed && isMaintained)
    ShowLumi("lumi_sleep", Messages::GetMaintenanceMessage());
  else if (!view.IsKnown() && hasFailed)
    ShowLumi("lumi_offline", "Lumi cannot reach the others.");
  else if (view.IsKnown() && view.Count() <= 1)
    ShowLumi("lumi_wave", tab_ == Friends ? "Your teammates will be here." : "Nobody is here yet.");
  else
    ShowLumi(nullptr, "");
}
