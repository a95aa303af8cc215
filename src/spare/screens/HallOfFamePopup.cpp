/*
 * Lists past leaderboard seasons, one table row for each, with the gold, silver and bronze player
 * side by side. The seasons stay with LeaderboardManager and are read through Seasons() each time,
 * so no copy here can go stale. Opening draws what is already known, asks the manager for the list
 * and draws again.
 */
#include "spare/screens/HallOfFamePopup.h"

#include <fmt/format.h>

#include "engine/data/Text.h"
#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "ranking/PrizeText.h"
#include "ui/widgets/OthersWords.h"
#include "ui/widgets/TableView.h"

static const std::vector<IndividualHallOfFameInfo>& Seasons() {
  return LeaderboardManager::Instance().info.individualHallOfFameInfo;
}

// Some are called by a number.
static std::string NameOf(const InfoDictionary& player) {
  // The same key is looked up as a number and as a text; the number serves only when the text is
  // blank and the number is above 0.
  const int number = player.Number("userName");
  const std::string name = player.Text("userName");
  return engine::Trimmed(name).empty() && number > 0 ? std::to_string(number) : name;
}

void HallOfFameRow::Show(const IndividualHallOfFameInfo& season) {
  period->SetText(season.Period());
  std::size_t place = 0;
  for (const InfoDictionary* player : {&season.gold, &season.silver, &season.bronze}) {
    // A place that nobody took is a dictionary without entries. Its parts are still set, so
    // nothing from an earlier season stays in the row.
    const bool isThere = !player->texts.empty() || !player->numbers.empty();
    const int badge = player->Number("teamBadgeIdx");
    const std::string won =
        MedalText({player->Number("goldMedal"), player->Number("silverMedal"), player->Number("bronzeMedal")});
    // The lists in the template need three entries each, as at() throws beyond their end.
    names.at(place)->SetText(OthersWords(NameOf(*player), playerNameLimit));
    medals.at(place)->hasMarkup = true;
    medals.at(place)->SetText(won);
    medals.at(place)->Object().SetActive(!won.empty());  // without any, the name stands in the middle
    stars.at(place)->SetText(std::to_string(player->Number("starCount")));
    stars.at(place)->Object().SetActive(isThere);
    levels.at(place)->SetText(isThere ? fmt::format("Level {}", player->Number("lastLevel")) : "");
    // Badge 7 becomes "img_teamBadge_07"; 0 or less gives an empty sprite name.
    badges.at(place)->SetSprite(badge > 0 ? fmt::format("img_teamBadge_{:02}", badge) : "");
    ++place;
  }
}

void HallOfFamePopup::CreateImpl() {
  // The table asks these two functions for the count and for each row, so a later RefreshAll is
  // enough to show a changed list.
  seasons->ShowRows(
      "HallOfFameRow", &pattern->Object(), [] { return static_cast<int>(Seasons().size()); },
      [](const Ref<SceneObject>& row, int index) {
        row->Get<HallOfFameRow>()->Show(Seasons().at(static_cast<std::size_t>(index)));
      });
  // Leaves room for the line that stands below the last row.
  seasons->roomBehind = line->GetRect().Size().y;
}

void HallOfFamePopup::OnOpen(const HallOfFameQuestion&) {
  Show();
  CoAsk();
}

Routine HallOfFamePopup::CoAsk() {
  co_await LeaderboardManager::Instance().GetLeaderboardIndividualHallOfFame();
  Show();
}

void HallOfFamePopup::Show() {
  nobody->SetActive(Seasons().empty());
  line->SetActive(!Seasons().empty());
  seasons->RefreshAll();
}
