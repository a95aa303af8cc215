#pragma once

#include <string>
#include <vector>

#include "foundation/TSNBehaviour.h"
#include "team/TeamRecords.h"

class TableView;
class TeamListItemNew;
namespace engine {
class Text;
class TextInput;
}  // namespace engine

// Teams to choose from: those that are recommended, or found by their name. A tap opens a team's card.
class TeamFinder : public TSNBehaviour {
 public:
  // Begins anew each time it is seen.
  void Enabled() override;
  void Disabled() override;

  void OnClickReset();
  void OnClickSearch();
  void OnSearchTextChanged(const std::string& text);
  // Return.
  void OnSearchTextEntered(const std::string&) { OnClickSearch(); }

 private:
  void CreateImpl() override;
  void OnChangeMyData(const User& me, const Team& team);
  Routine CoFind(std::string name);
  Routine CoOpen(Team team);

  std::vector<Team> teamList_;
  bool isSearchList_ = false;
  Routine finding_;

  Ref<TableView> tableView;
  Ref<TeamListItemNew> pattern;
  Ref<engine::TextInput> searchText;
  Ref<engine::Text> noResults;
  Ref<SceneObject> resetButton, spinner;
  BOOST_DESCRIBE_CLASS(TeamFinder, (), (OnClickReset, OnClickSearch, OnSearchTextChanged, OnSearchTextEntered), (),
                       (tableView, pattern, searchText, resetButton, noResults, spinner))
};
