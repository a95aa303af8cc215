#include "startup/Classes.h"

#include "account/screens/AccountScreens.h"
#include "consent/ConsentClasses.h"
#include "engine/ui/Classes.h"
#include "engine/ui/EngineClasses.h"
#include "foundation/IndicatorWithMessage.h"
#include "lobby/LobbyClasses.h"
#include "outgame/OutgameClasses.h"
#include "play/PlayClasses.h"
#include "play/episodes/EpisodeClasses.h"
#include "play/popups/PopupClasses.h"
#include "presents/PresentClasses.h"
#include "puzzle/control/Puzzle.h"
#include "puzzle/views/Views.h"
#include "ranking/RankingClasses.h"
#include "rewards/RewardClasses.h"
#include "session/SessionClasses.h"
#include "startup/AppEntryPoint.h"
#include "startup/Events.h"
#include "store/StoreClasses.h"
#include "team/screens/TeamClasses.h"
#include "ui/screens/Screens.h"
#include "ui/widgets/Widgets.h"

void RegisterClasses() {
  engine::RegisterEngineClasses();
  engine::Register<utility::IndicatorWithMessage>("IndicatorWithMessage");
  RegisterWidgets();
  RegisterScreens();
  RegisterConsent();
  RegisterRewards();
  RegisterSession();
  RegisterAccountScreens();
  RegisterViews();
  RegisterPuzzle();
  RegisterOutgame();
  RegisterTeam();
  RegisterStore();
  RegisterPresentScreens();
  RegisterEvents();
  RegisterPlay();
  RegisterPlayPopups();
  RegisterEpisodes();
  RegisterRanking();
  RegisterLobby();
  engine::Register<AppEntryPoint>("AppEntryPoint");
}
