#pragma once

#include <string>

#include "foundation/Host.h"

namespace engine {
class Text;
}

// A toast that pops up where it is told to. Unlike the game's one toast, several may be seen at once.
class MessageBoxAnim : public Component {
 public:
  // `y` counts from the middle of the screen. A message of the day bears a letter.
  static void Show(const std::string& message, int milliseconds, float y, bool isDaily);

 private:
  Ref<engine::Text> messageText;
  Ref<SceneObject> inboxIcon;
  BOOST_DESCRIBE_CLASS(MessageBoxAnim, (), (), (), (messageText, inboxIcon))
};
