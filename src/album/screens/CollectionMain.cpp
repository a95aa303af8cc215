/*
 * Runs the album page. Entering it may check for unlocked friends and then lays out the cards; a
 * touch on a card opens the popup that fits the friend's state, or a message if the friend is
 * locked. When the popup closes the cards are laid out again, because its state may have changed,
 * and presents it paid are flown home last.
 */
#include "album/screens/CollectionMain.h"

#include <fmt/format.h>

#include "album/CollectionManager.h"
#include "album/screens/AlbumQuestions.h"
#include "album/screens/CollectionItemHandler.h"
#include "album/screens/CollectionTutorial.h"
#include "engine/draw/Text.h"
#include "outgame/OutgameMain.h"
#include "player/PathProgress.h"
#include "ui/widgets/MessageSystem.h"

// Whoever is still to be led here meets nobody before.
void CollectionMain::OnEnter() {
  CollectionManager& album = CollectionManager::Instance();
  CollectionTutorial& guide = CollectionTutorial::Instance();
  // This comes before the cards are filled, so whatever it changes at once is already on them.
  if (guide.IsRunning || !album.NeedTutorial()) album.CheckUnlockedCollection();
  SetCollectionItems();
  // The guide points at the card of key 0, so the list of cards must not be empty here.
  if (guide.IsRunning) CollectionTutorial::ShowCollectionSceneTutorial(&collectionItems.front()->Object());
}

void CollectionMain::SetCollectionItems() {
  int complete = 0;
  for (const Collection& collection : CollectionManager::Instance().CollectionList()) {
    // Cards are found by key, not by place in the list; a key without a card throws.
    const Ref<CollectionItemHandler> card = collectionItems.at(static_cast<std::size_t>(collection.key));
    card->Object().SetParent(collection.IsComplete() ? joined : willbejoined, SceneObject::Keep::Local);
    // Each card goes to the end of its group in turn, so both groups follow the order of the album
    // however they stood before.
    card->Object().SetAsLastSibling();
    card->SetCollectionInfo(collection);
    complete += collection.IsComplete();
  }
  // Must follow the loop, since every card was put last there.
  comingsoon->SetAsLastSibling();
  joined->SetActive(complete > 0);
  joinedTitle->SetActive(complete > 0);
  collectionCount->SetText(fmt::format("{}/{}", complete, CollectionManager::Instance().GetInfo().collections.size()));
}

// The album's place of a locked card names the level, whoever will come then.
static std::string WhenFriendsCome(int place) {
  const auto& friends = CollectionManager::Instance().GetInfo().collections;
  const int first = friends.at(0).openLevel;
  // With a first level of 20 and a player at 12, a card that opens at 50 still speaks of level 20;
  // from 20 on it names level 50.
  return PathProgress::LastLevel() >= first
             ? fmt::format("It will open at level {}", friends.at(static_cast<std::size_t>(place)).openLevel)
             : fmt::format("Pass level {}\nto meet Lumi's Friends!", first);
}

void CollectionMain::OnClickFriend(int collectionKey) {
  const int place = CollectionManager::Instance().GetCollectionIndexByKey(collectionKey);
  if (CollectionManager::Instance().At(place).isOpened)
    CoOpenFriend(place);
  else
    MessageSystem::Instance()->ShowMessage(WhenFriendsCome(place));
}

// First a complete friend is celebrated; at the next touch it gives its presents.
Routine CollectionMain::CoOpenFriend(int place) {
  const Collection collection = CollectionManager::Instance().At(place);
  std::vector<RewardAnimationData> presents;
  if (!collection.IsComplete())
    co_await Asked(FriendPiecesQuestion{.place = place});
  else if (!collection.isCollectionRewarded)
    co_await Asked(FriendJoinsQuestion{.place = place});
  else
    presents = co_await Asked(FriendQuestion{.place = place});
  SetCollectionItems();
  if (const Ref<OutgameMain> shell = OutgameMain::Current()) shell->SetCollectionNewBadge();
  // Only a friend who was already celebrated fills this list, so the other two popups leave
  // nothing to fly.
  if (!presents.empty()) Ask(RewardAnimationQuestion{.rewards = std::move(presents)});
}

void CollectionMain::OnClickInfomation() {
  struct InfoQuestion {
    const char* screen = "CollectionInfoPopup";
  };
  Ask(InfoQuestion{});
}

void CollectionMain::OnClickComingSoon() { MessageSystem::Instance()->ShowMessage("Who's gonna be next?"); }
