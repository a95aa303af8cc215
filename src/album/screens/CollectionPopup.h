/*
 * Declares the popup of a joined friend, whose answer is the list of rewards named in
 * FriendQuestion.
 */
#pragma once

#include "album/screens/AlbumQuestions.h"
#include "ui/screens/Question.h"

class CollectionAnimationHandler;
class FriendPresents;
namespace engine {
class Text;
}

class CollectionPopup : public Screen<FriendQuestion> {
 public:
  void OnClickClaim();

 private:
  void OnOpen(const FriendQuestion& question) override;

  /* The friend's key, not its place; set on opening and used again by the claim. */
  int key_ = 0;
  Ref<engine::Text> collectionName, collectionProfile;
  Ref<CollectionAnimationHandler> character;
  Ref<FriendPresents> presents;
  Ref<SceneObject> btnClaim, rewardCurtain;
  BOOST_DESCRIBE_CLASS(CollectionPopup, (UIBase), (OnClickClaim), (),
                       (collectionName, collectionProfile, character, presents, btnClaim, rewardCurtain))
};
