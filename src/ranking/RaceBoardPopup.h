#pragma once

#include "ranking/Race.h"
#include "ranking/RaceBoardQuestion.h"
#include "ranking/RankedRow.h"
#include "ui/screens/Question.h"

class Bubble;
class CountdownText;
class RankedList;
namespace engine {
class Image;
class Text;
}  // namespace engine

// How a race stands: who is where, what the first places bring, how long it takes. At the end it hands out the prize.
class RaceBoardPopup : public Screen<RaceBoardQuestion> {
 public:
  // Takes the prize of a race that is over, and goes.
  Routine OnClickContinue();
  void OnBackButton(bool& offPrevUI) override;

 private:
  void CreateImpl() override;
  void OnOpen(const RaceBoardQuestion& question) override;
  Routine CoJoin();
  Routine CoFollow();
  void Show();
  void ShowLumi();
  std::optional<RankedEntry> EntryAt(int index) const;

  Race* race_ = nullptr;
  std::string shown_;       // the season whose table stands there
  bool isOutside_ = false;  // the race runs without the player
  bool hasFailed_ = false;  // to join
  bool isTaking_ = false;

  Ref<RankedList> racers;
  Ref<Bubble> bubble;
  Ref<CountdownText> timeLeft;
  Ref<SceneObject> spinner, lumi, running, cheer, consolation, btnContinue;
  Ref<engine::Image> lumiPicture;
  Ref<engine::Text> words, action, lumiWords;
  BOOST_DESCRIBE_CLASS(RaceBoardPopup, (UIBase), (OnClickContinue), (),
                       (racers, bubble, timeLeft, spinner, lumi, lumiPicture, lumiWords, running, cheer, consolation,
                        btnContinue, words, action))
};
