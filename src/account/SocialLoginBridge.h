#pragma once

#include <optional>

#include "account/LoginBridge.h"
#include "engine/services/SocialSignIn.h"

namespace vantor {

// Signs in with one of the machine's outside services, and remembers who it was. His id opens the player's account, so
// it is stored enciphered and never logged.
class SocialLoginBridge : public LoginBridge {
 public:
  // One for each service of this machine.
  static void AddAll();

  TYPE Type() const override { return type_; }
  bool IsReady() const override { return service_->IsReady(); }
  bool IsCurrentPlatformSupported() const override { return true; }
  std::string UniqueId() const override;

  // Whoever is known is not asked again. An answer that has not come three seconds after the player is back in the game
  // never will.
  Task<bool> Login() override;
  void Logout() override;
  void Reset() override;

 private:
  SocialLoginBridge(TYPE type, const char* key, engine::SocialSignIn& service)
      : type_(type), key_(key), service_(&service) {}

  const TYPE type_;
  const char* const key_;  // of who it was
  engine::SocialSignIn* const service_;
};

}  // namespace vantor
using vantor::SocialLoginBridge;
