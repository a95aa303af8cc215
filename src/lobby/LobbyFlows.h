#pragma once

class LobbyEnterFlowManager;
class LobbyMain;

// Fills the chain of what greets the player. `chainsBefore` counts those that were begun in this run of the program.
void AddLobbyFlows(LobbyEnterFlowManager& manager, LobbyMain& lobby, int chainsBefore);
