#pragma once

class LobbyEnterFlowManager;
class LobbyMain;

// Fills the chain of what greets the player. `chainsBefore` counts those with which he has come home in this run of the
// program; he may also just have looked at another page.
void AddLobbyFlows(LobbyEnterFlowManager& manager, LobbyMain& lobby, int chainsBefore, bool comesHome);
