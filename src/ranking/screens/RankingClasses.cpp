#include "ranking/screens/RankingClasses.h"

#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/ui/Classes.h"
#include "outgame/PlaceText.h"
#include "outgame/RankedList.h"
#include "ranking/screens/LeaderboardPopup.h"
#include "ranking/screens/LeaderboardTab.h"

using engine::Register;

void RegisterRanking() {
  Register<LeaderboardTab>("LeaderboardTab");
  Register<LeaderboardPopup>("LeaderboardPopup");
}
