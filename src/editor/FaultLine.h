#pragma once

#include <boost/describe.hpp>

#include "foundation/Host.h"

namespace engine {
class Text;
}

// The last line of the desk: which level is open, whether it was changed, and what is wrong with it.
class FaultLine : public Component {
 public:
  void Started() override;
  // Asks whether the level's file is to be read again.
  void OnClickNumber();

 private:
  void Show();

  // Parts of the template.
  Ref<engine::Text> number, words;
  Ref<SceneObject> dot, sign;
  BOOST_DESCRIBE_CLASS(FaultLine, (), (OnClickNumber), (), (number, words, dot, sign))
};
