#pragma once

#include <string>

#include "engine/services/CloudService.h"

namespace engine {

// Questions and answers of a support team, with what the game tells about the player.
class HelpDesk {
 public:
  virtual ~HelpDesk() = default;
  virtual void Install(const std::string& appId, const std::string& domain) = 0;
  virtual void ShowQuestions(const TextPairs& aboutPlayer) = 0;
  virtual void ShowConversation(const TextPairs& aboutPlayer) = 0;
  virtual void SetPushToken(const std::string& token) = 0;
  virtual void HandlePush(const TextPairs& data) = 0;
};

}  // namespace engine
