/*
 * Registers the ranking screens with the engine by name, all in one call. The includes take the
 * screens from this folder, and the list and its places from outgame.
 */
#include "ranking/screens/RankingClasses.h"

#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/ui/Animator.h"
#include "engine/ui/Classes.h"
#include "outgame/PlaceText.h"
#include "outgame/RankedList.h"
#include "ranking/screens/ChampionsLeagueLobbyTransitionOverlay.h"
#include "ranking/screens/ChampionsLeagueNoticePopup.h"
#include "ranking/screens/LeaderboardPopup.h"
#include "ranking/screens/LeaderboardTab.h"
#include "ranking/screens/RaceBoardPopup.h"
#include "ranking/screens/StarRushNotiPopup.h"
#include "rewards/CountdownText.h"
#include "ui/widgets/Bubble.h"

using engine::Register;

// Defines the same function as ranking/RankingClasses.cpp, with the same names, so one program can
// link only one of the two.
void RegisterRanking() {
  Register<LeaderboardTab>("LeaderboardTab");
  Register<LeaderboardPopup>("LeaderboardPopup");
  Register<RaceBoardPopup>("RaceBoardPopup");
  Register<StarRushNotiPopup>("StarRushNotiPopup");
  Register<ChampionsLeagueNoticePopup>("ChampionsLeagueNoticePopup");
  Register<DuvudezozEziredOvurPopup>("DuvudezozEziredOvurPopup");
  Register<ChampionsLeagueLobbyTransitionOverlay>("ChampionsLeagueLobbyTransitionOverlay");
}
