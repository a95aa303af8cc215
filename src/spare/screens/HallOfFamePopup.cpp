#include "spare/screens/HallOfFamePopup.h"

#include <fmt/format.h>

#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "ui/widgets/OthersWords.h"
#include "ui/widgets/TableView.h"

static const std::vector<IndividualHallOfFameInfo>& Seasons() {
  return LeaderboardManager::Instance().info.individualHallOfFameInfo;
}

void HallOfFameRow::Show(const IndividualHallOfFameInfo& season) {
  period->SetText(season.Period());
  std::size_t place = 0;
  for (const InfoDictionary* player : {&season.gold, &season.silver, &season.bronze}) {
    const bool isThere = !player->texts.empty() || !player->numbers.empty();
    const int badge = player->Number("teamBadgeIdx");
    names.at(place)->SetText(OthersWords(player->Text("userName"), playerNameLimit));
    stars.at(place)->SetText(isThere ? std::to_string(player->Number("starCount")) : "");
    levels.at(place)->SetText(isThere ? fmt::format("Level {}", player->Number("lastLevel")) : "");
    badges.at(place)->SetSprite(badge > 0 ? fmt::format("img_teamBadge_{:02}", badge) : "");
    ++place;
  }
}

void HallOfFamePopup::CreateImpl() {
  seasons->ShowRows(
      "HallOfFameRow", &pattern->Object(), [] { return static_cast<int>(Seasons().size()); },
      [](const Ref<SceneObject>& row, int index) {
        row->Get<HallOfFameRow>()->Show(Seasons().at(static_cast<std::size_t>(index)));
      });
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
  seasons->RefreshAll();
}
