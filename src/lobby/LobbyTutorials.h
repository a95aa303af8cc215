#pragma once

class LiveEvent;
class LobbyMain;

// Points at the first new thing in the lobby that the player has not been shown, if this visit has room for it. One
// that cannot be seen yet waits.
void ShowLobbyTutorial(LobbyMain& lobby);
// The same for one event. False if there is nothing to show now.
bool ShowGuide(LobbyMain& lobby, const LiveEvent& event);
