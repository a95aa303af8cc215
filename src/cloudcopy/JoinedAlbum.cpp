/*
 * Joins the friends' albums of two devices into one text. Both sides are parsed, a friend of ours
 * is matched by key with theirs and with the last agreement, and then the opened friends are put
 * in order and numbered afresh. A text that raises a JsonError counts as an empty album.
 */
#include "cloudcopy/JoinedAlbum.h"

#include <algorithm>

#include "album/CollectionManager.h"
#include "engine/data/Json.h"

using Album = std::vector<Collection>;

static Album Read(const std::string& text) try {
  return text.empty() ? Album() : engine::FromJsonText<Album>(text, {.skipBad = true});
} catch (const engine::JsonError&) {
  return {};
}

static const Collection* Find(const Album& album, int key) {
  const auto found = std::ranges::find(album, key, &Collection::key);
  return found == album.end() ? nullptr : &*found;
}

static int JoinPieces(const Collection& theirs, const Collection& ours, const Collection* agreed, bool haveMet) {
  const int there = std::clamp(theirs.currentPieceCount, 0, ours.maxPieceCount), here = ours.currentPieceCount;
  if (!haveMet) return std::max(there, here);
  // Pieces found since the agreement add up: agreed 4, theirs 6 and ours 5 give 7, or
  // maxPieceCount if that is less.
  return std::clamp(there + here - (agreed ? agreed->currentPieceCount : 0), 0, ours.maxPieceCount);
}

static Collection JoinFriend(Collection ours, const Collection& theirs, const Collection* agreed, bool haveMet) {
  ours.currentPieceCount = JoinPieces(theirs, ours, agreed, haveMet);
  ours.isCollectionRewarded |= theirs.isCollectionRewarded;
  ours.isItemRewarded |= theirs.isItemRewarded;
  if (theirs.isOpened && (!ours.isOpened || theirs.unlockOrder < ours.unlockOrder)) {
    ours.isOpened = true;
    ours.unlockOrder = theirs.unlockOrder;
    ours.openLevel = theirs.openLevel;
  }
  return ours;
}

// Whoever came on both devices stands where the first of them had him. Friends that this game does not know stay away.
std::string JoinAlbums(const std::string& theirText, const std::string& ourText,
                       const std::optional<std::string>& agreedText) {
  // Equal texts still need joining when the agreement differs: agreed 2 and both at 3 means one
  // new piece on either side, which makes 4.
  if (theirText.empty() || (theirText == ourText && theirText == agreedText.value_or(ourText))) return ourText;
  const Album theirs = Read(theirText), agreed = Read(agreedText.value_or(""));
  Album joined = ourText.empty() ? CollectionManager::Instance().NobodyYet() : Read(ourText);
  for (Collection& ours : joined)
    if (const Collection* same = Find(theirs, ours.key))
      ours = JoinFriend(ours, *same, Find(agreed, ours.key), agreedText.has_value());
  // Opened friends come first because false sorts before true. Equal orders keep their place in
  // the album, and the numbering below then runs 1, 2, 3 without gaps.
  std::ranges::stable_sort(joined, {}, [](const Collection& one) { return std::pair(!one.isOpened, one.unlockOrder); });
  int place = 0;
  for (Collection& one : joined)
    if (one.isOpened) one.unlockOrder = ++place;
  return engine::ToJsonText(joined);
}
