/*
 * Leaves the effect of an arriving reward to CoGive, whatever the number.
 */
#include "outgame/GNBNodeRewardTarget.h"

Routine GNBNodeRewardTarget::CoShowArriveEffect(int) { return CoGive(); }
