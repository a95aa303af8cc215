#pragma once

#include "events/rush/StarRushQuestions.h"
#include "ui/screens/Question.h"

class CountdownText;
namespace engine {
class Text;
}

// Invites to the star rush: what can be won, and how long it takes.
class StarRushNotiPopup : public Screen<StarRushNoticeQuestion> {
 public:
  Routine OnClickJoin();

 private:
  void OnOpen(const StarRushNoticeQuestion& question) override;

  bool isJoining_ = false;

  Ref<CountdownText> timeLeft;
  Ref<engine::Text> words;
  Ref<SceneObject> btnJoin;
  std::vector<Ref<engine::Text>> prizes;  // of the first places
  BOOST_DESCRIBE_CLASS(StarRushNotiPopup, (UIBase), (OnClickJoin), (), (timeLeft, words, btnJoin, prizes))
};
