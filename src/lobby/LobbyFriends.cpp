#include "lobby/LobbyFriends.h"

#include "rewards/screens/CollectionAnimationHandler.h"

void LobbyFriends::Started() {
  for (std::size_t key = 0; key < friends.size(); ++key) friends[key]->Show(static_cast<int>(key));
  CoActNowAndThen();
}

Routine LobbyFriends::Cheer() {
  for (const Ref<CollectionAnimationHandler>& one : friends) {
    one->OnClickCollection();
    co_await Seconds(0.15f);
  }
}

Routine LobbyFriends::CoActNowAndThen() {
  for (;;) {
    co_await Seconds(World::Current().random.Range(5.0f, 9.0f));
    friends.at(static_cast<std::size_t>(World::Current().random.Range(0, std::ssize(friends))))->OnClickCollection();
  }
}
