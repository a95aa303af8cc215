/*
 * Each NameOf looks up the record of a kind through KindOf and takes one clip name from its list
 * of sounds. Play hands a name on to the sound helper unless it is empty.
 */
#include "puzzle/views/BlockSound.h"

#include "foundation/Guard.h"
#include "foundation/ZDSoundHelper.h"
#include "puzzle/views/BlockKinds.h"

namespace {

// A negative index turns into a huge size_t, so at() throws for it just as for one past the end.
std::string_view NameAt(const std::vector<std::string_view>& sounds, int index) try {
  return sounds.at(static_cast<std::size_t>(index));
}
FAILS_WITH({})

}  // namespace

// This looks up detail 0, so items, sinkers and blockers have overloads that pass their own
// detail.
std::string_view BlockSound::NameOf(BlockType kind, int index) { return NameAt(KindOf(+kind, 0).sounds, index); }
std::string_view BlockSound::NameOf(BlockItem kind, int index) {
  return NameAt(KindOf(+BlockType::ITEM, +kind).sounds, index);
}
std::string_view BlockSound::NameOf(BlockSinker kind, int index) {
  return NameAt(KindOf(+BlockType::SINKER, +kind).sounds, index);
}
std::string_view BlockSound::NameOf(BlockBlocker kind, int index) {
  return NameAt(KindOf(+BlockType::BLOCKER, +kind).sounds, index);
}
std::string_view BlockSound::NameOf(LayerType kind, int index) {
  return NameAt(KindOf(LayerInfo(+kind, 0, 0)).sounds, index);
}

void BlockSound::Play(std::string_view clip) {
  if (!clip.empty()) ZDSoundHelper::Play(clip);
}
