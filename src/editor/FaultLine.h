#pragma once

#include <boost/describe.hpp>

#include "foundation/Host.h"

namespace engine {
class Text;
}

// The last line of the desk: which level is open, buttons that play it and, once it was changed, save it, and what is
// wrong with it. When nothing is, it names the other levels that wait to be saved.
class FaultLine : public Component {
 public:
  void Started() override;
  // Asks whether the level is to be again as it was saved.
  void OnClickNumber();
  void OnClickPlay();
  void OnClickSave();

 private:
  void Show();

  // Parts of the template.
  Ref<engine::Text> number, words;
  Ref<SceneObject> dot, play, save, sign;
  BOOST_DESCRIBE_CLASS(FaultLine, (), (OnClickNumber, OnClickPlay, OnClickSave), (),
                       (number, words, dot, play, save, sign))
};
