/*
 * Keeps the album as a list in memory that mirrors one JSON text in the player's record. Methods
 * reach the list through List, which reads the text again when it has changed, and those that
 * alter it call Save. Won levels open friends and bring pieces; full ones can then be celebrated
 * and give presents once, each with its own flag. A reference into the list holds only until the
 * record is replaced or the list is sorted.
 */
#include "album/CollectionManager.h"

#include <algorithm>

#include "engine/data/Preferences.h"
#include "engine/data/Resources.h"
#include "foundation/Guard.h"
#include "player/PathProgress.h"
#include "player/Root.h"
#include "session/LevelWon.h"
#include "ui/screens/BadgeManager.h"
#include "wallet/Items.h"

// Larger than any real place in the order, so that sorting puts those still to come behind those
// who came.
static constexpr int neverCame = 999;
static constexpr int levelsToFirstPiece = 50;

static const Data::UserRecord& User() { return Root::Data().userdata.record(); }
static int LevelsWon() { return PathProgress::LastClearLevelIndex() + 1; }

const CollectionInfo& CollectionManager::GetInfo() {
  if (!info_) {
    const auto table = engine::Resources::Load<engine::TextAsset>("GameDatas/collectionDatas");
    info_ = engine::FromJsonText<CollectionInfo>(table->text);
  }
  return *info_;
}

// ---- the list ----

std::vector<Collection> CollectionManager::NobodyYet() {
  // The key is the place in the table, so a new entry belongs at its end: one put in between would
  // shift the keys that saved albums already use.
  std::vector<Collection> list;
  for (const CollectionInfo::Entry& entry : GetInfo().collections)
    list.push_back({.key = static_cast<int>(list.size()),
                    .name = entry.collectionName,
                    .maxPieceCount = entry.maxPieceCount,
                    .unlockOrder = list.empty() ? 0 : neverCame});
  return list;
}

// Only the first of each key counts.
static std::vector<Collection> Read(const std::string& text) {
  std::vector<Collection> list;
  for (const Collection& collection : engine::FromJsonText<std::vector<Collection>>(text))
    if (std::ranges::find(list, collection.key, &Collection::key) == list.end()) list.push_back(collection);
  return list;
}

// The player's record may be replaced at any time, by what was kept elsewhere. A text that cannot be read stays as it
// is, and the album is empty.
std::vector<Collection>& CollectionManager::List() {
  const std::string& text = User().collectionInfo;
  // Before the first call stored_ holds nothing and differs from any text, even an empty one, so
  // the list is then read or made.
  if (stored_ == text) return list_;
  // Set before reading, so that a broken text is tried and logged once and not at each call.
  stored_ = text;
  list_.clear();
  try {
    list_ = text.find_first_not_of(" \n") == std::string::npos ? NobodyYet() : Read(text);
  } catch (...) {
    LogCaught(std::source_location::current());
  }
  return list_;
}

// Needs a list that List has brought up to date, since it writes list_ as it stands. Setting
// stored_ to the same text keeps the next List from reading it back and breaking references. After
// a broken text the list is empty, and the callers return or throw before they get here, which is
// why that text survives.
void CollectionManager::Save() {
  const std::string text = engine::ToJsonText(list_);
  stored_ = text;
  Root::Data().userdata.Change()->collectionInfo = text;
}

int CollectionManager::GetCollectionIndexByKey(int collectionKey) {
  const auto found = std::ranges::find(List(), collectionKey, &Collection::key);
  // 0 is also the index of the first friend, so a caller cannot tell a missing key from that one.
  return found == list_.end() ? 0 : static_cast<int>(found - list_.begin());
}

// ---- who comes ----

bool CollectionManager::NeedTutorial() { return LevelsWon() < levelsToFirstPiece; }
void CollectionManager::FinishTutorial() { Root::Data().userdata.Change()->collectionTutorialComplete = true; }
bool CollectionManager::IsTutorialComplete() { return User().collectionTutorialComplete; }

bool CollectionManager::IsOldUser() {
  // The preference holds an index from 0, hence the 1 added; when it is missing, -1 gives 0
  // levels.
  return engine::Preferences::GetInt("CollectionUpdateLevel", -1) + 1 >= GetInfo().oldUserLevel;
}

void CollectionManager::CheckUnlockedCollection() {
  // Ends because each round opens one more friend, until nobody is due or nobody is waiting.
  while (UnlockNewCollection()) {
  }
}

// The first of the table comes first, the others as chance will have it.
std::optional<int> CollectionManager::UnlockNewCollection() {
  std::vector<Collection>& list = List();
  const int reached = LevelsWon();
  // The table's levels say how many friends are due, not which. With levels 50, 80 and 120 and 85
  // levels won two are due; if one has come, one more opens.
  const auto due =
      std::ranges::count_if(GetInfo().collections, [&](const auto& entry) { return reached >= entry.openLevel; });
  std::vector<Collection*> waiting;
  for (Collection& collection : list)
    if (!collection.isOpened) waiting.push_back(&collection);
  const auto opened = static_cast<int>(list.size() - waiting.size());
  if (waiting.empty() || opened >= due) return std::nullopt;

  // Only the first of the table carries order 0, and it loses it here by becoming 1, so later
  // calls draw by chance.
  Collection& next =
      waiting.front()->unlockOrder == 0
          ? *waiting.front()
          : *waiting[static_cast<std::size_t>(World::Current().random.Range(0, static_cast<int>(waiting.size())))];
  next.isOpened = true;
  next.unlockOrder = opened + 1;
  next.openLevel = reached;
  // Kept before the sort, which moves the elements and leaves next referring to whoever then
  // stands in its place.
  const int key = next.key;
  std::ranges::stable_sort(list, {}, &Collection::unlockOrder);
  Save();
  return GetCollectionIndexByKey(key);
}

