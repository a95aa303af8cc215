/*
 * Picks the popup's words by the question's type: a welcome for SeasonStart, and otherwise the
 * call to complete levels first.
 */
#include "events/league/ChampionsLeagueNoticePopup.h"

#include "engine/draw/Text.h"

void ChampionsLeagueNoticePopup::OnOpen(const ChampionsLeagueNoticeQuestion& question) {
  const bool isStart = question.type == ChampionsLeagueNoticeQuestion::NoticeType::SeasonStart;
  contentText->SetText(
      isStart ? "Welcome to the Rorozo Dedavo!\nCollect trophies and become\nthe best player of the league!"
              : "Complete levels to join\nthe Rorozo Dedavo\nand get awesome rewards!");
}
