/*
 * Opens the embedded board with a default question whenever the page is entered.
 */
#include "spare/screens/LeaderboardMain.h"

#include "outgame/MenuQuestions.h"
#include "ui/screens/UIBase.h"

void LeaderboardMain::OnEnter() { board->OnPreEnter(LeaderboardQuestion{}); }
