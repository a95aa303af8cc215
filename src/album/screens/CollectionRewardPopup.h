/*
 * Declares the popup that celebrates a friend. It keeps no state and has no click methods, as
 * everything happens on opening.
 */
#pragma once

#include "album/screens/AlbumQuestions.h"
#include "ui/screens/Question.h"

class CollectionAnimationHandler;
namespace engine {
class Text;
}

class CollectionRewardPopup : public Screen<FriendJoinsQuestion> {
 private:
  void OnOpen(const FriendJoinsQuestion& question) override;

  Ref<CollectionAnimationHandler> character;
  Ref<engine::Text> collectionName;
  BOOST_DESCRIBE_CLASS(CollectionRewardPopup, (UIBase), (), (), (character, collectionName))
};
