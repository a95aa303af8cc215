#pragma once

#include "outgame/OutgamePageBase.h"

class CollectionItemHandler;
namespace engine {
class Text;
}

// The album of friends. Those who joined stand above, the others below, and last the one who is still to come.
class CollectionMain : public OutgamePageBase {
 public:
  void OnEnter() override;
  void SetCollectionItems();

  void OnClickFriend(int collectionKey);
  void OnClickInfomation();
  void OnClickComingSoon();

 private:
  Routine CoOpenFriend(int place);

  std::vector<Ref<CollectionItemHandler>> collectionItems;  // by key
  Ref<SceneObject> joined, joinedTitle, willbejoined, comingsoon;
  Ref<engine::Text> collectionCount;
  BOOST_DESCRIBE_CLASS(CollectionMain, (OutgamePageBase), (OnClickFriend, OnClickInfomation, OnClickComingSoon), (),
                       (collectionItems, joined, joinedTitle, willbejoined, comingsoon, collectionCount))
};
