#pragma once

#include "events/chest/CorletChestProgress.h"

// What those who count hear of the chest. Its weeks begin on Mondays; the first was that of 4 September 2023.
int GetChestSeasonNumber();

void SendCustomJoinLog(const CorletChestProgress& progress);
void SendCustomCollectLog(const CorletChestProgress& progress, int stars);
void SendCustomResultLog(const CorletChestProgress& progress);
