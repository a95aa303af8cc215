#pragma once

#include <boost/describe.hpp>
#include <string>

#include "engine/draw/Text.h"
#include "foundation/Host.h"

// What the thing is or does that it stands on, for whoever rests his mouse there.
class Hint : public Component {
 public:
  std::string words;
  BOOST_DESCRIBE_CLASS(Hint, (), (words), (), ())
};

// Says it, beside the mouse.
class HintTag : public Component {
 public:
  void Tick() override;

 private:
  // Parts of the template.
  Ref<SceneObject> tag;
  Ref<engine::Text> words;
  BOOST_DESCRIBE_CLASS(HintTag, (), (), (), (tag, words))
};
