#pragma once

class LobbyMain;

// Points at the first new thing in the lobby that the player has not been shown. One that cannot be seen yet waits.
void ShowLobbyTutorial(LobbyMain& lobby);
