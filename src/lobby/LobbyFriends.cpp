/*
 * Keeps for each key whether that friend stands on the path or still peeps from its bush. Started
 * takes this from the album and from what Preferences remember as seen; LetIn later brings out
 * whoever is complete but not yet seen. Cheer and the idle loop let only those act who are here.
 * All lists share the key as their index, so they must be equally long and in the same order.
 */
#include "lobby/LobbyFriends.h"

#include "album/CollectionManager.h"
#include "album/screens/CollectionAnimationHandler.h"
#include "engine/core/Lull.h"
#include "engine/data/Preferences.h"
#include "engine/draw/Image.h"
#include "engine/ui/Animator.h"
#include "foundation/ZDSoundHelper.h"

using engine::Preferences;

static bool HasCome(int key) {
  CollectionManager& album = CollectionManager::Instance();
  // The empty album is ruled out first, since the lookup needs an entry to find.
  return key == 0 || (!album.CollectionList().empty() && album.At(album.GetCollectionIndexByKey(key)).IsComplete());
}

// Who came with the last level is still behind the bush, and comes before the player's eyes.
static std::string SeenKey(int key) { return "FriendOnPath_" + std::to_string(key); }

void LobbyFriends::Started() {
  for (int key = 0; key < std::ssize(friends); ++key) {
    const auto place = static_cast<std::size_t>(key);
    friends[place]->Show(key);
    isHere_.push_back(key == 0 || (HasCome(key) && Preferences::Has(SeenKey(key))));
    places[place]->Play(isHere_[place] ? "here" : "peep", World::Current().random.Range(0.0f, 1.0f));
  }
  CoActNowAndThen();
}

void LobbyFriends::Dress(const std::string& bush) {
  for (const Ref<engine::Image>& one : bushes) one->SetSprite(bush);
}

void LobbyFriends::LetIn() {
  for (int key = 0; key < std::ssize(isHere_); ++key)
    if (!isHere_[static_cast<std::size_t>(key)] && HasCome(key)) CoCome(key);
}

Routine LobbyFriends::CoCome(int key) {
  const auto place = static_cast<std::size_t>(key);
  // Both marks are set before the first wait: another LetIn meanwhile does not start the entrance
  // again, and whoever leaves halfway finds the friend here next time.
  isHere_[place] = true;
  Preferences::SetInt(SeenKey(key), 1);
  ZDSoundHelper::Play("collection_appear");
  co_await Seconds(places[place]->Play("come"));
  places[place]->Play("here");
  friends[place]->OnClickCollection();
}

void LobbyFriends::OnTouch(int key) { CoDuck(key); }

Routine LobbyFriends::CoDuck(int key) {
  const Ref<engine::Animator> place = places.at(static_cast<std::size_t>(key));
  if (place->Current() == "duck") co_return;
  co_await Seconds(place->Play("duck"));
  // LetIn may have started the entrance during the wait, and "peep" would break it off.
  if (place->Current() == "duck") place->Play("peep");
}

Routine LobbyFriends::Cheer() {
  for (std::size_t i = 0; i < friends.size(); ++i) {
    if (!isHere_[i]) continue;
    friends[i]->OnClickCollection();
    co_await Seconds(0.15f);
  }
}

// As long as somebody is there to see it.
Routine LobbyFriends::CoActNowAndThen() {
  constexpr float patience = 10;
  for (;;) {
    co_await Seconds(World::Current().random.Range(5.0f, 9.0f));
    // The loop goes on while nobody touches anything, and acts again after the next pause once
    // somebody does.
    if (engine::Lull::Current().Seconds() > patience) continue;
    const auto one = static_cast<std::size_t>(World::Current().random.Range(0, static_cast<int>(friends.size())));
    // A draw that hits someone still behind the bush passes without an act.
    if (isHere_[one]) friends[one]->OnClickCollection();
  }
}
