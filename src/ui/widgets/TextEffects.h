#pragma once

#include <boost/describe.hpp>
#include <string>

#include "engine/draw/Text.h"
#include "foundation/Host.h"

// Bends a line of words into an arch that is highest in the middle.
class ArchText : public Component {
 public:
  float maxAngle = 20;  // of the first letter, in degrees; the last one leans as far to the other side

  void LateTick() override;

 private:
  void ArrangeText(engine::Text& text);

  std::string arranged_;
  BOOST_DESCRIBE_CLASS(ArchText, (), (maxAngle), (), ())
};

// Lets one letter after the other hop, again and again.
class WaveText : public Component {
 public:
  int startIndex = 0, endIndex = 2147483647;  // the first and last letter that hop
  float bounceHeight = 10, bounceSpeed = 10;  // radians a second; a hop is half a wave
  float startDelay = 0.2f, bounceInterval = 1, charInterval = 0.05f;

  void Enabled() override { seconds_ = 0; }
  void LateTick() override;

 private:
  float seconds_ = 0;
  BOOST_DESCRIBE_CLASS(WaveText, (),
                       (startIndex, endIndex, bounceHeight, bounceSpeed, startDelay, bounceInterval, charInterval), (),
                       ())
};

// Puts a text of its own in the place of each of a line's characters, for what is to befall them one by one.
class TextSplitter : public Component {
 public:
  Ref<engine::Text> originalText;

  // A row of them below a new object beside the text, which disappears.
  Ref<SceneObject> Split();

 private:
  BOOST_DESCRIBE_CLASS(TextSplitter, (), (originalText), (), ())
};
