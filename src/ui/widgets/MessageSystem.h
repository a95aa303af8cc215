#pragma once

#include <string>

#include "foundation/SingletonBehaviour.h"

// The game's one toast: a short word that rises over everything and fades. A new one takes the place of the old.
class MessageSystem : public SingletonBehaviour<MessageSystem> {
 public:
  void ShowMessage(const std::string& message);
  // One of the messages that the game knows by number; `subMessage` fills its gap.
  void ShowMessage(int index, const std::string& subMessage = {});

  void Init() override;

 private:
  Ref<SceneObject> toast_;
  Sequence sequence_;
};
