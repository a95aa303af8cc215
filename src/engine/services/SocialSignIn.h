#pragma once

#include <functional>
#include <optional>
#include <string>
#include <utility>
#include <vector>

namespace engine {

struct SocialUser {
  std::string id, name, email, picture;
};

// An outside account that the player can sign in with.
class SocialSignIn {
 public:
  virtual ~SocialSignIn() = default;
  virtual bool IsReady() const = 0;
  // Nothing when the player or the service declined.
  virtual void SignIn(std::function<void(const std::optional<SocialUser>&)> onAnswer) = 0;
  virtual void SignOut() = 0;
  virtual void AskFriends(std::function<void(const std::vector<SocialUser>&)> onAnswer) = 0;
};

}  // namespace engine
