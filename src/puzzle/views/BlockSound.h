#pragma once

#include <string_view>

#include "puzzle/level/BoardEnums.h"

// The sounds of the board, by what makes them. Most kinds have one; a further index is another moment of the same kind.
namespace BlockSound {

// The clip, empty for a silent moment. A moment that the kind does not have is one too, and the log says so.
std::string_view NameOf(BlockType kind, int index);
std::string_view NameOf(BlockItem kind, int index);
std::string_view NameOf(BlockSinker kind, int index);
std::string_view NameOf(BlockBlocker kind, int index);
std::string_view NameOf(LayerType kind, int index);

void Play(std::string_view clip);
void Play(auto kind, int index) { Play(NameOf(kind, index)); }

}  // namespace BlockSound
