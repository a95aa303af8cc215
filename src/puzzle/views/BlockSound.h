#pragma once

#include "puzzle/level/BoardEnums.h"

// The sounds of the board, by what makes them. Most kinds have one; a further index is another moment of the same kind.
// A kind without that sound plays nothing and says so in the log.
namespace BlockSound {

void Play(BlockType kind, int index);
void Play(BlockItem kind, int index);
void Play(BlockSinker kind, int index);
void Play(BlockBlocker kind, int index);
void Play(LayerType kind, int index);

}  // namespace BlockSound
