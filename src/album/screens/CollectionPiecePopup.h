/*
 * Declares the popup about a friend's pieces. It keeps the friend's place rather than a reference,
 * so each redraw reads the album afresh.
 */
#pragma once

#include "album/screens/AlbumQuestions.h"
#include "ui/screens/Question.h"

class FriendPresents;
namespace engine {
class Image;
class Text;
}  // namespace engine

class CollectionPiecePopup : public Screen<FriendPiecesQuestion> {
 public:
  // The friend's, in the album.
  int Place() const { return place_; }

 private:
  void OnOpen(const FriendPiecesQuestion& question) override;
  void ShowProgress();
  void GoOnWithGuide();
  void EndGuide();
  Routine CoOldUserReward();

  // Must be set before ShowProgress, which looks the friend up by it.
  int place_ = 0;
  Ref<engine::Image> pieceIcon, progressBar;
  Ref<SceneObject> progressArea, oldUserReward;
  Ref<engine::Text> collectionName, progressText;
  Ref<FriendPresents> presents;
  BOOST_DESCRIBE_CLASS(CollectionPiecePopup, (UIBase), (), (),
                       (pieceIcon, progressBar, progressArea, oldUserReward, collectionName, progressText, presents))
};
