#pragma once

#include "events/treasure/TreasureHuntQuestion.h"
#include "ui/screens/Question.h"

namespace engine {
class Animator;
class Image;
class Particles;
class Text;
}  // namespace engine

// The treasure map. What was found since the last look unfolds piece by piece, and the boxes that come to light are
// opened. The big one waits until the map is whole.
class FindingTreasurePopup : public Screen<TreasureHuntQuestion> {
 public:
  void OnPreExit() override;
  void OnBackButton(bool&) override;

  Routine OnClosePopup();
  Routine OnClickOpen();

 private:
  void OnOpen(const TreasureHuntQuestion& question) override;
  Routine CoSetPieceUI();
  // While pieces unfold and boxes open, nothing can be pressed.
  void SetBusy(bool isBusy);
  bool IsComplete() const;
  bool CanOpenBigBox() const;
  const Ref<engine::Animator>& BoxOn(int piece) const;
  void SetTreasureBox(int piece, bool isRewarded);
  void SetSubTitle(std::size_t index);
  void RefreshRewardProgress(bool isAnimated);
  Routine CoGetPieceAnimation(std::vector<int> found);
  Routine CoShowRewardPopup(int piece);

  int shown_ = 0;  // pieces that are seen by now
  bool isBusy_ = false, hasUnfolded_ = false;

  std::vector<Ref<SceneObject>> onPieces, subtitles;
  std::vector<Ref<engine::Particles>> onPiecesParticle;
  Ref<engine::Particles> stars;
  Ref<engine::Animator> treasureSmallBox1, treasureBigBox, treasureSmallBox2, completeMap;
  Ref<engine::Animator> progressTreasureBox;  // at the end of the bar
  Ref<engine::Image> progress;
  Ref<engine::Text> progressText;
  Ref<SceneObject> btnContinue, btnOpen, cross, bottomButtonNode;
  BOOST_DESCRIBE_CLASS(FindingTreasurePopup, (UIBase), (OnClosePopup, OnClickOpen), (),
                       (onPieces, subtitles, onPiecesParticle, stars, treasureSmallBox1, treasureBigBox,
                        treasureSmallBox2, completeMap, progressTreasureBox, progress, progressText, btnContinue,
                        btnOpen, cross, bottomButtonNode))
};
