/*
 * Both methods take the points straight from the record that KindOf finds.
 */
#include "puzzle/views/BlockScore.h"

#include "puzzle/views/BlockKinds.h"

int BlockScore::GetScore(const BlockInfo& info) { return KindOf(info).points; }
int BlockScore::GetLayerScore(const LayerInfo& info) { return KindOf(info).points; }
