#pragma once

#include <functional>
#include <optional>
#include <string>

#include "ranking/RankedRow.h"

class TableView;

// Nobody has looked at this list yet in its season. From now on somebody has.
bool IsFirstLook(const std::string& list, const std::string& season);

// People or teams by their places. The player's own row is golden, and pinned to the lower edge while its place is out
// of view; a tap there leads back to it. Screens give the kit's RankedList a template for its rows, and say who stands
// where:
//   list->entryAt = [this](int index) { return EntryOf(players_[index]); };
//   list->Begin({.count = 1000, .mine = 41});
class RankedList : public Component {
 public:
  // The player's own entry while it has no place.
  static constexpr int unranked = -1;

  struct Places {
    int count = 0;
    std::optional<int> mine = {};  // from 0 on, or unranked; nothing for whoever takes no part
    int last = 0;                  // places behind it are told as "1000+"
    int lined = -1;                // before this one stands the list's line
    bool isNew = false;            // there is more to see than the own place
  };

  // What stands at an index; also at `unranked`.
  std::function<std::optional<RankedEntry>(int index)> entryAt;
  // Somebody else was tapped.
  std::function<void(int index, const Ref<SceneObject>& row)> chosen;

  // A list that is looked at anew: the own place stands in the middle, with the next one ahead above it. Far behind,
  // where nobody stands just ahead, it begins at the top, and so does a list that is new.
  void Begin(const Places& places);
  // The same list with other places. What is looked at stays where it was: the own row, or else the part in view.
  void Update(const Places& places);
  void GoToMine();

  void Created() override;

 private:
  bool HasPlace() const { return places_.mine && *places_.mine != unranked; }
  float RowStep() const;
  static int CellOf(const Places& places, int index) { return index + (places.lined >= 0 && index >= places.lined); }
  float TopOf(const Places& places, int index) const;
  float Scrolled() const;
  bool IsMineOutOfView() const;
  void SetPlaces(const Places& places);
  void ShowPinned();
  Ref<SceneObject> GetCell(int cell);
  Ref<SceneObject> GetRow(int index);
  void Fill(const Ref<RankedRow>& row, int index);

  Places places_;
  bool isPinnedOld_ = false;

  std::string pool;  // of the rows, which outlive the screen
  Ref<TableView> tableView;
  Ref<RankedRow> pattern, pinned;
  Ref<SceneObject> line;
  BOOST_DESCRIBE_CLASS(RankedList, (), (), (), (pool, tableView, pattern, pinned, line))
};
