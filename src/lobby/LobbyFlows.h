#pragma once

#include <set>
#include <string>

class LobbyEnterFlowManager;
class LobbyMain;

// Since the player has come home. What is his always greets him: presents, purchases, letters. Of all that wants
// something of him, such as an offer, a new event or a guide's hand, he meets one thing, and the others wait for later
// visits.
struct Visit {
  bool hasInvited = false;
  bool hasPaid = false;           // the calendar's present
  bool isWaitingForCopy = false;  // his game may come from the cloud, as if nobody were greeted
  std::set<std::string> greeted;  // by which events, since the lobby came into view
  static Visit& Current();
};

// Fills the chain of what greets the player. `chainsBefore` counts those with which he has come home in this run of the
// program; he may also just have looked at another page.
void AddLobbyFlows(LobbyEnterFlowManager& manager, LobbyMain& lobby, int chainsBefore, bool comesHome);