// ---- pieces ----

int CollectionManager::GetObtainableCollectionCount() {
  return NeedTutorial() ? 0 : static_cast<int>(std::ranges::count_if(List(), &Collection::IsObtainable));
}

std::optional<int> CollectionManager::SelectedCollectionIndex() {
  if (GetObtainableCollectionCount() == 0) return std::nullopt;
  const std::vector<Collection>& list = List();
  std::vector<int> places;
  for (std::size_t i = 0; i < list.size(); ++i)
    if (list[i].IsObtainable()) places.push_back(static_cast<int>(i));
  // One row for each number of candidates: three who lack pieces use row 2. The check above
  // ensures at least one, and a table with too few rows or weights throws.
  const std::vector<int>& weights = GetInfo().probability.at(places.size() - 1);
  int sum = 0;
  for (std::size_t i = 0; i < places.size(); ++i) sum += weights.at(i);
  // Each weight is taken off the draw until it falls below zero. With weights 70 and 30, a draw of
  // 75 leaves 5 after the first and -25 after the second, so the second is chosen.
  int drawn = World::Current().random.Range(0, sum);
  for (std::size_t i = 0; i < places.size(); ++i)
    if ((drawn -= weights[i]) < 0) return places[i];
  return places.front();
}

void CollectionManager::AddCollectionPiece(int collectionIdx, int addCount) {
  Collection& collection = List().at(static_cast<std::size_t>(collectionIdx));
  // What goes beyond the maximum is lost: 28 of 30 and 6 more make 30.
  collection.currentPieceCount = std::min(collection.currentPieceCount + addCount, collection.maxPieceCount);
  Save();
  CheckBadges();
}

// New stars bring pieces of somebody who lacks some.
static void FindPieces(LevelWon& won) {
  constexpr int usual = 6, ofHardLevel = 12;
  CollectionManager& album = CollectionManager::Instance();
  // A level won again without a better result brings no pieces.
  if (won.NewStars() == 0) return;
  const std::optional<int> index = album.SelectedCollectionIndex();
  if (!index) return;
  const int count = won.isLeague || Root::Data().currentLevel.isHardLevel ? ofHardLevel : usual;
  album.AddCollectionPiece(*index, count);
  // Both entries refer to the same find: the lobby gets the place in the album, the won level the
  // piece's item id.
  album.LobbyAnimationInfo = {*index, count};
  won.finds.push_back({album.At(*index).PieceId(), count});
}

void CollectionManager::Start() { OnLevelWon().Add(FindPieces); }

// ---- who is complete ----

int CollectionManager::GetNewCollectionCount() {
  return static_cast<int>(std::ranges::count_if(List(), [](const Collection& collection) {
    return collection.IsComplete() && !collection.isCollectionRewarded;
  }));
}

void CollectionManager::GainCollectionReward(int collectionIdx) {
  List().at(static_cast<std::size_t>(collectionIdx)).isCollectionRewarded = true;
  Save();
}

Goods CollectionManager::GetItemRewardList(int collectionKey) {
  switch (collectionKey) {
    case 0: return {{Item::Hammer, 5}, {Item::Cube, 5}, {Item::Bomb, 5}};
    case 1: return {{Item::Coins, 500}, {Item::Rocket, 9}};
    case 2: return {{Item::Barrel, 4}, {Item::Windmill, 4}};
    case 3: return {{Item::Barrel, 4}, {Item::Cube, 7}};
    case 4: return {{Item::Windmill, 5}, {Item::Barrel, 3}, {Item::CarrotCar, 3}};
    // A key without presents gives an empty list, while TakeItemReward can still succeed for it.
    default: return {};
  }
}

bool CollectionManager::TakeItemReward(int collectionKey) {
  const auto found = std::ranges::find(List(), collectionKey, &Collection::key);
  if (found == list_.end() || !found->IsComplete() || found->isItemRewarded) return false;
  // Marked and saved before the caller hands anything out, so a second call returns false. The
  // goods themselves are not given here.
  found->isItemRewarded = true;
  Save();
  CheckBadges();
  return true;
}

void CollectionManager::CheckBadges() {
  const std::vector<Collection>& list = List();
  // Sets every dot, off as well as on, so that one goes out once its presents are taken. The paths
  // use the place in the album, not the key.
  for (std::size_t i = 0; i < list.size(); ++i)
    BadgeManager::Instance().ShowDot("collection/rewardable/" + std::to_string(i),
                                     !NeedTutorial() && list[i].IsComplete() && !list[i].isItemRewarded);
}
