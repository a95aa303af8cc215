/*
 * Ties a popup to NewFriendQuestion, whose screen string is this class's name. All its work is
 * done on opening, and it gives no answer.
 */
#pragma once

#include "album/screens/AlbumQuestions.h"
#include "ui/screens/Question.h"

namespace engine {
class Image;
class Text;
}  // namespace engine

class CollectionOpenPopup : public Screen<NewFriendQuestion> {
 private:
  void OnOpen(const NewFriendQuestion& question) override;

  Ref<engine::Image> collection;
  Ref<engine::Text> collectionName, collectionDescription;
  BOOST_DESCRIBE_CLASS(CollectionOpenPopup, (UIBase), (), (), (collection, collectionName, collectionDescription))
};
