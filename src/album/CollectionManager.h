#pragma once

#include <boost/describe.hpp>
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "foundation/Singleton.h"
#include "wallet/Goods.h"
#include "wallet/Items.h"

// A friend of the heroine's, who joins once all pieces are found. In the album they stand in the order in which they
// came; their keys never change.
struct Collection {
  int key = 0;
  std::string name;
  int currentPieceCount = 0;
  int maxPieceCount = 0;
  int unlockOrder = 0;  // from 1; 999 for those still to come, but 0 for the one who comes first
  int openLevel = -1;   // how far the player had come then
  bool isOpened = false;
  bool isCollectionRewarded = false;  // was celebrated
  bool isItemRewarded = false;        // gave the presents

  bool IsObtainable() const { return isOpened && currentPieceCount < maxPieceCount; }
  bool IsComplete() const { return isOpened && currentPieceCount >= maxPieceCount; }
  std::string PieceId() const { return Item::PieceOf + std::to_string(key); }
  // Of the pieces: "12/30", and 0.4.
  std::string Progress() const { return std::to_string(currentPieceCount) + "/" + std::to_string(maxPieceCount); }
  float Share() const { return static_cast<float>(currentPieceCount) / static_cast<float>(maxPieceCount); }
};
BOOST_DESCRIBE_STRUCT(Collection, (),
                      (key, name, currentPieceCount, maxPieceCount, unlockOrder, openLevel, isOpened,
                       isCollectionRewarded, isItemRewarded))

// Who can come, and when.
struct CollectionInfo {
  struct Entry {
    std::string collectionName;
    int openLevel = 0;  // levels won when one more friend comes
    int maxPieceCount = 0;
  };
  std::vector<Entry> collections;  // by key
  int oldUserLevel = 0;            // whoever was this far when the album came gets a gift
  // A row for each number of friends who lack pieces: how often each of them finds one, the first who came first.
  std::vector<std::vector<int>> probability;
};
BOOST_DESCRIBE_STRUCT(CollectionInfo::Entry, (), (collectionName, openLevel, maxPieceCount))
BOOST_DESCRIBE_STRUCT(CollectionInfo, (), (collections, oldUserLevel, probability))

// The album of friends. It opens with the first of them; pieces come with levels and presents. An index is a place in
// the album.
class CollectionManager : public Singleton<CollectionManager> {
 public:
  // From now on won levels find pieces.
  static void Start();

  const CollectionInfo& GetInfo();
  // An album before the first friend.
  std::vector<Collection> NobodyYet();
  const std::vector<Collection>& CollectionList() { return List(); }
  const Collection& At(int collectionIdx) { return List().at(static_cast<std::size_t>(collectionIdx)); }
  int GetCollectionIndexByKey(int collectionKey);  // 0 when there is none

  // ---- who comes ----

  // Still closed: no piece can be found.
  bool NeedTutorial();
  static void FinishTutorial();
  static bool IsTutorialComplete();
  bool IsOldUser();
  // Lets everybody in for whom the player has come far enough.
  void CheckUnlockedCollection();
  // The next one, or nothing when nobody is due.
  std::optional<int> UnlockNewCollection();

  // ---- pieces ----

  int GetObtainableCollectionCount();
  // Who finds the next piece, or nothing while nobody lacks one.
  std::optional<int> SelectedCollectionIndex();
  void AddCollectionPiece(int collectionIdx, int addCount);
  // Who gained pieces with the last level and how many, until the lobby has shown it.
  std::optional<std::pair<int, int>> LobbyAnimationInfo;

  // ---- who is complete ----

  int GetNewCollectionCount();  // and not celebrated yet
  void GainCollectionReward(int collectionIdx);
  static Goods GetItemRewardList(int collectionKey);
  // The proof that the presents are due. It is given once.
  bool TakeItemReward(int collectionKey);
  void CheckBadges();

 private:
  std::vector<Collection>& List();
  void Save();

  std::optional<CollectionInfo> info_;
  std::vector<Collection> list_;
  std::optional<std::string> stored_;  // the text that the list was read from
};
