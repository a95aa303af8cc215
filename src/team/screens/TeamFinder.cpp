/*
 * Lists teams, recommended or searched by name, and opens the card of the one that is tapped. Each
 * question runs as one routine in finding_, which fills teamList_; the table reads its rows from
 * there, so every change of the list is followed by a refresh. Being enabled starts with an empty
 * search, and being disabled stops the routine and clears the cells.
 */
#include "team/screens/TeamFinder.h"

#include "engine/controls/TextInput.h"
#include "engine/data/Text.h"
#include "engine/draw/Text.h"
#include "team/Messages.h"
#include "team/TeamActs.h"
#include "team/TeamDBController.h"
#include "team/screens/TeamListItemNew.h"
#include "ui/widgets/MessageSystem.h"
#include "ui/widgets/TableView.h"

static constexpr std::size_t shortestName = 3;
static constexpr float secondsBetweenTries = 5;

void TeamFinder::CreateImpl() {
  tableView->ShowRows(
      "TeamListItemNew", &pattern->Object(), [this] { return static_cast<int>(teamList_.size()); },
      [this](const Ref<SceneObject>& object, int index) {
        const Team& team = teamList_.at(static_cast<std::size_t>(index));
        const Ref<TeamListItemNew> row = object->Get<TeamListItemNew>();
        row->SetData(team);
        // The team is captured by value, as teamList_ may be replaced while the row still stands.
        row->onClick = [this, team] { CoOpen(team); };
      });
}

void TeamFinder::Enabled() {
  TeamDBController::Instance().OnMyDataValueChanged.Add(Ref(this), &TeamFinder::OnChangeMyData);
  OnClickReset();
}

void TeamFinder::Disabled() {
  TeamDBController::Instance().OnMyDataValueChanged.Remove(Ref(this), &TeamFinder::OnChangeMyData);
  finding_.Stop();
  tableView->ClearAllCells();
}

// A request may have been answered.
void TeamFinder::OnChangeMyData(const User&, const Team&) { tableView->RefreshAll(); }

void TeamFinder::OnClickReset() {
  searchText->SetText("");
  finding_ = CoFind("");
}

void TeamFinder::OnClickSearch() {
  const std::string name = engine::Trimmed(searchText->FinishedText());
  // Spaces at the ends do not count: " ab " has 2 and is refused. The length is in UTF-16 units,
  // so most emoji count as two.
  if (engine::Utf16Length(name) < shortestName)
    return MessageSystem::Instance()->ShowMessage(Message::NeedsThreeCharacters);
  searchText->EndEditing();
  finding_ = CoFind(name);
}

void TeamFinder::OnSearchTextChanged(const std::string& text) { resetButton->SetActive(!text.empty()); }

// Another question ends this one: an older answer never replaces a newer list. Where nobody answers, it asks again.
Routine TeamFinder::CoFind(std::string name) {
  finding_.Stop();
  teamList_.clear();
  tableView->RefreshAll(true);
  noResults->Object().SetActive(false);
  spinner->SetActive(true);
  TeamDBController& teams = TeamDBController::Instance();
  DBResult<std::vector<Team>> found;
  // The pause is the loop's step, so the first try goes out at once and only repeats wait.
  for (;; co_await Seconds(secondsBetweenTries)) {
    if (name.empty())
      found = co_await teams.GetTeamListAsync();
    else
      found = co_await teams.SearchTeamAsync(name);
    spinner->SetActive(false);
    if (found.IsSuccess()) break;
    // Stays on view during the repeats, while the spinner remains off, until an answer succeeds.
    noResults->SetText(Messages::network_is_unstable);
    noResults->Object().SetActive(true);
  }
  teamList_ = std::move(found.data);
  // Set together with the list it describes, since CoOpen tells from it where a card was opened.
  // An empty list of recommended teams shows no words.
  isSearchList_ = !name.empty();
  noResults->SetText("No Results!");
  noResults->Object().SetActive(isSearchList_ && teamList_.empty());
  tableView->RefreshAll(true);
}

Routine TeamFinder::CoOpen(Team team) {
  // A team already asked is not opened again, only explained.
  if (TeamDBController::Instance().IsPendingTeamId(team.UId)) {
    MessageSystem::Instance()->ShowMessage(Message::RequestIsPending);
    co_return;
  }
  const auto from = isSearchList_ ? TeamInfoPopupOpenSite::BySearch : TeamInfoPopupOpenSite::ByTeams;
  const JOIN_TYPE joined = co_await TeamActs::OpenCard(team.UId, from);
  if (joined == JOIN_TYPE::PENDING) MessageSystem::Instance()->ShowMessage(Message::RequestIsPending);
  // The visit may have changed what the rows' buttons should show.
  tableView->RefreshAll();
}
