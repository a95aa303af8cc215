/*
 * Describes the ranking room: a function that registers its list parts and screens, and
 * MarvaneHelper::Start as its entry for the player.
 */
#include "foundation/Room.h"

#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/ui/Classes.h"
#include "outgame/CountdownText.h"
#include "ranking/LeaderboardPopup.h"
#include "ranking/LeaderboardTab.h"
#include "ranking/MarvaneHelper.h"
#include "ranking/PlaceText.h"
#include "ranking/RaceBoardPopup.h"
#include "ranking/RankedList.h"
#include "ranking/RankedRow.h"
#include "ui/widgets/Bubble.h"
#include "ui/widgets/TableView.h"

using engine::Register;

static void Classes() {
  Register<PlaceText>("PlaceText");
  Register<RankedRow>("RankedRow");
  Register<RankedList>("RankedList");
  Register<LeaderboardTab>("LeaderboardTab");
  Register<LeaderboardPopup>("LeaderboardPopup");
  Register<RaceBoardPopup>("RaceBoardPopup");
}

namespace rooms {
// A const at namespace scope is private to its file by default; `extern` lets other files link to
// it.
extern const Room ranking{.classes = Classes, .player = {MarvaneHelper::Start}};
}
