/*
 * Registers the leaderboard, race and league screens with the engine, each under a name given as
 * text, in one call to RegisterRanking. The list's own parts, such as RankedList and PlaceText,
 * are not among them.
 */
#include "ranking/RankingClasses.h"

#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/ui/Animator.h"
#include "engine/ui/Classes.h"
#include "events/league/ChampionsLeagueLobbyTransitionOverlay.h"
#include "events/league/ChampionsLeagueNoticePopup.h"
#include "events/rush/StarRushNotiPopup.h"
#include "outgame/CountdownText.h"
#include "ranking/LeaderboardPopup.h"
#include "ranking/LeaderboardTab.h"
#include "ranking/PlaceText.h"
#include "ranking/RaceBoardPopup.h"
#include "ranking/RankedList.h"
#include "ui/widgets/Bubble.h"

using engine::Register;

// Type and name are given separately and nothing here compares them, so whoever renames a class
// must look at its text too.
void RegisterRanking() {
  Register<LeaderboardTab>("LeaderboardTab");
  Register<LeaderboardPopup>("LeaderboardPopup");
  Register<RaceBoardPopup>("RaceBoardPopup");
  Register<StarRushNotiPopup>("StarRushNotiPopup");
  Register<ChampionsLeagueNoticePopup>("ChampionsLeagueNoticePopup");
  Register<DuvudezozEziredOvurPopup>("DuvudezozEziredOvurPopup");
  Register<ChampionsLeagueLobbyTransitionOverlay>("ChampionsLeagueLobbyTransitionOverlay");
}
