#pragma once

#include "foundation/Host.h"

class IngameMain;
class SameHeuristicAgent;

// The play screen has one automatic player or none. A new one takes the place of another, and of whoever let that play.
Ref<SameHeuristicAgent> PutAgentOn(IngameMain& screen);
void RemoveAgentFrom(IngameMain& screen);
