#include "puzzle/views/MarvaneHandler.h"

#include "engine/draw/Image.h"
#include "foundation/Guard.h"
#include "puzzle/views/BlockSound.h"

namespace {

// The pieces of the blanket, by what joins a quadrant at its corner. The right quadrants mirror the left ones; the
// upper ones mirror the lower ones where the pattern allows it, and have pieces of their own elsewhere.
struct Piece {
  const char* name;
  bool isUpsideDown = false;
};
struct Pieces {
  Piece inside, innerCorner, sideEdge, levelEdge, outerCorner;
};
constexpr Pieces upper{{"Marvane_2", true}, {"Marvane_1"}, {"Marvane_4", true}, {"Marvane_7"}, {"Marvane_5"}};
constexpr Pieces lower{{"Marvane_2"}, {"Marvane_0"}, {"Marvane_4"}, {"Marvane_6"}, {"Marvane_3"}};

void Show(engine::Image& quadrant, const Pieces& pieces, bool isRight, bool above, bool beside, bool across) {
  const Piece& piece = above && beside ? (across ? pieces.inside : pieces.innerCorner)
                       : above         ? pieces.sideEdge
                       : beside        ? pieces.levelEdge
                                       : pieces.outerCorner;
  quadrant.SetSprite(piece.name);
  quadrant.Object().SetScale({isRight ? -1.0f : 1.0f, piece.isUpsideDown ? -1.0f : 1.0f, 1});
}

}  // namespace

void MarvaneHandler::SetData(const BlockInfo& info, bool) {
  dolly->SetActive(info.blockLife != 0);
  if (info.blockLife == 0) BlockSound::Play(BlockBlocker::MARVANE, 0);
}

void MarvaneHandler::SetMarvaneImage(const MarvaneInfo& info) try {
  Show(*lu, upper, false, info.u, info.l, info.lu);
  Show(*ru, upper, true, info.u, info.r, info.ru);
  Show(*ld, lower, false, info.d, info.l, info.ld);
  Show(*rd, lower, true, info.d, info.r, info.rd);
}
FAILS_WITH()
