#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "rewards/Claims.h"
#include "ui/screens/Question.h"

namespace engine {
class Animator;
class Text;
}  // namespace engine

// A letter from the studio: words, goods, or both. Whoever takes the goods waits for them here, or closes the letter.
struct LetterQuestion {
  // The taking, which may still go on. Nothing: the goods were left where they are.
  using Answer = std::shared_ptr<Task<::Answer>>;
  const char* screen = "LetterPopup";
  std::string title, words;
  Goods goods;
  std::function<Task<::Answer>()> take;
};

class LetterPopup : public Screen<LetterQuestion> {
 public:
  void OnBackButton(bool& offPrevUI) override;
  void OnPostExit() override;

  Routine OnClickOk();
  void OnClickLater() { Close(std::exchange(taking_, {})); }

 private:
  void OnOpen(const LetterQuestion& letter) override;
  void ShowGoods(const Goods& goods);

  Ref<engine::Text> title, words, others;
  Ref<SceneObject> goods, ok, waiting;
  Ref<engine::Animator> mail;
  LetterQuestion letter_;
  LetterQuestion::Answer taking_;
  std::vector<Ref<SceneObject>> pictures_;
  BOOST_DESCRIBE_CLASS(LetterPopup, (UIBase), (OnClickOk, OnClickLater), (),
                       (title, words, others, goods, ok, waiting, mail))
};
